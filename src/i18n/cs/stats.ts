export const stats = {
  shot1: '1. rána',
  shot2: '2. rána',
  shot3: '3. rána',
  shot4: '4. rána',
  shot5: '5. rána',
  selectDate: 'Vybrat datum',
};

export const stats = {
  shot1: '1st Shot',
  shot2: '2nd Shot',
  shot3: '3rd Shot',
  shot4: '4th Shot',
  shot5: '5th Shot',
  selectDate: 'Select date',
};

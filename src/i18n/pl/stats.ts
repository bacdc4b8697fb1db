export const stats = {
  shot1: '1. strzał',
  shot2: '2. strzał',
  shot3: '3. strzał',
  shot4: '4. strzał',
  shot5: '5. strzał',
  selectDate: 'Wybierz datę',
};

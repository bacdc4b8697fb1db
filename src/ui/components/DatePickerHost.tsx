/** Android brings the date and time dialogs itself. */
export function DatePickerHost() {
  return null;
}

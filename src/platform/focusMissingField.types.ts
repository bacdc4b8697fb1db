/** For a form that can't be saved yet, before its user is told why: the dialog gives the focus back to the field. */
export type FocusMissingField = () => void;

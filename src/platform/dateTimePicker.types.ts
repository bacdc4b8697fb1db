export interface DateTimeQuestion {
  mode: 'date' | 'time';
  /** Where the dialog starts. A picked date keeps the time of day, a picked time the day. */
  value: Date;
  /** The first and the last day to choose from. */
  minimumDate?: Date;
  maximumDate?: Date;
  /** Text colours of Android's buttons. */
  positiveColor?: string;
  negativeColor?: string;
}

/**
 * Opens the dialog for a date or a time, in place of one that is still open. Gives null when the
 * user cancels, and fails when the dialog can't open.
 */
export type AskForDateTime = (question: DateTimeQuestion) => Promise<Date | null>;

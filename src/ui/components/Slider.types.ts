export interface SliderProps {
  label: string;
  value: number;
  minimum: number;
  maximum: number;
  step: number;
  /** What the value means; screen readers say it in place of the number. */
  valueText: string;
  onChange: (value: number) => void;
  /** Once for a whole move. */
  onRelease?: (value: number) => void;
}

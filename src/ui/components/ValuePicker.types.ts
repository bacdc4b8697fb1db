export interface ValuePickerProps {
  label: string;
  /** The same list as long as it holds the same. */
  options: readonly { value: number; label: string }[];
  value: number;
  onChange: (value: number) => void;
  testID?: string;
}

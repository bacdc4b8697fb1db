import type { ValuePickerProps } from './ValuePicker.types';
import { Wheel } from './Wheel';

/** One of many values: a wheel for a thumb, a list in a browser, where typing finds the value. */
export function ValuePicker(props: ValuePickerProps) {
  return <Wheel {...props} />;
}

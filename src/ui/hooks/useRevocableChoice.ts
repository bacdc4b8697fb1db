import { useUnrepeated } from './useUnrepeated';

/** For a choice that is taken back when it is pressed again. */
export function useRevocableChoice<Value>(
  value: Value | null | undefined,
  onChange: (value: Value | null) => void,
) {
  return useUnrepeated((pressed: Value) => onChange(pressed === value ? null : pressed));
}

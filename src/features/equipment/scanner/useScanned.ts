import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { type AppState, useStore } from '@/data/store/useStore';

const setters = {
  pendingScannedSerial: 'setPendingScannedSerial',
  pendingScannedBarcode: 'setPendingScannedBarcode',
  pendingScannedEquipmentIds: 'setPendingScannedEquipmentIds',
} as const;
type Field = keyof typeof setters;

/** Hands over once what the scanner has read, to the screen that has the focus: others lie below it. */
export function useScanned<Name extends Field>(
  field: Name,
  onScanned: (scanned: NonNullable<AppState[Name]>) => void,
): void {
  const isFocused = useIsFocused();
  const scanned = useStore((state) => state[field]);
  const take = useEffectEvent((value: NonNullable<AppState[Name]>) => {
    useStore.getState()[setters[field]](null);
    onScanned(value);
  });
  useEffect(() => {
    if (scanned && isFocused) take(scanned);
  }, [scanned, isFocused]);
}

import { isNativeModuleAvailable } from './nativeModules';
import type { WatchPosition } from './positionWatch.types';

export const watchPosition: WatchPosition = async ({ onFix, onFailure }) => {
  if (!isNativeModuleAvailable('ExpoLocation')) return 'missing';
  // Loading it without the module fails.
  const location = await import('expo-location');
  // Whoever allows the rough position alone would be shown a kilometre off.
  const isExact = ({ android }: { android?: { accuracy: string } }) => android?.accuracy === 'fine';
  const present = await location.getForegroundPermissionsAsync();
  if (!isExact(present)) {
    if (!present.canAskAgain) return 'refused';
    if (!isExact(await location.requestForegroundPermissionsAsync())) return 'refused';
  }
  const options = {
    accuracy: location.Accuracy.BestForNavigation,
    timeInterval: 1000,
    distanceInterval: 0,
  };
  const watch = await location.watchPositionAsync(
    options,
    ({ coords: { latitude, longitude, accuracy, speed }, timestamp }) =>
      onFix({ latitude, longitude, accuracy, speed, timestamp }),
    (reason) => onFailure(new Error(reason)),
  );
  return () => watch.remove();
};

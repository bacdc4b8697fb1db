import type { WatchPosition } from './positionWatch.types';

export const watchPosition: WatchPosition = async ({ onFix, onFailure }) => {
  const { geolocation } = navigator;
  if (!geolocation) return 'missing';
  const id = geolocation.watchPosition(
    ({ coords: { latitude, longitude, accuracy, speed }, timestamp }) =>
      onFix({ latitude, longitude, accuracy, speed, timestamp }),
    ({ code, PERMISSION_DENIED, message }) =>
      onFailure(code === PERMISSION_DENIED ? 'refused' : new Error(message)),
    { enableHighAccuracy: true, maximumAge: 0 },
  );
  return () => geolocation.clearWatch(id);
};

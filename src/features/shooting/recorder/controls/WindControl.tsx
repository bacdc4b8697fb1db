import { WindIndicator } from '../../components/WindIndicator';
import { useCurrentTarget, useRecorder } from '../useRecorder';

export function WindControl({ size }: { size: 'xs' | 'small' }) {
  const recorder = useRecorder();
  const wind = useCurrentTarget((target) => target.wind ?? 0);
  return <WindIndicator value={wind} size={size} onChange={(value) => recorder.setWind(value)} />;
}

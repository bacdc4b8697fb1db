import { ClipFrame, type ClipFrameProps } from './ClipFrame';
import { useScreenActive } from './useScreenActive';

/** The picture of a clip on a screen; a covered screen has none. */
export function LiveFrameView(props: ClipFrameProps) {
  return <ClipFrame {...props} isActive={useScreenActive()} />;
}

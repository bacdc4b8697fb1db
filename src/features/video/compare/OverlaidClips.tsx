import { useTranslation } from 'react-i18next';
import type { GuideKind } from '../capture/guideSegments';
import type { NormPoint, VideoSlot } from '../model/videoProject';
import { ClipGhost } from './ClipGhost';
import { ClipViewer } from './ClipViewer';
import type { ComparisonState } from './useComparison';

interface Props {
  comparison: ComparisonState;
  slotA: VideoSlot;
  slotB?: VideoSlot;
  guide: GuideKind;
  onRequestText: (point: NormPoint) => void;
}

/** Clip B shines through clip A. */
export function OverlaidClips({ comparison, slotA, slotB, ...viewer }: Props) {
  const { t } = useTranslation();
  const [clipA, clipB] = comparison.clips;
  return (
    <ClipViewer
      video={slotA.video}
      clip={clipA}
      controller={comparison.controllerA}
      arrangeFrame={(frame) => frame}
      label={t('videoAnalyzer.overlayLabel')}
      isEdited
      ghostOpacity={comparison.view.blend}
      renderGhost={
        slotB && !clipB.isMissing
          ? (size) => (
              <ClipGhost
                video={slotB.video}
                clip={clipB}
                isPlaying={comparison.isBPlaying}
                {...size}
              />
            )
          : undefined
      }
      {...viewer}
    />
  );
}

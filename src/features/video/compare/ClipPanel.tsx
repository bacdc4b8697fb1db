import type { ComponentProps } from 'react';
import type { GuideKind } from '../capture/guideSegments';
import type { NormPoint, VideoSlot } from '../model/videoProject';
import { MissingClip } from '../screens/MissingClip';
import type { FrameViewerProps } from '../viewer/FrameViewer';
import type { ClipState } from '../viewer/useClip';
import { ClipViewer } from './ClipViewer';
import { EmptySlot } from './EmptySlot';
import { FrameHeader } from './FrameHeader';

interface Props extends Partial<Omit<FrameViewerProps, 'label'>> {
  label: string;
  slot?: VideoSlot;
  clip: ClipState;
  guide: GuideKind;
  isEdited: boolean;
  onRequestText: (point: NormPoint) => void;
  takeOver?: ComponentProps<typeof ClipViewer>['takeOver'];
  onMark: () => void;
  onImport: () => void;
  onChooseAnalysis: () => void;
  onRecord: () => void;
}

/** One of two clips that are seen at once, or the ways to one. */
export function ClipPanel(props: Props) {
  const { label, slot, onMark, onImport, onChooseAnalysis, onRecord, ...viewer } = props;
  if (!slot) return <EmptySlot {...{ label, onImport, onChooseAnalysis, onRecord }} />;
  return (
    <ClipViewer
      video={slot.video}
      frameHeader={
        <>
          <FrameHeader
            label={label}
            isMarked={slot.referenceFrame !== undefined}
            // Touches draw there, too.
            onMark={viewer.clip.editor.tool === 'none' ? onMark : undefined}
          />
          {viewer.clip.isMissing && <MissingClip onChooseClip={onImport} />}
        </>
      }
      {...viewer}
    />
  );
}

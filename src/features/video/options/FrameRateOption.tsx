import { useTranslation } from 'react-i18next';
import { haptics } from '@/ui/haptics';
import { FrameRateRow } from '../library/FrameRateRow';
import type { VideoRef } from '../model/videoProject';
import { OptionSection } from './OptionsDialog';

interface Props {
  video: VideoRef;
  /** Of two clips, which one it is. */
  clip?: string;
  hasHint?: boolean;
  onSelect: (fps: number) => void;
}

/** At which rate a clip was filmed: the file doesn't tell it of slow motion. */
export function FrameRateOption({ video, clip, hasHint = true, onSelect }: Props) {
  const { t } = useTranslation();
  const frameRate = t('videoAnalyzer.frameRate');
  return (
    <OptionSection
      label={clip ? `${clip} · ${frameRate}` : frameRate}
      hint={hasHint ? t('videoAnalyzer.frameRateHint') : undefined}
    >
      <FrameRateRow
        clip={clip}
        selected={video.fps}
        onSelect={(fps) => {
          haptics.selection();
          onSelect(fps);
        }}
      />
    </OptionSection>
  );
}

import { useTranslation } from 'react-i18next';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { FRAME_RATE_CHOICES } from '../model/slotIdentity';

interface Props {
  /** Null while none is chosen. */
  selected: number | null;
  onSelect: (fps: number) => void;
  /** Of two clips, the one that the rate is for. */
  clip?: string;
}

/** The rates at which a clip may have been filmed. */
export function FrameRateRow({ selected, onSelect, clip }: Props) {
  const { t } = useTranslation();
  const options = FRAME_RATE_CHOICES.map((fps) => ({
    key: fps as number,
    label: String(fps),
    spoken: clip
      ? t('videoAnalyzer.frameRateOptionClip', { clip, fps })
      : t('videoAnalyzer.frameRateOption', { fps }),
  }));
  return <ChoiceRow options={options} selectedKey={selected} onSelect={onSelect} />;
}

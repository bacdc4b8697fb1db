import IconUpload from '@tabler/icons-react-native/IconUpload';
import { useTranslation } from 'react-i18next';
import { ActionButton } from '@/ui/components/ActionButton';
import { EditIcon } from '@/ui/icons/actionIcons';
import { GuideSelector } from '../capture/GuideSelector';
import type { GuideKind } from '../capture/guideSegments';
import type { VideoRef } from '../model/videoProject';
import { FrameRateOption } from './FrameRateOption';
import { closingFirst, OptionSection, OptionsDialog } from './OptionsDialog';

interface Props {
  visible: boolean;
  onClose: () => void;
  guide: GuideKind;
  /** Both clips are there. */
  canExport: boolean;
  onExport: () => void;
  onRename: () => void;
  onGuideChange: (guide: GuideKind) => void;
  onDelete: () => void;
  videoA?: VideoRef;
  videoB?: VideoRef;
  onFrameRate: (slotIndex: number, fps: number) => void;
}

/** The options of a comparison. */
export function CompareOptionsModal(props: Props) {
  const { visible, onClose, guide, canExport, videoA, videoB } = props;
  const { t } = useTranslation();
  const closeAnd = closingFirst(onClose);
  return (
    <OptionsDialog visible={visible} onClose={onClose}>
      {canExport && (
        <ActionButton
          label={t('videoAnalyzer.export')}
          Icon={IconUpload}
          onPress={closeAnd(props.onExport)}
        />
      )}
      <ActionButton
        look="choice"
        label={t('videoAnalyzer.rename')}
        Icon={EditIcon}
        onPress={closeAnd(props.onRename)}
      />
      {videoA && (
        <FrameRateOption
          video={videoA}
          clip={t('videoAnalyzer.runnerA')}
          onSelect={(fps) => props.onFrameRate(0, fps)}
        />
      )}
      {videoB && (
        <FrameRateOption
          video={videoB}
          clip={t('videoAnalyzer.runnerB')}
          hasHint={false}
          onSelect={(fps) => props.onFrameRate(1, fps)}
        />
      )}
      <OptionSection label={t('videoAnalyzer.guides')}>
        <GuideSelector wraps value={guide} onChange={props.onGuideChange} />
      </OptionSection>
      <ActionButton
        look="remove"
        label={t('videoAnalyzer.deleteComparison')}
        onPress={closeAnd(props.onDelete)}
      />
    </OptionsDialog>
  );
}

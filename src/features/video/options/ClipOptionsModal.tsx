import IconBackspace from '@tabler/icons-react-native/IconBackspace';
import IconUpload from '@tabler/icons-react-native/IconUpload';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { formatSegmentTime } from '@/shared/durations';
import { ActionButton } from '@/ui/components/ActionButton';
import { EditIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { GuideSelector } from '../capture/GuideSelector';
import type { GuideKind } from '../capture/guideSegments';
import type { VideoRef } from '../model/videoProject';
import { FrameRateOption } from './FrameRateOption';
import { closingFirst, OptionSection, OptionsDialog } from './OptionsDialog';

interface Props {
  visible: boolean;
  onClose: () => void;
  video: VideoRef;
  guide: GuideKind;
  onRename: () => void;
  onFrameRate: (fps: number) => void;
  onGuideChange: (guide: GuideKind) => void;
  onClearAll: () => void;
  onExport: () => void;
  onDelete: () => void;
}

/** The options of an analysis of one clip. */
export function ClipOptionsModal({ visible, onClose, video, guide, ...on }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const closeAnd = closingFirst(onClose);
  return (
    <OptionsDialog visible={visible} onClose={onClose}>
      <Text style={styles.info}>{clipInformation(video)}</Text>
      <ActionButton
        label={t('videoAnalyzer.export')}
        Icon={IconUpload}
        onPress={closeAnd(on.onExport)}
      />
      <ActionButton
        look="choice"
        label={t('videoAnalyzer.rename')}
        Icon={EditIcon}
        onPress={closeAnd(on.onRename)}
      />
      <FrameRateOption video={video} onSelect={on.onFrameRate} />
      <OptionSection label={t('videoAnalyzer.guides')}>
        <GuideSelector wraps value={guide} onChange={on.onGuideChange} />
      </OptionSection>
      <ActionButton
        look="choice"
        label={t('videoAnalyzer.clearAllAnnotations')}
        Icon={IconBackspace}
        onPress={closeAnd(on.onClearAll)}
      />
      <ActionButton
        look="remove"
        label={t('videoAnalyzer.deleteAnalysis')}
        onPress={closeAnd(on.onDelete)}
      />
    </OptionsDialog>
  );
}

/** "1920×1080 · 30 fps · 1:05" */
function clipInformation({ width, height, fps, fingerprint }: VideoRef): string {
  const clock = formatSegmentTime(fingerprint.durationMs / 1000);
  return `${width}×${height} · ${fps} fps · ${clock}`;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    info: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);

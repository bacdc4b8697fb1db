import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatClock, formatDate } from '@/shared/dateFormat';
import { EmptyState } from '@/ui/components/EmptyState';
import { FormModal } from '@/ui/components/FormModal';
import { RowButton } from '@/ui/components/RowButton';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import { ClipPicture } from '../library/ClipPicture';
import type { VideoSlot } from '../model/videoProject';

interface Props {
  onChoose: (slot: VideoSlot) => void;
  onClose: () => void;
}

/** Offers the clips of single analyses. Mounted while it is open. */
export function AnalysisChooser({ onChoose, onClose }: Props) {
  const { t } = useTranslation();
  const projects = useStore((state) => state.videoProjects);
  const analyses = projects.flatMap(({ id, name, createdAt, mode, slots: [slot] }) => {
    // Those of one training often share their name.
    const made = `${formatDate(createdAt)}, ${formatClock(createdAt)}`;
    return mode === 'single' && slot ? [{ id, name, made, slot }] : [];
  });
  /** The comparison gets the drawings of its own, but no trim and no mark. */
  const choose = ({ video, annotations, annotationSpace = 'video' }: VideoSlot) => {
    onChoose({ video, annotations, annotationSpace });
    onClose();
  };
  return (
    <FormModal
      visible
      narrow
      hideSave
      title={t('videoAnalyzer.chooseAnalysisTitle')}
      onClose={onClose}
    >
      {analyses.length === 0 && <EmptyState title={t('videoAnalyzer.noAnalyses')} />}
      <View style={styles.rows}>
        {analyses.map(({ id, name, made, slot }) => (
          <RowButton
            key={id}
            text={name}
            detail={made}
            icon={<ClipPicture videoId={slot.video.videoId} style={styles.picture} />}
            onPress={() => choose(slot)}
          />
        ))}
      </View>
    </FormModal>
  );
}

const styles = StyleSheet.create({
  rows: { gap: spacing.sm },
  picture: { width: 44, height: 44, borderRadius: borderRadius.sm },
});

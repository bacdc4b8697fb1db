import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatClock, formatDateShort } from '@/shared/dateFormat';
import { showDialog } from '@/shared/dialogs';
import { DOTS_ROOM, SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction, createEditAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { ClipPicture } from '../library/ClipPicture';
import type { VideoProject } from '../model/videoProject';

interface Props {
  project: VideoProject;
  onOpen: (project: VideoProject) => void;
  onRename: (project: VideoProject) => void;
  onDelete: (project: VideoProject) => void;
}

const THUMBNAIL = 52;
const RENAME_WIDTH = 96;

/** Takes the same functions for all rows, so that few are drawn anew. */
export const SwipeableVideoRow = memo(function SwipeableVideoRow(props: Props) {
  const { project, onOpen, onRename, onDelete } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { name, mode, slots, createdAt } = project;
  const [rename, remove] = [t('videoAnalyzer.renameShort'), t('common.delete')];
  const kind = t(mode === 'compare' ? 'videoAnalyzer.modeCompare' : 'videoAnalyzer.modeSingle');
  // Most analyses keep the name that they were given.
  const made = `${formatDateShort(createdAt)}, ${formatClock(createdAt)}`;
  const offer = () =>
    showDialog({
      title: name,
      buttons: [
        { text: rename, onPress: () => onRename(project) },
        { text: remove, style: 'destructive', onPress: () => onDelete(project) },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  return (
    <SwipeableCard
      name={name}
      label={`${name}, ${kind}, ${made}`}
      onPress={() => onOpen(project)}
      onOffer={offer}
      leftActions={[
        {
          ...createEditAction(colors, rename, () => onRename(project), `${rename} ${name}`),
          width: RENAME_WIDTH,
        },
      ]}
      rightActions={[
        createDeleteAction(colors, remove, () => onDelete(project), `${remove} ${name}`),
      ]}
    >
      <ClipPicture videoId={slots[0]?.video.videoId ?? ''} style={styles.picture} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.mode}>{`${kind} · ${made}`}</Text>
      </View>
    </SwipeableCard>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    picture: { width: THUMBNAIL, height: THUMBNAIL, borderRadius: borderRadius.md },
    texts: { flex: 1, gap: 2, paddingRight: DOTS_ROOM },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    mode: { fontSize: 13, color: colors.textSecondary },
  }),
);

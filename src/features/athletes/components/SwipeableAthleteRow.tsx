import IconDotsVertical from '@tabler/icons-react-native/IconDotsVertical';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { SwipeableRow } from '@/ui/swipe/SwipeableRow';
import { createDeleteAction, createEditAction } from '@/ui/swipe/swipeActions';
import { delayRest, useRested } from '@/ui/swipe/useRested';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Athlete } from '../model/athlete';
import { athleteName } from '../model/athleteName';
import { formatHeight, formatWeight } from '../model/bodyMeasures';
import type { TeamSharingInfo } from '../teamSharing';
import { AthleteAvatar } from './AthleteAvatar';

interface Props {
  athlete: Athlete;
  sessionCount: number;
  eventCount: number;
  /** For an athlete seen through a shared team. */
  teamSharingInfo?: TeamSharingInfo | null;
  onPress: (athlete: Athlete) => void;
  /** Shows what can be done. Left out, like the next two, for whoever may do nothing. */
  onOffer?: (athlete: Athlete) => void;
  onEdit?: (athlete: Athlete) => void;
  onDelete?: (athlete: Athlete) => void;
}

/** An athlete in the roster. Takes the same functions for all rows, so that few are drawn anew. */
export const SwipeableAthleteRow = memo(function SwipeableAthleteRow(props: Props) {
  const { athlete, sessionCount, eventCount, onPress, onOffer, onEdit, onDelete } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { isRested, presses } = useRested();
  const name = athleteName(athlete);
  const counts = [
    t('athletes.shootingCount', { count: sessionCount }),
    t('athletes.eventCount', { count: eventCount }),
  ];
  const labelled = (label: string) => [label, `${label} ${name}`] as const;
  const [edit, editName] = labelled(t('common.edit'));
  const [remove, removeName] = labelled(t('common.delete'));
  const card = (
    <Pressable
      {...presses}
      role="button"
      aria-label={`${name}${athlete.is_dirty ? ', has unsaved changes' : ''}`}
      accessibilityHint={counts.join(', ')}
      delayLongPress={500}
      onPress={() => {
        haptics.light();
        onPress(athlete);
      }}
      onLongPress={
        onOffer &&
        (() => {
          haptics.medium();
          onOffer(athlete);
        })
      }
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <AthleteAvatar
        showsPhoto
        athlete={athlete}
        size={isTablet ? 60 : 50}
        iconSize={isTablet ? 'md' : 'sm'}
      />
      <View style={styles.texts}>
        <NameLine {...props} name={name} />
        <Measures athlete={athlete} />
        <Text numberOfLines={2} style={styles.detail}>
          {counts.join(' · ')}
        </Text>
      </View>
      {athlete.is_dirty && <UnsavedMark />}
      {onOffer && <View style={styles.moreRoom} />}
    </Pressable>
  );
  const content = (
    <>
      {card}
      {onOffer && (
        <Pressable
          role="button"
          aria-label={t('common.labelled', { label: t('athletes.moreActions'), value: name })}
          onPress={() => onOffer(athlete)}
          style={styles.more}
        >
          <IconDotsVertical size={20} color={colors.textSecondary} />
        </Pressable>
      )}
    </>
  );
  if (!isRested) {
    return (
      <View onStartShouldSetResponderCapture={noteTouch} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <SwipeableRow
      leftActions={onEdit && [createEditAction(colors, edit, () => onEdit(athlete), editName)]}
      rightActions={
        onDelete && [createDeleteAction(colors, remove, () => onDelete(athlete), removeName)]
      }
      style={styles.row}
    >
      {content}
    </SwipeableRow>
  );
});

/** The button itself learns of its press a little later. */
function noteTouch(): boolean {
  delayRest();
  return false;
}

function NameLine({ athlete, teamSharingInfo: team, name }: Props & { name: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const permission = athlete.is_shared ? athlete.shared_permission : team?.permission;
  const [firstTeam] = team?.teamNames ?? [];
  const sharedBy = athlete.is_shared ? athlete.owner_name : firstTeam;
  return (
    <>
      <View style={styles.nameLine}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {permission === 'view' && (
          <QuietBadge
            text={
              firstTeam ? t('athletes.sharedViaTeam', { team: firstTeam }) : t('common.readOnly')
            }
          />
        )}
      </View>
      {sharedBy && (
        <Text numberOfLines={1} style={styles.owner}>
          {t(athlete.is_shared ? 'events.sharedBy' : 'teams.sharedBy', { name: sharedBy })}
        </Text>
      )}
    </>
  );
}

function Measures({ athlete: { weight, height } }: { athlete: Athlete }) {
  const styles = useStyles();
  const measures = [formatWeight(weight), formatHeight(height)];
  if (measures.includes(null)) return null;
  return (
    <Text numberOfLines={1} style={styles.detail}>
      {measures.join(' / ')}
    </Text>
  );
}

const MORE_WIDTH = 44;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flex: 1, marginBottom: spacing.sm },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 80,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    // Beside the card for browsers, which forbid a button within a button.
    more: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      right: 0,
      alignItems: 'center',
      justifyContent: 'center',
      width: MORE_WIDTH,
    },
    moreRoom: { width: MORE_WIDTH - 12 },
    texts: { flex: 1, gap: 2 },
    nameLine: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      rowGap: 2,
      alignItems: 'center',
      gap: spacing.sm,
    },
    name: {
      flexShrink: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    owner: { fontSize: 13, fontStyle: 'italic', color: colors.textSecondary },
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);

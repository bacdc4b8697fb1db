import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { SignalLine } from '@/features/teams/board/SignalLine';
import { signalDetails, signalLabel } from '@/features/teams/board/signals';
import type { CoachBoardRow } from '@/features/teams/model/readinessBoard';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { keepCounts } from '@/ui/keepCounts';
import { useResponsive } from '@/ui/responsive';
import { CardName } from '@/ui/swipe/CardName';
import { SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction, createEditAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Athlete } from '../model/athlete';
import { athleteName } from '../model/athleteName';
import { formatHeight, formatWeight } from '../model/bodyMeasures';
import type { TeamSharingInfo } from '../teamSharing';
import { AthleteAvatar } from './AthleteAvatar';

interface Props {
  athlete: Athlete;
  sessionCount: number;
  eventCount: number;
  /** Who keeps the user's own profile: another of theirs may have the same name. */
  coach?: string | null;
  /** For an athlete seen through a shared team. */
  teamSharingInfo?: TeamSharingInfo | null;
  /** Null until there is one; left out where none is awaited. */
  signal?: CoachBoardRow | null;
  onPress: (athlete: Athlete) => void;
  /** Shows what can be done. Left out, like the next two, for whoever may do nothing. */
  onOffer?: (athlete: Athlete) => void;
  onEdit?: (athlete: Athlete) => void;
  onDelete?: (athlete: Athlete) => void;
}

/** An athlete in the roster. Takes the same functions for all rows, so that few are drawn anew. */
export const SwipeableAthleteRow = memo(function SwipeableAthleteRow(props: Props) {
  const { athlete, sessionCount, eventCount, signal, onPress, onOffer, onEdit, onDelete } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const name = athleteName(athlete);
  const counts = [
    t('athletes.shootingCount', { count: sessionCount }),
    t('athletes.eventCount', { count: eventCount }),
  ];
  const labelled = (label: string) => [label, `${label} ${name}`] as const;
  const [edit, editName] = labelled(t('common.edit'));
  const [remove, removeName] = labelled(t('common.delete'));
  return (
    <SwipeableCard
      isUnsent={athlete.is_dirty}
      name={name}
      label={[
        name,
        athlete.is_dirty && t('spoken.notSentYet'),
        signal && signalLabel(signal.label_code, t),
        ...(signal ? signalDetails(signal, t) : []),
        ...counts,
      ]
        .filter(Boolean)
        .join(', ')}
      onPress={() => onPress(athlete)}
      onOffer={onOffer && (() => onOffer(athlete))}
      leftActions={onEdit && [createEditAction(colors, edit, () => onEdit(athlete), editName)]}
      rightActions={
        onDelete && [createDeleteAction(colors, remove, () => onDelete(athlete), removeName)]
      }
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
          {keepCounts(counts.join(' · '))}
        </Text>
        {signal !== undefined && <SignalLine signal={signal} />}
      </View>
    </SwipeableCard>
  );
});

function NameLine({ athlete, coach, teamSharingInfo: team, name }: Props & { name: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const permission = athlete.is_shared ? athlete.shared_permission : team?.permission;
  const [firstTeam] = team?.teamNames ?? [];
  const viaTeam = firstTeam && t('athletes.sharedViaTeam', { team: firstTeam });
  const isViewOnly = permission === 'view';
  const sharing = [
    coach && t('common.labelled', { label: t('myConnections.coach'), value: coach }),
    athlete.is_shared && athlete.owner_name && t('events.sharedBy', { name: athlete.owner_name }),
    // Else the badge says it.
    !isViewOnly && viaTeam,
  ].filter(Boolean);
  return (
    <>
      <CardName name={name}>
        {isViewOnly && <QuietBadge text={viaTeam || t('common.readOnly')} />}
      </CardName>
      {sharing.length > 0 && (
        <Text numberOfLines={2} style={styles.owner}>
          {sharing.join(' · ')}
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

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // The name stays beside the dots where the card is higher than its words.
    texts: { flex: 1, alignSelf: 'stretch', gap: 2 },
    owner: { fontSize: 13, fontStyle: 'italic', color: colors.textSecondary },
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);

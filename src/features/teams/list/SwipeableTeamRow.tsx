import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { DOTS_ROOM, SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import type { Team } from '../model/team';

interface Props {
  team: Team;
  athleteCount: number;
  onPress: (team: Team) => void;
  /** Shows what can be done. Left out, like the next one, for whoever may do nothing. */
  onOffer?: (team: Team) => void;
  onDelete?: (team: Team) => void;
}

/** A team in the list. Takes the same functions for all rows, so that few are drawn anew. */
export const SwipeableTeamRow = memo(function SwipeableTeamRow(props: Props) {
  const { team, athleteCount, onPress, onOffer, onDelete } = props;
  const { name, is_shared, owner_name } = team;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const ground = team.color || colors.primary;
  const members = t('teams.athleteCount', { count: athleteCount });
  const remove = t('common.delete');
  return (
    <SwipeableCard
      isUnsent={team.is_dirty}
      name={name}
      label={[name, team.is_dirty && t('spoken.notSentYet'), members].filter(Boolean).join(', ')}
      onPress={() => onPress(team)}
      onOffer={onOffer && (() => onOffer(team))}
      rightActions={
        onDelete && [createDeleteAction(colors, remove, () => onDelete(team), `${remove} ${name}`)]
      }
    >
      <View style={[styles.avatar, { backgroundColor: ground }]}>
        <Text
          allowFontScaling={false}
          style={[styles.letter, { color: getContrastTextColor(ground) }]}
        >
          {(name || 'T').charAt(0).toUpperCase()}
        </Text>
      </View>
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          {is_shared && team.shared_permission === 'view' && (
            <QuietBadge text={t('common.readOnly')} />
          )}
        </View>
        {is_shared && owner_name ? (
          <Text numberOfLines={1} style={[styles.detail, styles.owner]}>
            {t('events.sharedBy', { name: owner_name })}
          </Text>
        ) : null}
        <Text style={styles.detail}>{members}</Text>
      </View>
    </SwipeableCard>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    avatar: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
    },
    letter: { fontSize: 18, fontWeight: typography.weights.bold },
    texts: { flex: 1, gap: 2 },
    nameLine: {
      paddingRight: DOTS_ROOM,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: spacing.xs,
    },
    name: {
      flexShrink: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    detail: { fontSize: 13, color: colors.textSecondary },
    owner: { fontStyle: 'italic' },
  }),
);

import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { SharedBy } from '@/features/sharing/components/SharedBy';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { CardName } from '@/ui/swipe/CardName';
import { SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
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
  const { name, is_shared } = team;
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
        <CardName name={name}>
          {is_shared && team.shared_permission === 'view' && (
            <QuietBadge text={t('common.readOnly')} />
          )}
        </CardName>
        <SharedBy record={team} />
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
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);

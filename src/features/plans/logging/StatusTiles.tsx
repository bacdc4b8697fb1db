import IconBan from '@tabler/icons-react-native/IconBan';
import IconCheck from '@tabler/icons-react-native/IconCheck';
import IconCircleHalf2 from '@tabler/icons-react-native/IconCircleHalf2';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { LOGGED_STATUSES, type LoggedStatus } from '../model/planCompletion';

const tiles = {
  completed: {
    Icon: IconCheck,
    label: 'trainingPlans.sessionCompletion.markDone',
    color: 'success',
  },
  skipped: { Icon: IconBan, label: 'trainingPlans.sessionCompletion.skip', color: 'textSecondary' },
  partial: { Icon: IconCircleHalf2, label: 'trainingPlans.progress.partial', color: 'warning' },
} as const;

interface Props {
  status: LoggedStatus;
  onChange: (status: LoggedStatus) => void;
}

export function StatusTiles({ status, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const room = useWordRoom(84);
  return (
    <View role="group" aria-label={t('trainingPlans.progress.howDidItGo')} style={styles.tiles}>
      {LOGGED_STATUSES.map((key) => {
        const { Icon, label, color: name } = tiles[key];
        const isChosen = key === status;
        const color = colors[isChosen ? name : 'textSecondary'];
        return (
          <Pressable
            key={key}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onChange(key);
            }}
            style={[
              styles.tile,
              room,
              isChosen && { borderColor: color, backgroundColor: `${color}20` },
            ]}
          >
            <Icon size={28} color={color} />
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>{t(label)}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    tile: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 88,
      padding: spacing.sm,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surfaceLight,
    },
    label: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    // In the tile's colour it could hardly be read on white.
    chosenLabel: { fontWeight: typography.weights.bold, color: colors.text },
  }),
);

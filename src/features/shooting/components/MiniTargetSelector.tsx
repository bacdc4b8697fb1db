import type { TFunction } from 'i18next';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { formatDate, formatDateShort } from '@/shared/dateFormat';
import { translateSessionType } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';
import { ProneIcon, StandingIcon } from '@/ui/icons/sportIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { ShootingSessionType } from '../model/shootingSession';
import type { Shot, Stance } from '../model/shot';
import { STANDING_HIT_RADIUS } from '../model/targetGeometry';

interface Props {
  shots: readonly Shot[];
  type: ShootingSessionType;
  stance: Stance;
  isActive: boolean;
  /** When it isn't today's. */
  day?: string;
  onPress: () => void;
  onLongPress?: () => void;
}

const FACE = 28;
/** The shots lie within a square a little smaller than the face. */
const REACH = 13;
const DOT = 4;

/** One of the open targets, to be chosen. */
export const MiniTargetSelector = memo(function MiniTargetSelector(props: Props) {
  const { shots, type, stance, isActive, day, onPress, onLongPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const color = isActive ? colors.textAccent : colors.textSecondary;
  const StanceIcon = stance === 'prone' ? ProneIcon : StandingIcon;
  return (
    <Pressable
      {...spokenChoice(isActive)}
      aria-label={describe(t, props)}
      accessibilityHint={t(onLongPress ? 'spoken.selectTargetOrOptions' : 'spoken.selectTarget')}
      delayLongPress={500}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[styles.frame, styles[type], isActive && styles.active]}
    >
      <Svg width={FACE} height={FACE}>
        <Circle
          cx={FACE / 2}
          cy={FACE / 2}
          r={FACE / 2 - 0.5}
          fill={colors.background}
          stroke={colors.text}
        />
        <Circle cx={FACE / 2} cy={FACE / 2} r={4.5} fill="none" stroke={colors.textSecondary} />
        {shots.map((shot) => (
          <Circle
            key={shot.id}
            cx={placed(shot.position_x)}
            cy={placed(shot.position_y)}
            r={DOT / 2}
            fill={color}
          />
        ))}
      </Svg>
      <View style={styles.stance}>
        <StanceIcon size={12} color={isActive ? colors.text : colors.textSecondary} />
      </View>
      {day !== undefined && (
        <Text numberOfLines={1} allowFontScaling={false} style={styles.day}>
          {formatDateShort(day)}
        </Text>
      )}
    </Pressable>
  );
});

/** What lies far beside the target is held at the edge. */
function placed(position: number): number {
  const inSquare = REACH + ((position - 50) / STANDING_HIT_RADIUS) * REACH;
  return FACE / 2 - REACH + Math.min(2 * REACH - DOT / 2, Math.max(DOT / 2, inSquare));
}

function describe(t: TFunction, { shots, type, stance, isActive, day }: Props): string {
  return [
    t('spoken.target', { type: translateSessionType(t, type) }),
    t(`shooting.stances.${stance}`).toLowerCase(),
    t('shooting.shotCount', { count: shots.length }),
    day && formatDate(day),
    isActive && t('common.selected'),
  ]
    .filter(Boolean)
    .join(', ');
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    frame: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      opacity: 0.6,
    },
    active: { opacity: 1, backgroundColor: colors.surfaceLight },
    training: { borderColor: colors.warning },
    zeroing: { borderColor: colors.success },
    race: { borderColor: colors.error },
    stance: { position: 'absolute', top: 0, left: 0 },
    day: {
      position: 'absolute',
      // Over the border: "25. Dez." is as wide as all of it.
      right: -2,
      bottom: 0,
      left: -2,
      textAlign: 'center',
      fontSize: 9,
      letterSpacing: -0.3,
      lineHeight: 11,
      fontWeight: typography.weights.bold,
      color: colors.text,
      backgroundColor: colors.background,
    },
  }),
);

import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { getIconColor, getIconComponent } from './athleteIcons';

const sizes = {
  sm: { circle: 20, glyph: 12, badge: { circle: 16, glyph: 10 } },
  md: { circle: 28, glyph: 18, badge: { circle: 20, glyph: 12 } },
  lg: { circle: 40, glyph: 26, badge: { circle: 28, glyph: 18 } },
};

interface Props {
  iconId?: string | null;
  size?: keyof typeof sizes;
  /** Over the lower right corner of its parent, an avatar. */
  showBadge?: boolean;
  /** Wins over the icon's own. */
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** Nothing for an athlete without an icon, or with one that this version doesn't know. */
export const AthleteIcon = memo(function AthleteIcon(props: Props) {
  const { iconId, size = 'md', showBadge = false, color, style } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const Glyph = getIconComponent(iconId);
  if (!Glyph) return null;
  const { circle, glyph } = showBadge ? sizes[size].badge : sizes[size];
  return (
    <View
      role="img"
      aria-label={t('spoken.athleteIcon')}
      style={[styles.circle, { width: circle, height: circle }, showBadge && styles.badge, style]}
    >
      <Glyph size={glyph} color={color ?? getIconColor(iconId) ?? colors.textAccent} />
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    circle: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    badge: {
      position: 'absolute',
      right: -2,
      bottom: -2,
      borderWidth: 2,
      borderColor: colors.background,
      backgroundColor: colors.surfaceLight,
    },
  }),
);

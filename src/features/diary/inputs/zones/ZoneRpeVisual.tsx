import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ZONE_COLORS, ZONE_CONFIG, ZONES } from '@/features/trainingload/model/heartRateZones';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What the five zones are called, and how hard they feel. */
export function ZoneRpeVisual() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.zones}>
      {ZONES.map((zone) => {
        const { name, rpeMin, rpeMax } = ZONE_CONFIG[zone];
        return (
          <View key={zone} style={[styles.zone, { borderColor: ZONE_COLORS[zone] }]}>
            <Text
              style={[styles.number, { backgroundColor: ZONE_COLORS[zone] }]}
            >{`Z${zone}`}</Text>
            <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.6} style={styles.name}>
              {t(`zones.${name}`)}
            </Text>
            <Text style={styles.range}>{`${rpeMin}-${rpeMax}`}</Text>
          </View>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    zones: { flexDirection: 'row', gap: spacing.xs },
    zone: { flex: 1, borderWidth: 1, borderRadius: borderRadius.md, overflow: 'hidden' },
    number: {
      ...typography.small,
      textAlign: 'center',
      fontWeight: typography.weights.bold,
      color: colors.textDark,
    },
    name: { fontSize: typography.sizes.xs, paddingTop: 2, textAlign: 'center', color: colors.text },
    range: { ...typography.badge, textAlign: 'center', color: colors.textSecondary },
  }),
);

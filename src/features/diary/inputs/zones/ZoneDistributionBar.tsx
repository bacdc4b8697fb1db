import { StyleSheet, Text, View } from 'react-native';
import { ZONE_COLORS, ZONES } from '@/features/trainingload/model/heartRateZones';
import type { ZonePercentages } from '@/features/trainingload/model/zoneSplits';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  percentages: ZonePercentages;
  height?: number;
  showLabels?: boolean;
}

/** Below this many percent a zone is left out, or goes without its label. */
const MIN_SHOWN = 0.5;
const MIN_LABELLED = 10;

/** How the whole is split over the zones; nothing without any. */
export function ZoneDistributionBar({ percentages, height = 8, showLabels = false }: Props) {
  const styles = useStyles();
  const shown = ZONES.filter((zone) => percentages[zone] > MIN_SHOWN);
  if (shown.length === 0) return null;
  return (
    <View style={[styles.bar, { height, borderRadius: height / 2 }]}>
      {shown.map((zone) => (
        <View
          key={zone}
          style={[styles.zone, { flexGrow: percentages[zone], backgroundColor: ZONE_COLORS[zone] }]}
        >
          {showLabels && percentages[zone] >= MIN_LABELLED && (
            <Text style={[styles.label, { lineHeight: height }]}>{`Z${zone}`}</Text>
          )}
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { flexDirection: 'row', overflow: 'hidden', backgroundColor: colors.surfaceLight },
    zone: { flexBasis: 0, minWidth: 2, alignItems: 'center' },
    label: { ...typography.badge, color: colors.textDark },
  }),
);

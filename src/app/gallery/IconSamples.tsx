import { StyleSheet, Text, View } from 'react-native';
import { equipmentTypeIcons } from '@/features/equipment/components/equipmentTypeIcons';
import { DownloadIcon } from '@/ui/icons/actionIcons';
import { ChevronLeftIcon } from '@/ui/icons/arrowIcons';
import { PanelIcon } from '@/ui/icons/deviceIcons';
import { icons } from '@/ui/icons/icons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

const samples = Object.entries({
  ...icons,
  ChevronLeftIcon,
  DownloadIcon,
  PanelIcon,
  ...equipmentTypeIcons,
});

export function IconSamples() {
  const colors = useColors();
  const styles = useStyles();
  return (
    <View style={styles.samples}>
      {samples.map(([name, Icon]) => (
        <View key={name} style={styles.sample}>
          <View style={styles.sizes}>
            <Icon color={colors.text} size={16} />
            <Icon color={colors.text} />
            <Icon color={colors.textAccent} size={64} />
          </View>
          <Text style={styles.name}>{name}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    sample: {
      flexGrow: 1,
      alignItems: 'center',
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    sizes: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: { ...typography.small, color: colors.textSecondary },
  }),
);

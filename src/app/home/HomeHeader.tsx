import { Image, StyleSheet, Text, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SyncStatusIndicator } from './SyncStatusIndicator';

export function HomeHeader({ showsSyncStatus }: { showsSyncStatus: boolean }) {
  const styles = useStyles();
  const { isTablet, contentMaxWidth } = useResponsive();
  const logoSize = isTablet ? 44 : 32;
  return (
    <View
      style={[
        styles.header,
        { maxWidth: contentMaxWidth, paddingHorizontal: isTablet ? spacing.lg : spacing.md },
      ]}
    >
      <Image
        aria-hidden
        source={require('../../../assets/images/icon.png')}
        style={[styles.logo, { width: logoSize, height: logoSize }]}
      />
      <Text role="heading" style={[styles.title, isTablet && styles.titleTablet]}>
        Kestrova
      </Text>
      {showsSyncStatus && (
        <View style={styles.status}>
          <SyncStatusIndicator iconOnly />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'center',
      gap: spacing.sm,
      width: '100%',
      minHeight: 60,
      paddingVertical: spacing.sm,
    },
    logo: { borderRadius: borderRadius.md },
    title: { ...typography.h2, flex: 1, color: colors.textAccent },
    titleTablet: { fontSize: 26 },
    status: {
      justifyContent: 'center',
      minHeight: 36,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
  }),
);

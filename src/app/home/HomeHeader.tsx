import { type NavigationProp, useNavigation } from '@react-navigation/native';
import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { Image, StyleSheet, Text, View } from 'react-native';
import type { ScreenRoutes } from '@/shared/routes';
import { Pressable } from '@/ui/components/Pressable';
import { RefreshButton } from '@/ui/components/RefreshableList';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SyncStatusIndicator } from './SyncStatusIndicator';

interface Props {
  isFirstSync: boolean;
  /** Of the screen's content; null where it has none. */
  refresh: ComponentProps<typeof RefreshButton> | null;
}

export function HomeHeader({ isFirstSync, refresh }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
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
      {/* Where the name has no room, it goes to a second line, which is never seen. */}
      <View style={styles.name}>
        <View style={styles.firstLine} />
        <Text
          role="heading"
          maxFontSizeMultiplier={1.4}
          style={[styles.title, isTablet && styles.titleTablet]}
        >
          Kestrova
        </Text>
      </View>
      {!isFirstSync && (
        <>
          {refresh && <RefreshButton {...refresh} />}
          <Pressable
            role="button"
            aria-label={t('share.scanQR')}
            onPress={() => navigation.navigate('QRScanner')}
            style={[styles.box, styles.scan]}
          >
            <QRCodeIcon size={20} color={colors.text} />
          </Pressable>
          <View style={styles.box}>
            <SyncStatusIndicator iconOnly />
          </View>
        </>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      alignSelf: 'center',
      gap: spacing.sm,
      width: '100%',
      minHeight: 60,
      paddingVertical: spacing.sm,
    },
    logo: { borderRadius: borderRadius.md },
    name: {
      flex: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      height: 44,
      overflow: 'hidden',
    },
    firstLine: { height: 44 },
    title: { ...typography.h2, flexShrink: 0, color: colors.textAccent },
    titleTablet: { fontSize: 26 },
    scan: { alignItems: 'center', width: 44 },
    box: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
  }),
);

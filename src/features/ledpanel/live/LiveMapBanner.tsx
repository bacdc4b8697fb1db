import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { GpsStatus } from '@/features/tools/livemap/gpsDistanceSource';
import type { LiveMapSession } from '@/features/tools/livemap/liveMapSession';
import { ActionButton } from '@/ui/components/ActionButton';
import { CardStrip } from '@/ui/components/CardStrip';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { LiveSharing } from './useLiveSharing';

export const joinedText = (t: TFunction, { eventName, displayName: name }: LiveMapSession) =>
  eventName
    ? t('liveMap.joinedAs', { event: eventName, name })
    : t('liveMap.joinedAsNoEvent', { name });

const errors = {
  network: 'liveMap.errorNetwork',
  rate_limited: 'liveMap.errorRateLimited',
  unauthorized: 'liveMap.errorUnauthorized',
  ended: 'liveMap.errorEnded',
} as const;

/** That others see where one is has to be plain, and so has its end. */
export function LiveMapBanner({ sharing, gps }: { sharing: LiveSharing; gps: GpsStatus }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { session, isOn, isLive, notice, bufferedPoints, lastError } = sharing;
  if (session && isOn) {
    const lines = [
      joinedText(t, session),
      !isLive && t('liveMap.armedHint'),
      isLive && gps === 'denied' && t('liveEvent.gpsDeniedHint'),
      isLive && gps === 'unavailable' && t('liveEvent.gps.unavailable'),
      bufferedPoints > 0 && t('liveMap.buffering', { points: bufferedPoints }),
      lastError && t(errors[lastError]),
      t('liveMap.foregroundOnly'),
    ];
    return (
      <View {...spokenStatus} style={[styles.card, isLive && styles.live]}>
        {!isLive && <CardStrip color={colors.error} />}
        <Text style={[styles.title, isLive && styles.onLive]}>
          {t(isLive ? 'liveMap.liveTitle' : 'liveMap.armedTitle')}
        </Text>
        {lines.map(
          (line) =>
            line && (
              <Text key={line} style={[styles.line, isLive && styles.onLive]}>
                {line}
              </Text>
            ),
        )}
        <ActionButton label={t('liveMap.stop')} look="choice" onPress={sharing.toggle} />
      </View>
    );
  }
  if (!notice) return null;
  return (
    <View {...spokenStatus} style={styles.card}>
      <CardStrip color={colors.warning} />
      <Text style={styles.title}>
        {t(notice === 'away' ? 'liveMap.awayTitle' : 'liveMap.endedTitle')}
      </Text>
      <Text style={styles.line}>
        {t(notice === 'away' ? 'liveMap.awayMessage' : 'liveMap.errorEnded')}
      </Text>
      <ActionButton label={t('common.dismiss')} look="quiet" onPress={sharing.dismiss} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      paddingLeft: spacing.lg,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
      overflow: 'hidden',
    },
    // Dark enough for white words in both palettes.
    live: { backgroundColor: '#B71C1C' },
    onLive: { color: '#FFFFFF' },
    title: { ...typography.body, fontWeight: '600', color: colors.text },
    line: { ...typography.caption, color: colors.text },
  }),
);

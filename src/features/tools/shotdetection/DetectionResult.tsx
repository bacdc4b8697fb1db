import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type DimensionValue, Image, StyleSheet, Text, View } from 'react-native';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { ActionButton } from '@/ui/components/ActionButton';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Detection } from './useShotDetection';

/** The photo with what was found on it. */
export function DetectionResult({ detection }: { detection: Detection }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [showsMask, setShowsMask] = useState(false);
  const { photoUri, maskBase64, width, height, contourCount, ms, paper, hits } = detection;
  const hasMask = showsMask && maskBase64;
  const share = (length: number, whole: number): DimensionValue => `${(100 * length) / whole}%`;
  const ring = paper?.ring;
  const mark = (pixelX: number, pixelY: number, size: number, line: number) => (
    <View
      key={`${pixelX} ${pixelY}`}
      testID="detected-shot"
      style={[
        styles.mark,
        {
          left: share(pixelX, width),
          top: share(pixelY, height),
          width: size,
          height: size,
          margin: -size / 2,
          borderWidth: line,
          borderColor: colors.success,
        },
      ]}
    />
  );
  return (
    <>
      <View testID="detection-photo" style={{ width: '100%', aspectRatio: width / height }}>
        <Image
          source={{ uri: hasMask ? `data:image/png;base64,${maskBase64}` : photoUri }}
          resizeMode="contain"
          style={StyleSheet.absoluteFill}
        />
        <View pointerEvents="none" style={StyleSheet.absoluteFill}>
          {ring && (
            <View
              style={[
                styles.mark,
                styles.ring,
                {
                  left: share(ring.centerX - ring.radiusPx, width),
                  top: share(ring.centerY - ring.radiusPx, height),
                  width: share(2 * ring.radiusPx, width),
                  height: share(2 * ring.radiusPx, height),
                },
              ]}
            />
          )}
          {paper?.shots.map(({ pixelX, pixelY }) => mark(pixelX, pixelY, 12, 2))}
          {hits?.map(({ pixelX, pixelY }) => mark(pixelX, pixelY, 16, 3))}
        </View>
      </View>
      {maskBase64 && (
        <ActionButton
          look="choice"
          label={t(showsMask ? 'shotDetection.showPhoto' : 'shotDetection.showMask')}
          onPress={() => setShowsMask(!showsMask)}
        />
      )}
      <View style={styles.figures}>
        <Text style={styles.text}>
          {t('shotDetection.figures', { contours: contourCount, ms, width, height })}
        </Text>
        {paper && (
          <Text style={styles.text}>
            {t(ring ? 'shotDetection.ringFound' : 'shotDetection.ringMissing', {
              holes: paper.shots.length,
            })}
          </Text>
        )}
        {paper?.shots.map(({ x, y, confidence }, index) => (
          <Text key={index} style={styles.technical}>
            {`#${index + 1}  x=${formatNumber(x, 1)}  y=${formatNumber(y, 1)}  (${formatPercent(Math.round(confidence * 100))})`}
          </Text>
        ))}
        {hits && <Text style={styles.text}>{t('shotDetection.hits', { hits: hits.length })}</Text>}
      </View>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    mark: { position: 'absolute', borderRadius: borderRadius.full },
    ring: { borderWidth: 2, borderColor: '#2196F3' },
    figures: {
      gap: spacing.xs,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    text: { ...typography.caption, color: colors.text },
    technical: { ...typography.small, fontFamily: 'monospace', color: colors.textSecondary },
  }),
);

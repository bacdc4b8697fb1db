import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { ProgressDots } from '@/ui/components/ProgressDots';
import { AthletesIcon, CalendarIcon, ChartIcon } from '@/ui/icons/areaIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { storeOnboardingComplete } from './onboardingFlag';

interface Slide {
  name: 'trackShots' | 'manageAthletes' | 'organizeEvents' | 'analyzePerformance';
  Icon: (props: IconProps) => React.ReactNode;
}

const slides: Slide[] = [
  { name: 'trackShots', Icon: ShootingIcon },
  { name: 'manageAthletes', Icon: AthletesIcon },
  { name: 'organizeEvents', Icon: CalendarIcon },
  { name: 'analyzePerformance', Icon: ChartIcon },
];
const last = slides.length - 1;

/** Introduces the app on its first start. `onComplete` follows when the device has noted that, or can't. */
export function OnboardingScreen({ onComplete }: { onComplete: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { width } = useResponsive();
  const [index, setIndex] = useState(0);
  const pager = useRef<ScrollViewInstance>(null);

  // After the device was turned it would stand between two slides.
  const align = useEffectEvent((slideWidth: number) =>
    pager.current?.scrollTo({ x: index * slideWidth, animated: false }),
  );
  useEffect(() => align(width), [width]);

  const complete = async () => {
    try {
      await storeOnboardingComplete();
    } catch (error) {
      // At worst it introduces the app once more.
      logger.error('[OnboardingScreen] Failed to note the end:', error);
    }
    onComplete();
  };
  const goOn = () =>
    index < last ? pager.current?.scrollTo({ x: (index + 1) * width }) : void complete();
  return (
    <AdaptiveSafeAreaView edges={['top', 'bottom']}>
      <View style={styles.header}>
        {index < last && (
          <ActionButton look="quiet" label={t('onboarding.skip')} onPress={complete} />
        )}
      </View>
      <ScrollView
        ref={pager}
        horizontal
        pagingEnabled
        bounces={false}
        overScrollMode="never"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) =>
          // The first of which half is visible.
          setIndex(Math.max(0, Math.ceil(nativeEvent.contentOffset.x / width - 0.5)))
        }
      >
        {slides.map((slide) => (
          <SlideView key={slide.name} {...slide} />
        ))}
      </ScrollView>
      <View style={styles.footer}>
        <ProgressDots count={slides.length} current={index} />
        <ActionButton
          label={t(index < last ? 'onboarding.next' : 'onboarding.getStarted')}
          onPress={goOn}
        />
      </View>
    </AdaptiveSafeAreaView>
  );
}

function SlideView({ name, Icon }: Slide) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { width, isTablet, isLandscape } = useResponsive();
  return (
    <View style={[styles.slide, isLandscape && !isTablet && styles.flatSlide, { width }]}>
      <Icon size={80} color={colors.textAccent} />
      <View style={styles.words}>
        <Text role="heading" style={styles.title}>
          {t(`onboarding.${name}.title`)}
        </Text>
        <Text style={styles.description}>{t(`onboarding.${name}.description`)}</Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { alignItems: 'flex-end', justifyContent: 'center', height: 60, padding: spacing.sm },
    slide: {
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xl,
      height: '100%',
      padding: spacing.lg,
    },
    // A phone that lies has no height to spare.
    flatSlide: { flexDirection: 'row' },
    words: { alignItems: 'center', gap: spacing.md, maxWidth: 300 },
    title: { ...typography.h2, textAlign: 'center', color: colors.text },
    description: {
      ...typography.body,
      lineHeight: 24,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    footer: {
      gap: spacing.lg,
      width: '100%',
      maxWidth: 450,
      alignSelf: 'center',
      padding: spacing.lg,
    },
  }),
);

import { type ComponentProps, type ReactNode, useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useRecordsOf } from '@/data/useRecordsOf';
import { ChevronLeftIcon } from '@/ui/icons/arrowIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { AdaptiveSafeAreaView } from './AdaptiveSafeAreaView';
import { HEADER_BUTTON, HeaderRoom } from './headerRoom';
import { KeyboardRoom } from './KeyboardRoom';
import { Pressable } from './Pressable';
import { RefreshableScrollView, RefreshButton, RefreshPlace } from './RefreshableList';
import { SkeletonList } from './Skeletons';

interface Props {
  /** Left out where the content begins with one. */
  title?: string;
  subtitle?: string;
  onBack?: () => void;
  /** At the right end of the header. */
  actions?: ReactNode;
  /** Puts the children into a scrolling column; a `RefreshableList` brings its own. */
  scrolls?: boolean;
  /** Shows its children at once after a start, while the long lists are still being read. */
  needsNoRecords?: boolean;
  /** Shows its children as soon as this athlete's records are there. */
  athleteId?: string;
  children: ReactNode;
}

/** Points of a phone's header: the edges with the way back; a title's letter, large and small. */
const [EDGES, LARGE, SMALL] = [60, 13, 10];
const MOST_SCALE = 1.4;

const MOST_LINES = 3;

/** Even small it would lose its end, or be broken within a word. */
function hasNoRoom(title: string, room: number): boolean {
  const letters = room / SMALL;
  let [lines, length] = [1, 0];
  for (const word of title.match(/[^\s-]+-?/g) ?? []) {
    if (word.length > letters) return true;
    if (length + word.length > letters) [lines, length] = [lines + 1, 0];
    length += word.length + 1;
  }
  return lines > MOST_LINES;
}

/** What every screen sits in. */
export function ScreenFrame(props: Props) {
  const { title, subtitle, onBack, actions, scrolls, needsNoRecords, athleteId, children } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet, width, contentMaxWidth } = useResponsive();
  const areRecordsThere = useRecordsOf(athleteId);
  const isReady = needsNoRecords || areRecordsThere;
  const [refresh, setRefresh] = useState<ComponentProps<typeof RefreshButton> | null>(null);
  const [taken, setTaken] = useState(0);
  const takeRoom = useCallback((points: number) => {
    setTaken((before) => before + points);
    return () => setTaken((before) => before - points);
  }, []);
  const buttons = taken + (refresh ? HEADER_BUTTON : 0);
  const fontScale = Math.min(useWindowDimensions().fontScale, MOST_SCALE);
  const room = (width - EDGES - buttons) / fontScale;
  const isAboveButtons = !isTablet && buttons > HEADER_BUTTON && hasNoRoom(title ?? '', room);
  return (
    <RefreshPlace.Provider value={setRefresh}>
      <AdaptiveSafeAreaView>
        <KeyboardRoom style={styles.fill}>
          <View
            style={[
              styles.header,
              { maxWidth: contentMaxWidth, paddingHorizontal: isTablet ? spacing.lg : spacing.md },
              isAboveButtons && styles.twoLines,
            ]}
          >
            {onBack && (
              <Pressable
                role="button"
                aria-label={t('common.goBack')}
                onPress={onBack}
                style={styles.back}
              >
                <ChevronLeftIcon size={isTablet ? 28 : 24} color={colors.text} />
              </Pressable>
            )}
            <View style={isAboveButtons ? styles.ownLine : styles.fill}>
              {title ? (
                <Text
                  role="heading"
                  numberOfLines={isTablet ? 2 : MOST_LINES}
                  // Large already: the buttons need room beside it.
                  maxFontSizeMultiplier={MOST_SCALE}
                  style={[
                    styles.title,
                    isTablet && styles.titleTablet,
                    !isTablet && title.length * LARGE > room ? styles.longTitle : null,
                  ]}
                >
                  {title}
                </Text>
              ) : null}
              {subtitle ? (
                <Text aria-live="polite" numberOfLines={1} style={styles.subtitle}>
                  {subtitle}
                </Text>
              ) : null}
            </View>
            {refresh && (
              <View style={styles.refresh}>
                <RefreshButton {...refresh} />
              </View>
            )}
            {isReady && <HeaderRoom.Provider value={takeRoom}>{actions}</HeaderRoom.Provider>}
          </View>
          {isReady ? (
            scrolls ? (
              <RefreshableScrollView>{children}</RefreshableScrollView>
            ) : (
              children
            )
          ) : (
            <View style={[styles.placeholder, { maxWidth: contentMaxWidth }]}>
              <SkeletonList />
            </View>
          )}
        </KeyboardRoom>
      </AdaptiveSafeAreaView>
    </RefreshPlace.Provider>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'center',
      gap: spacing.sm,
      width: '100%',
      minHeight: 64,
      paddingVertical: spacing.sm,
    },
    twoLines: { flexWrap: 'wrap', justifyContent: 'flex-end', rowGap: 0 },
    // With the way back beside it.
    ownLine: { flexGrow: 1, flexShrink: 1, flexBasis: '80%' },
    // Its arrow, 8 from the edge of its icon, stands in line with the content below.
    back: { marginLeft: -18, padding: 10 },
    // A font's own line is too low for the accents of capitals, and what sticks out is cut.
    title: { ...typography.h3, lineHeight: 26, color: colors.text },
    longTitle: { fontSize: 16, lineHeight: 20 },
    // Its icon is smaller than the other buttons'.
    refresh: { marginRight: -spacing.sm },
    titleTablet: { ...typography.h2, lineHeight: 31 },
    placeholder: { alignSelf: 'center', width: '100%', padding: spacing.md },
    subtitle: { ...typography.caption, color: colors.textSecondary },
  }),
);

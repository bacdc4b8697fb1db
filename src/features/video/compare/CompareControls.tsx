import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { Slider } from '@/ui/components/Slider';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { overlayOpacityLabel } from '../model/viewerSettings';

export type CompareLayout = 'split' | 'overlay';

interface Props {
  layout: CompareLayout;
  onLayout: (layout: CompareLayout) => void;
  isLinked: boolean;
  onLinked: (isLinked: boolean) => void;
  /** How much of the second clip is seen over the first. */
  blend: number;
  onBlend: (blend: number) => void;
}

/** How two clips are shown together. */
export function CompareControls(props: Props) {
  const { layout, onLayout, isLinked, onLinked, blend, onBlend } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const chosen =
    <Value,>(choose: (value: Value) => void) =>
    (value: Value) => {
      haptics.selection();
      choose(value);
    };
  return (
    <View style={styles.controls}>
      <View style={styles.control}>
        <SegmentTabs
          isInset
          tabs={[
            { key: 'split', label: t('videoAnalyzer.layoutSplit') },
            { key: 'overlay', label: t('videoAnalyzer.layoutOverlay') },
          ]}
          selectedKey={layout}
          onSelect={chosen(onLayout)}
        />
      </View>
      {layout === 'split' ? (
        <View style={styles.control}>
          <SegmentTabs
            isInset
            tabs={[
              { key: 'linked', label: t('videoAnalyzer.linkedStepping') },
              { key: 'independent', label: t('videoAnalyzer.independentStepping') },
            ]}
            selectedKey={isLinked ? 'linked' : 'independent'}
            onSelect={chosen((key) => onLinked(key === 'linked'))}
          />
        </View>
      ) : (
        <View style={[styles.control, styles.blend]}>
          <Text aria-hidden style={styles.text}>
            {t('videoAnalyzer.overlayBlend')}
          </Text>
          <Slider
            label={t('videoAnalyzer.overlayBlend')}
            value={blend}
            minimum={0.2}
            maximum={0.8}
            step={0.05}
            valueText={overlayOpacityLabel(blend)}
            onChange={onBlend}
          />
          <Text aria-hidden style={[styles.text, styles.number]}>
            {overlayOpacityLabel(blend)}
          </Text>
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    controls: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    control: { flexGrow: 1, flexBasis: 220 },
    blend: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 52 },
    text: { ...typography.caption, color: colors.textSecondary },
    number: { minWidth: 36, textAlign: 'right', fontVariant: ['tabular-nums'] },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { useCurrentTarget, useTargetBook } from '../useRecorder';
import { controlSizes, type RecorderLayout } from './controlSizes';
import { IconPress } from './IconPress';

const axes = {
  horizontal: { name: 'H', less: '←', more: '→', field: 'correctionHorizontal' },
  vertical: { name: 'V', less: '↓', more: '↑', field: 'correctionVertical' },
} as const;

type Axis = keyof typeof axes;

/** The clicks that the sight was turned. A phone has them in one line. */
export function Corrections({ layout }: { layout: RecorderLayout }) {
  return (
    <View
      style={
        layout === 'phone' || layout === 'phoneLandscape' ? arrangements.line : arrangements.rows
      }
    >
      <AxisRow axis="horizontal" layout={layout} />
      <AxisRow axis="vertical" layout={layout} />
    </View>
  );
}

function AxisRow({ axis, layout }: { axis: Axis; layout: RecorderLayout }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const book = useTargetBook();
  const { name, less, more, field } = axes[axis];
  const value = useCurrentTarget((target) => target[field] ?? 0);
  const { width, height, glyph, label, value: valueSize } = controlSizes[layout].correction;
  const button = (text: string, step: number) => {
    const isActive = value * step > 0;
    return (
      <IconPress
        label={`${t('shooting.correction')} ${text}`}
        onPress={() => book.stepCorrection(axis, step)}
        style={styles.touch}
      >
        <View style={[styles.face, { width, height }, isActive && styles.active]}>
          <Text style={[styles.glyph, { fontSize: glyph }, isActive && styles.activeGlyph]}>
            {text}
          </Text>
        </View>
      </IconPress>
    );
  };
  return (
    <View style={styles.row}>
      <Text style={[styles.name, { fontSize: label, width: label + 5 }]}>{name}</Text>
      {button(less, -1)}
      <Text
        testID={`correction-${axis}`}
        style={[
          styles.value,
          { fontSize: valueSize, minWidth: valueSize * 1.8 },
          value !== 0 && styles.activeValue,
        ]}
      >
        {value}
      </Text>
      {button(more, 1)}
    </View>
  );
}

const arrangements = StyleSheet.create({
  line: { flexDirection: 'row' },
  rows: {},
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    name: { textAlign: 'center', color: colors.textSecondary },
    touch: { minWidth: 44, minHeight: 44 },
    face: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.sm,
      backgroundColor: colors.surfaceLight,
    },
    active: { backgroundColor: colors.primary },
    glyph: { fontWeight: typography.weights.bold, color: colors.text },
    activeGlyph: { color: colors.textDark },
    value: {
      textAlign: 'center',
      fontVariant: ['tabular-nums'],
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    activeValue: { color: colors.textAccent },
  }),
);

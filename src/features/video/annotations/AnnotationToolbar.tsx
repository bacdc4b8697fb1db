import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { askToClear } from './askToClear';
import type { AnnotationEditor, AnnotationTool } from './useAnnotationEditor';

const tools = [
  { tool: 'select', label: 'videoAnalyzer.toolSelect' },
  { tool: 'freehand', label: 'videoAnalyzer.toolFreehand' },
  { tool: 'polyline', label: 'videoAnalyzer.toolPolyline' },
  { tool: 'angle', label: 'videoAnalyzer.toolAngle' },
  { tool: 'text', label: 'videoAnalyzer.toolText' },
] as const;

const colors = ['#E6F54A', '#FF5555', '#55AAFF', '#FFFFFF', '#22CC88'];
const strokeWidths = [3, 6, 10];

interface Props {
  editor: AnnotationEditor;
  /** Commits the line in progress, at the present time. */
  onDone: () => void;
  /** Without the buttons for keyframes, undo and clear. */
  compact?: boolean;
  vertical?: boolean;
}

/** The tools, colours and widths for drawing on a film. It lies on the film, and is dark in both palettes. */
export function AnnotationToolbar({ editor, onDone, compact = false, vertical = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const { tool, color, strokeWidth, keyframeMode } = editor;

  const choose = (pressed: AnnotationTool) => {
    const next = pressed === tool ? 'none' : pressed;
    if (tool === 'polyline') onDone();
    editor.setTool(next);
  };
  const word = (
    label: string,
    isOn: boolean | undefined,
    onPress: () => void,
    isDisabled = false,
  ) => (
    <Pressable
      key={label}
      role="button"
      aria-pressed={isOn}
      aria-disabled={isDisabled}
      disabled={isDisabled}
      onPress={onPress}
      style={[styles.word, isOn && styles.on, isDisabled && styles.off]}
    >
      <Text style={[styles.text, isOn && styles.textOn]}>{label}</Text>
    </Pressable>
  );
  const chosen = (act: () => void) => () => {
    haptics.selection();
    act();
  };

  const toolButtons = tools.map((each) =>
    word(
      t(each.label),
      each.tool === tool,
      chosen(() => choose(each.tool)),
    ),
  );
  const swatches = colors.map((swatch, index) => (
    <Pressable
      key={swatch}
      role="radio"
      aria-checked={swatch === color}
      aria-label={`${t('videoAnalyzer.colorSwatch')} ${index + 1}`}
      onPress={chosen(() => editor.setColor(swatch))}
      style={styles.reach}
    >
      <View style={[styles.swatch, { backgroundColor: swatch }, swatch === color && styles.ring]} />
    </Pressable>
  ));
  const widths = strokeWidths.map((width) => {
    const size = 2 * width + 2;
    return (
      <Pressable
        key={width}
        role="radio"
        aria-checked={width === strokeWidth}
        aria-label={`${t('videoAnalyzer.pointSize')} ${width}`}
        onPress={chosen(() => editor.setStrokeWidth(width))}
        style={[styles.reach, width === strokeWidth && styles.on]}
      >
        <View
          style={[
            styles.dot,
            { width: size, height: size, borderRadius: size / 2 },
            width === strokeWidth && styles.dotOn,
          ]}
        />
      </Pressable>
    );
  });
  const done = tool === 'polyline' && word(t('videoAnalyzer.done'), undefined, onDone);
  const edits = !compact && [
    word(
      t('videoAnalyzer.keyframe'),
      keyframeMode,
      chosen(() => editor.setKeyframeMode(!keyframeMode)),
    ),
    word(
      t('videoAnalyzer.undo'),
      undefined,
      () => {
        haptics.light();
        editor.undo();
      },
      !editor.canUndo,
    ),
    word(t('videoAnalyzer.clear'), undefined, () => askToClear(editor)),
  ];

  // What isn't being drawn on needs its room for the picture.
  const isActive = tool !== 'none';
  if (vertical) {
    const palette = isActive && (
      <View style={styles.block}>
        {swatches}
        {widths}
        {done}
      </View>
    );
    // A phone that lies sideways is too low for one column.
    return (
      <View style={styles.beside}>
        {!isTablet && palette}
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.column}>
          {toolButtons}
          {isTablet && palette}
          {isActive && edits}
        </ScrollView>
      </View>
    );
  }
  return (
    <View style={styles.rows}>
      {isActive && (
        <View style={styles.withDone}>
          <Row>
            {swatches}
            <View style={styles.divider} />
            {widths}
          </Row>
          {done}
        </View>
      )}
      {isActive && edits && <Row>{edits}</Row>}
      <Row>{toolButtons}</Row>
    </View>
  );
}

function Row({ children }: { children: ReactNode }) {
  const styles = useStyles();
  return (
    <ScrollView
      horizontal
      style={styles.rowPlace}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.row}
    >
      {children}
    </ScrollView>
  );
}

const useStyles = makeStyles((palette) =>
  StyleSheet.create({
    rows: { gap: spacing.xs },
    // Beside the colours, which may be wider than a phone.
    withDone: { flexDirection: 'row', alignItems: 'center' },
    rowPlace: { flexGrow: 1, flexShrink: 1 },
    row: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
    column: { alignItems: 'stretch', gap: spacing.xs },
    beside: { flexDirection: 'row', gap: spacing.sm },
    block: { flexDirection: 'row', flexWrap: 'wrap', width: 88 },
    word: {
      minWidth: 44,
      minHeight: 44,
      paddingHorizontal: spacing.sm,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.md,
    },
    on: { backgroundColor: palette.primary, borderRadius: borderRadius.md },
    off: { opacity: 0.4 },
    text: { ...typography.caption, fontWeight: '600', color: '#FFFFFF' },
    textOn: { color: palette.textDark },
    reach: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
    swatch: { width: 26, height: 26, borderRadius: 13 },
    ring: {
      borderWidth: 3,
      borderColor: '#000000',
      outlineStyle: 'solid',
      outlineWidth: 2,
      outlineColor: '#FFFFFF',
    },
    dot: { backgroundColor: '#FFFFFF' },
    dotOn: { backgroundColor: palette.textDark },
    divider: { width: 1, height: 24, backgroundColor: 'rgba(255,255,255,0.3)' },
  }),
);

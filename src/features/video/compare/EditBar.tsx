import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import { AnnotationToolbar } from '../annotations/AnnotationToolbar';
import type { AnnotationEditor } from '../annotations/useAnnotationEditor';

interface Props {
  editor: AnnotationEditor;
  /** Seconds of the clip that is drawn on. */
  time: number;
  /** Where the user can choose between two clips. */
  clipIndex?: number;
  onClipIndex: (index: number) => void;
}

/** Draws on one of two clips. */
export function EditBar({ editor, time, clipIndex, onClipIndex }: Props) {
  const { t } = useTranslation();
  const { isLandscape } = useResponsive();
  return (
    <View style={[styles.bar, isLandscape && styles.beside]}>
      {clipIndex !== undefined && editor.tool !== 'none' && (
        <SegmentTabs
          isInset
          tabs={[
            { key: '0', label: t('videoAnalyzer.runnerA') },
            { key: '1', label: t('videoAnalyzer.runnerB') },
          ]}
          selectedKey={String(clipIndex)}
          onSelect={(key) => {
            haptics.selection();
            onClipIndex(Number(key));
          }}
        />
      )}
      {editor.selected && (
        <ActionButton
          look="danger"
          label={t('videoAnalyzer.deleteSelected')}
          onPress={() => {
            haptics.warning();
            editor.deleteSelected();
          }}
        />
      )}
      <AnnotationToolbar
        vertical={isLandscape}
        editor={editor}
        onDone={() => editor.commitDraft(time)}
      />
    </View>
  );
}

// The toolbar is made for films, which stand on black in both palettes.
const styles = StyleSheet.create({
  bar: {
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    gap: spacing.xs,
    backgroundColor: '#000000',
  },
  beside: { minWidth: 140 },
});

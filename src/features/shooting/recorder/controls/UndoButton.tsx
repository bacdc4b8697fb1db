import { useTranslation } from 'react-i18next';
import { StyleSheet, type ViewStyle } from 'react-native';
import { UndoIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { useTargetBook } from '../useRecorder';
import type { RecorderLayout } from './controlSizes';
import { IconPress } from './IconPress';

const iconSizes = { phone: 18, phoneLandscape: 18, tablet: 18, tabletLandscape: 20 };

/** Takes the last touch back. */
export function UndoButton({ layout }: { layout: RecorderLayout }) {
  const { t } = useTranslation();
  const colors = useColors();
  const styles = useStyles();
  const book = useTargetBook();
  return (
    <IconPress
      label={t('common.undo')}
      onPress={() => book.undoLastTouch()}
      style={[areas[layout], layout === 'tablet' && styles.filled]}
    >
      <UndoIcon size={iconSizes[layout]} color={colors.text} />
    </IconPress>
  );
}

const areas = StyleSheet.create<Record<RecorderLayout, ViewStyle>>({
  phone: { flex: 1, minHeight: 44 },
  phoneLandscape: { width: '50%', minHeight: 44 },
  tablet: { width: 44, height: 44 },
  tabletLandscape: { width: 44, height: 44 },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    filled: { borderRadius: borderRadius.md, backgroundColor: colors.surfaceLight },
  }),
);

import IconAdjustments from '@tabler/icons-react-native/IconAdjustments';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  visible: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** What can be done with an analysis. */
export function OptionsDialog({ visible, onClose, children }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      visible={visible}
      onClose={onClose}
      title={t('videoAnalyzer.clipOptions')}
      icon={<IconAdjustments color={colors.textAccent} />}
      hideSave
      narrow
    >
      <View style={styles.options}>{children}</View>
    </FormModal>
  );
}

/** For what asks or opens something: that happens on the screen itself. */
export const closingFirst = (onClose: () => void) => (act: () => void) => () => {
  onClose();
  act();
};

/** A choice that takes effect at once; the dialog stays. */
export function OptionSection(props: { label: string; hint?: string; children: ReactNode }) {
  const { label, hint, children } = props;
  const styles = useSectionStyles();
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.label}>
        {label}
      </Text>
      {hint && <Text style={styles.hint}>{hint}</Text>}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ options: { gap: spacing.md } });

const useSectionStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm, paddingVertical: spacing.sm },
    label: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);

import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FoldingCard } from '@/ui/components/FoldingCard';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntryForm } from './useDiaryEntryForm';
import type { FormSection, useFormSections } from './useFormSections';

/** What each section of the form is given. */
export interface InForm {
  form: DiaryEntryForm;
  sections: ReturnType<typeof useFormSections>;
  athleteId: string;
}

interface Props {
  sections: InForm['sections'];
  name: FormSection;
  title: string;
  Icon?: (props: IconProps) => ReactNode;
  /** Shown from one on. */
  count?: number;
  children: ReactNode;
}

export function EntrySection({ sections, name, title, Icon, count = 0, children }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <FoldingCard
      title={title}
      icon={Icon && <Icon size={20} color={colors.textSecondary} />}
      badge={count > 0 && <Text style={styles.count}>{count}</Text>}
      isOpen={sections.isOpen(name)}
      onToggle={() => sections.toggle(name)}
    >
      <View style={styles.body}>{children}</View>
    </FoldingCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    body: { gap: spacing.md },
    count: {
      ...typography.small,
      overflow: 'hidden',
      minWidth: 24,
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      fontWeight: typography.weights.bold,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
  }),
);

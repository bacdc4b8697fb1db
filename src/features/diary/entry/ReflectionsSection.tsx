import IconBulb from '@tabler/icons-react-native/IconBulb';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { FormField } from '@/ui/components/FormField';
import { EntrySection, type InForm } from './EntrySection';

const questions = [
  { field: 'goals', label: 'diary.goals', placeholder: 'diary.goalsPlaceholder' },
  { field: 'went_well', label: 'diary.wentWell', placeholder: 'diary.wentWellPlaceholder' },
  { field: 'to_improve', label: 'diary.toImprove', placeholder: 'diary.toImprovePlaceholder' },
] as const;

export function ReflectionsSection({ form, sections }: InForm) {
  const { t } = useTranslation();
  return (
    <EntrySection
      sections={sections}
      name="reflections"
      title={t('diary.reflections')}
      Icon={IconBulb}
    >
      {questions.map(({ field, label, placeholder }) => (
        <FormField
          key={field}
          {...form.text(field)}
          label={t(label)}
          placeholder={t(placeholder)}
          multiline
          style={styles.text}
        />
      ))}
    </EntrySection>
  );
}

const styles = StyleSheet.create({ text: { minHeight: 72 } });

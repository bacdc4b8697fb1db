/*
 * The form for a new template and for changing an existing one, with the template's own fields
 * first and its days below. All state and the saving live in `useTemplateForm`: the fields send
 * their changes to it and `FormScreen` gets the whole form. The days are drawn from the same
 * `fields`, so an edit to a day comes back through the hook as well.
 */
import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { AddButton } from '@/ui/components/AddButton';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { FormSection } from '@/ui/components/FormSection';
import { NumberField } from '@/ui/components/NumberField';
import { wholeNumber } from '@/ui/numberFormats';
import { spacing } from '@/ui/theme/tokens';
import { MAX_TEMPLATE_DESCRIPTION, MAX_TEMPLATE_NAME } from '../model/diaryTemplate';
import { TemplateDayEditor } from './TemplateDayEditor';
import { useTemplateForm } from './useTemplateForm';

type Props = NativeStackScreenProps<AthletesRoutes, 'DiaryTemplateForm'>;

export function DiaryTemplateFormScreen({ route }: Props) {
  const { t } = useTranslation();
  // The route can be opened without params or without an id, and both give undefined. That one
  // value chooses between the titles for creating and editing, and tells the hook which template
  // to start from.
  const templateId = route.params?.templateId;
  const form = useTemplateForm(templateId);
  // `change` takes just the fields that differ, so each input passes an object with its own key.
  const { fields, change } = form;
  // The duration takes two characters, so 99 is the most that can be typed. A day is open when its
  // id equals `form.openDay`, so with different ids at most one editor is open at a time. The last
  // remaining day gets no `onRemove`: with two days both can be removed, and after one is gone the
  // other can't.
  return (
    <FormScreen
      title={t(templateId ? 'diary.templates.edit' : 'diary.templates.create')}
      form={form}
      notFoundText={t('diary.templates.notFound')}
    >
      <FormSection title={t('diary.templates.templateInfo')}>
        <FormField
          required
          label={t('diary.templates.name')}
          placeholder={t('diary.templates.namePlaceholder')}
          maxLength={MAX_TEMPLATE_NAME}
          value={fields.name}
          onChangeText={(name) => change({ name })}
        />
        <FormField
          multiline
          label={t('diary.templates.description')}
          placeholder={t('diary.templates.descriptionPlaceholder')}
          maxLength={MAX_TEMPLATE_DESCRIPTION}
          value={fields.description}
          onChangeText={(description) => change({ description })}
          style={styles.description}
        />
        <NumberField
          label={t('diary.templates.durationDays')}
          format={wholeNumber}
          maxLength={2}
          value={fields.duration}
          onChange={(duration) => change({ duration })}
          style={styles.duration}
        />
      </FormSection>
      <FormSection
        title={`${t('diary.templates.schedule')} (${fields.days.length})`}
        action={<AddButton label={t('diary.templates.addDay')} onPress={form.addDay} />}
      >
        <View style={styles.days}>
          {fields.days.map((day) => (
            // By its id: days change places while a number is typed.
            <TemplateDayEditor
              key={day.id}
              day={day}
              isOpen={day.id === form.openDay}
              onToggle={() => form.toggleDay(day.id)}
              onChange={form.changeDay}
              onRemove={fields.days.length > 1 ? () => form.removeDay(day.id) : undefined}
            />
          ))}
        </View>
      </FormSection>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  description: { minHeight: 88 },
  duration: { width: 140 },
  days: { gap: spacing.sm },
});

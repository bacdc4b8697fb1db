import { type RouteProp, useRoute } from '@react-navigation/native';
import IconCopy from '@tabler/icons-react-native/IconCopy';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { athleteName } from '@/features/athletes/model/athleteName';
import { parseDate, toDateString, toTimeString } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { Card } from '@/ui/components/Card';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { EmptyState } from '@/ui/components/EmptyState';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { spacing } from '@/ui/theme/tokens';
import { ActivitiesSection } from './ActivitiesSection';
import { ConditionsSection } from './ConditionsSection';
import { DiaryEntryPickerModal } from './DiaryEntryPickerModal';
import { EntryTypeChoice, VisibilityChoice } from './EntryChoices';
import { FeelingsSection } from './FeelingsSection';
import { LinkedEventsSection } from './LinkedEventsSection';
import { LinkedSessionsSection } from './LinkedSessionsSection';
import { OfflineNote } from './OfflineNote';
import { PlanSection } from './PlanSection';
import { ReflectionsSection } from './ReflectionsSection';
import { useDiaryEntryForm } from './useDiaryEntryForm';
import { useEntryCopies } from './useEntryCopies';
import { useFormSections } from './useFormSections';

/** Everything that an entry of the diary can hold, for a new one and for a later edit. */
export function DiaryEntryFormScreen() {
  const { t } = useTranslation();
  const { params } = useRoute<RouteProp<ScreenRoutes, 'DiaryEntryForm'>>();
  const { athleteId, entryId } = params;
  const { canEdit } = useAthletePermissions(athleteId);
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const form = useDiaryEntryForm(params);
  const sections = useFormSections(form.fieldsBefore);
  const copies = useEntryCopies(params, form, sections);
  const { fields, change, text } = form;

  if (form.isReady && !canEdit) {
    return (
      <ScreenFrame title={t('diary.entry')} onBack={form.close}>
        <EmptyState title={t('common.noEditPermission')} />
      </ScreenFrame>
    );
  }
  const inForm = { form, sections, athleteId };
  return (
    <FormScreen
      title={t(entryId ? 'diary.editEntry' : 'diary.newEntry')}
      subtitle={athlete && athleteName(athlete)}
      form={form}
      notFoundText={t('diary.entryNotFound')}
      actions={
        copies.areThere && (
          <HeaderButton Icon={IconCopy} label={t('diary.copyFrom')} onPress={copies.offer} />
        )
      }
      testID="diary-form-save"
    >
      <View style={styles.column}>
        <OfflineNote />
        <View style={styles.moment}>
          <View style={styles.date}>
            <DatePickerField
              label={t('diary.date')}
              value={parseDate(fields.entry_date)}
              onChange={(date) => change({ entry_date: toDateString(date) })}
            />
          </View>
          <View style={styles.time}>
            <DatePickerField
              mode="time"
              label={t('diary.time')}
              placeholder={t('diary.selectTime')}
              value={timeOfDay(fields.entry_time)}
              onChange={(date) =>
                change({
                  entry_time: toTimeString(date),
                })
              }
            />
          </View>
        </View>
        <Card>
          <EntryTypeChoice value={fields.entry_type} onChange={change} />
        </Card>
        <Card isWide>
          <FormField
            {...text('title')}
            label={t('diary.titleField')}
            placeholder={t('diary.titlePlaceholder')}
            maxLength={255}
            testID="diary-form-title"
          />
          <FormField
            {...text('content')}
            label={t('diary.content')}
            placeholder={t('diary.contentPlaceholder')}
            multiline
            style={styles.notes}
          />
        </Card>
        <Card>
          <VisibilityChoice value={fields.visibility} onChange={change} entry={form.shown} />
        </Card>
        <ActivitiesSection {...inForm} entryId={entryId} />
        <FeelingsSection {...inForm} entryId={entryId} />
        <ConditionsSection {...inForm} />
        <ReflectionsSection {...inForm} />
        <PlanSection {...inForm} />
        <LinkedSessionsSection {...inForm} />
        <LinkedEventsSection {...inForm} />
      </View>
      <DiaryEntryPickerModal
        visible={copies.isPicking}
        athleteId={athleteId}
        targetDate={fields.entry_date}
        onClose={copies.stopPicking}
        onSelect={copies.take}
      />
    </FormScreen>
  );
}

/** On today's date; nothing for an empty time. */
function timeOfDay(time: string): Date | null {
  const [hours, minutes] = time.split(':').map(Number);
  if (!time || hours === undefined || minutes === undefined) return null;
  const date = new Date();
  date.setHours(hours, minutes, 0, 0);
  return date;
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  moment: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: spacing.md,
    marginBottom: -spacing.md,
  },
  date: { flexGrow: 4 },
  time: { flexGrow: 3 },
  notes: { minHeight: 112 },
});

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useEditableAthletes } from '@/features/athletes/useEditableAthletes';
import { AthleteToApply } from '@/features/diary/templates/AthleteToApply';
import { formatWeekdayDate } from '@/shared/dateFormat';
import { parseDate, toDateString } from '@/shared/days';
import { snapToWeekStart } from '@/shared/weeks';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormModal } from '@/ui/components/FormModal';
import { PickerField } from '@/ui/components/PickerField';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { useEditedPlan } from './PlanEditorContext';

/** Whose plan it is, and from when on; a template has neither. */
export function AthleteAndStart() {
  const { t } = useTranslation();
  const colors = useColors();
  const { fields, change, plan } = useEditedPlan();
  const { athlete_id, start_date } = fields;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athlete_id)[0]);
  const weekStart = useStore((state) => state.user?.week_start_day);
  const [isChoosing, setIsChoosing] = useState(false);
  const firstDay = start_date && snapToWeekStart(start_date, weekStart);
  // A plan that has begun stays where it is, also when the user's weeks begin on another day by now.
  const isKept = start_date === plan?.start_date && firstDay !== start_date;
  return (
    <View>
      <PickerField
        required
        label={t('trainingPlans.athlete')}
        text={athlete ? athleteName(athlete) : t('trainingPlans.selectAthlete')}
        isEmpty={!athlete}
        icon={<AthletesIcon size={20} color={colors.textSecondary} />}
        onPress={() => setIsChoosing(true)}
      />
      <DatePickerField
        label={t('trainingPlans.startDate')}
        value={start_date ? parseDate(start_date) : null}
        onChange={(date) => change({ start_date: toDateString(date) })}
        hint={
          firstDay && !isKept
            ? t('trainingPlans.startsOnHint', { date: formatWeekdayDate(firstDay) })
            : undefined
        }
      />
      {isChoosing && (
        <AthleteChoice
          onChoose={(id) => {
            setIsChoosing(false);
            change({ athlete_id: id });
          }}
          onClose={() => setIsChoosing(false)}
        />
      )}
    </View>
  );
}

/** Those whose plans the user may write. */
function AthleteChoice(props: { onChoose: (athleteId: string) => void; onClose: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const athletes = useEditableAthletes();
  return (
    <FormModal
      visible
      hideSave
      narrow
      title={t('trainingPlans.selectAthlete')}
      icon={<AthletesIcon color={colors.textAccent} />}
      onClose={props.onClose}
    >
      <AthleteToApply athletes={athletes} onChoose={({ id }) => props.onChoose(id)} />
    </FormModal>
  );
}

import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { formatWeekdayDate } from '@/app/shared/dateFormat';
import { parseDate, toDateString } from '@/app/shared/days';
import { snapToWeekStart } from '@/app/shared/weeks';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { athleteName } from '@/features/athletes/model/athleteName';
import { AthleteToApply } from '@/features/diary/templates/AthleteToApply';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormModal } from '@/ui/components/FormModal';
import { PickerField } from '@/ui/components/PickerField';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { PlanEditor } from './usePlanEditor';

/** Whose plan it is, and from when on; a template has neither. */
export function AthleteAndStart({ editor }: { editor: PlanEditor }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { athlete_id, start_date } = editor.fields;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athlete_id)[0]);
  const weekStart = useStore((state) => state.user?.week_start_day);
  const [isChoosing, setIsChoosing] = useState(false);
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
        onChange={(date) => editor.change({ start_date: toDateString(date) })}
        hint={
          start_date
            ? t('trainingPlans.startsOnHint', {
                date: formatWeekdayDate(snapToWeekStart(start_date, weekStart)),
              })
            : undefined
        }
      />
      {isChoosing && (
        <AthleteChoice
          onChoose={(id) => {
            setIsChoosing(false);
            editor.change({ athlete_id: id });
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
  const athletes = useStore((state) => state.athletes);
  const editable = useMemo(
    () =>
      athletes.filter(
        ({ id, is_guest }) => !is_guest && athletePermissionsIn(useStore.getState(), id).canEdit,
      ),
    [athletes],
  );
  return (
    <FormModal
      visible
      hideSave
      narrow
      title={t('trainingPlans.selectAthlete')}
      icon={<AthletesIcon color={colors.textAccent} />}
      onClose={props.onClose}
    >
      <AthleteToApply athletes={editable} onChoose={({ id }) => props.onChoose(id)} />
    </FormModal>
  );
}

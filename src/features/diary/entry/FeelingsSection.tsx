import IconMessageDots from '@tabler/icons-react-native/IconMessageDots';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useVisibleHealth } from '@/features/health/visible/useVisibleHealth';
import { FEELINGS } from '../model/feelings';
import { EntrySection, type InForm } from './EntrySection';
import { LastNight, SleepOfEntry } from './LastNight';
import { RatingChoice } from './RatingChoice';

/** The night has records of its own. */
const ratings = FEELINGS.filter((each) => each.field !== 'sleep_quality');

export function FeelingsSection(props: InForm & { entryId?: string }) {
  const { form, sections, athleteId, entryId } = props;
  const { t } = useTranslation();
  const { entry_date } = form.fields;
  const { nights } = useVisibleHealth(athleteId);
  const night = nights.find(({ date }) => date === entry_date);
  const entry = useStore((state) => rowsBy(state.diaryEntries, 'id', entryId)[0]);
  return (
    <EntrySection
      sections={sections}
      name="feelings"
      title={t('diary.feelings')}
      Icon={IconMessageDots}
    >
      {night && <LastNight night={night} />}
      {entry && <SleepOfEntry entry={entry} />}
      {ratings.map(({ field, label, lowest, highest }) => (
        <RatingChoice
          key={field}
          label={t(label)}
          lowest={t(lowest)}
          highest={t(highest)}
          value={form.fields[field]}
          onChange={(value) => form.change({ [field]: value })}
        />
      ))}
    </EntrySection>
  );
}

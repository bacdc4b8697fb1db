import IconMessageDots from '@tabler/icons-react-native/IconMessageDots';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { EntrySection, type InForm } from './EntrySection';
import { LastNight, SleepOfEntry } from './LastNight';
import { RatingChoice } from './RatingChoice';

const ratings = [
  { field: 'mood', label: 'diary.mood', lowest: 'diary.bad', highest: 'diary.great' },
  { field: 'energy_level', label: 'diary.energyLevel', lowest: 'diary.low', highest: 'diary.high' },
  {
    field: 'muscle_soreness',
    label: 'diary.muscleSoreness',
    lowest: 'diary.none',
    highest: 'diary.severe',
  },
  {
    field: 'stress_level',
    label: 'diary.stressLevel',
    lowest: 'diary.calm',
    highest: 'diary.stressed',
  },
] as const;

export function FeelingsSection(props: InForm & { entryId?: string }) {
  const { form, sections, athleteId, entryId } = props;
  const { t } = useTranslation();
  const { entry_date } = form.fields;
  const night = useStore((state) => state.getSleepForDate(athleteId, entry_date));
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

import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { parseDate, toDateString } from '@/app/shared/days';
import type { AthletesRoutes } from '@/app/shared/routes';
import { translateGender } from '@/app/shared/translate';
import { useAthleteById } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import type { TextIn } from '@/i18n/textKey';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormField } from '@/ui/components/FormField';
import { FieldPair, FormSection } from '@/ui/components/FormSection';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { AthleteIconField } from '../components/AthleteIconField';
import { AthleteLinksField } from '../components/AthleteLinksField';
import { BirthDateField } from '../components/BirthDateField';
import { TargetOrderField } from '../components/TargetOrderField';
import type { Athlete, Gender } from '../model/athlete';
import type { AthleteFields } from '../model/athleteFields';
import { useAthleteForm } from './useAthleteForm';

type Props = NativeStackScreenProps<AthletesRoutes, 'AthleteForm'>;

export function AthleteFormScreen({ navigation, route }: Props) {
  const { t } = useTranslation();
  const athleteId = route.params?.athleteId;
  const athlete = useAthleteById(athleteId ?? '');
  const areRecordsLoaded = useStore((state) => state.areRecordsLoaded);
  // Later copies from the server leave the open form alone.
  const [shown, setShown] = useState(athlete);
  if (!shown && athlete) setShown(athlete);

  const frame = {
    title: t(athleteId ? 'athletes.editAthlete' : 'athletes.addAthlete'),
    onBack: navigation.goBack,
  };
  // The measured weight comes with the long lists.
  if (!areRecordsLoaded) return <ScreenFrame {...frame}>{null}</ScreenFrame>;
  return <AthleteForm key={shown?.id} athlete={shown} isNew={!athleteId} frame={frame} />;
}

interface FormProps {
  athlete: Athlete | undefined;
  isNew: boolean;
  frame: { title: string; onBack: () => void };
}

const genders: Gender[] = ['male', 'female', 'other'];
const earliestBirth = new Date(1920, 0, 1);

function AthleteForm({ athlete, isNew, frame }: FormProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { fields, change, save, isSaving } = useAthleteForm(athlete, isNew || Boolean(athlete));
  const { gender, birth_date, icon_id, links, target_order } = fields;

  const text = (name: TextName, label = name as TextIn<'athletes'>) => ({
    label: t(`athletes.${label}`),
    value: fields[name],
    onChangeText: (value: string) => change({ [name]: value }),
  });
  return (
    <ScreenFrame
      {...frame}
      scrolls
      actions={
        <HeaderButton Icon={CheckIcon} label={t('common.save')} isBusy={isSaving} onPress={save} />
      }
    >
      <FormSection title={t('athletes.basicInfo')}>
        <FieldPair>
          <FormField {...text('firstname')} required autoFocus={isNew} maxLength={100} />
          <FormField {...text('lastname')} required maxLength={100} />
        </FieldPair>
        <AthleteIconField iconId={icon_id} onChange={(id) => change({ icon_id: id })} />
        <View>
          <Text style={styles.label}>{t('athletes.gender')}</Text>
          <FilterChips
            options={genders.map((key) => ({ key, label: translateGender(t, key) }))}
            selectedKey={gender}
            onSelect={(key) => change({ gender: key })}
          />
        </View>
        <BirthDateField
          label={t('athletes.birthDate')}
          placeholder={t('athletes.selectBirthDate')}
          value={birth_date ? parseDate(birth_date) : null}
          onChange={(date) => change({ birth_date: toDateString(date) })}
          minimumDate={earliestBirth}
          maximumDate={new Date()}
          testID="athlete-birth-date"
        />
      </FormSection>

      <FormSection title={t('athletes.physicalInfo')}>
        <FieldPair>
          <FormField {...text('weight')} inputMode="decimal" />
          <FormField {...text('height')} inputMode="decimal" />
        </FieldPair>
        <FieldPair>
          <FormField {...text('tshirt_size', 'tshirtSize')} />
          <FormField {...text('trousers_size', 'trousersSize')} />
        </FieldPair>
      </FormSection>

      <FormSection title={t('athletes.contactInfo')}>
        <FieldPair>
          <FormField
            {...text('email')}
            inputMode="email"
            autoCapitalize="none"
            autoCorrect={false}
          />
          <FormField {...text('phone')} inputMode="tel" />
        </FieldPair>
      </FormSection>

      <FormSection title={t('athletes.links')}>
        <AthleteLinksField links={links} onChange={(next) => change({ links: next })} />
      </FormSection>

      <FormSection title={t('athletes.targetOrder.title')}>
        <Text style={styles.label}>{t('athletes.targetOrder.hint')}</Text>
        {(['prone', 'standing'] as const).map((stance) => (
          <TargetOrderField
            key={stance}
            stance={stance}
            draft={target_order[stance]}
            onChange={(draft) => change({ target_order: { ...target_order, [stance]: draft } })}
          />
        ))}
      </FormSection>
    </ScreenFrame>
  );
}

type TextName = {
  [Name in keyof AthleteFields]: AthleteFields[Name] extends string ? Name : never;
}[keyof AthleteFields];

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);

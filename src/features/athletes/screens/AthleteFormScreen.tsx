/*
 * Lays out the form for adding or editing an athlete; which of the two it is depends on whether
 * the route carries an athleteId. The values and the saving live in useAthleteForm, and this
 * component holds no state of its own. Fields read from the hook's draft and report back through
 * change, or through the props that text and line produce for a field name. FormScreen receives
 * the whole form object and frames the sections.
 */
import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { parseDate, toDateString } from '@/shared/days';
import type { AthletesRoutes } from '@/shared/routes';
import { translateGender } from '@/shared/translate';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { FieldPair, FormSection } from '@/ui/components/FormSection';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { AthleteIconField } from '../components/AthleteIconField';
import { AthleteLinksField } from '../components/AthleteLinksField';
import { BirthDateField } from '../components/BirthDateField';
import { TargetOrderField } from '../components/TargetOrderField';
import type { Gender } from '../model/athlete';
import { useAthleteForm } from './useAthleteForm';

type Props = NativeStackScreenProps<AthletesRoutes, 'AthleteForm'>;

/**
 * The chips appear in this order.
 */
const genders: Gender[] = ['male', 'female', 'other'];
/**
 * Months count from 0 in JavaScript, so this is January 1, 1920. It is the lower bound of the
 * birth date picker.
 */
const earliestBirth = new Date(1920, 0, 1);

export function AthleteFormScreen({ route }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The list opens this screen with empty params, and params may be absent altogether. Both leave
  // the id undefined, which means a new athlete: the title changes, and the first name takes the
  // focus at once.
  const athleteId = route.params?.athleteId;
  // The id goes in as it is, also when undefined, so the hook has to handle both cases.
  const form = useAthleteForm(athleteId);
  // Text inputs spread text or line, while the pickers call change with just the keys they touch.
  // An input's own props come after the spread and would win over one of the same name.
  const { fields, change, text, line } = form;
  // These fields are not plain text inputs, so they are read here and handed to their pickers one
  // by one.
  const { gender, birth_date, icon_id, links, target_order } = fields;
  // The birth date is kept as a day string such as '2001-03-31' and turned into a Date just for
  // the picker; an empty one becomes null. Its upper bound is made anew on each render, so it
  // stays at the present moment. The weight input is left out when the hook says so, which can
  // change while the form is open. Each stance's draft is merged into the existing target_order,
  // because passing one stance alone would drop the other.
  return (
    <FormScreen
      title={t(athleteId ? 'athletes.editAthlete' : 'athletes.addAthlete')}
      form={form}
      notFoundText={t('athletes.notFound')}
    >
      <FormSection title={t('athletes.basicInfo')}>
        <FieldPair>
          <FormField
            {...text('firstname')}
            label={t('athletes.firstname')}
            required
            autoFocus={!athleteId}
            maxLength={100}
          />
          <FormField
            {...text('lastname')}
            label={t('athletes.lastname')}
            required
            maxLength={100}
          />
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
          {form.hasWeight && (
            <FormField {...text('weight')} label={t('athletes.weight')} inputMode="decimal" />
          )}
          <FormField {...text('height')} label={t('athletes.height')} inputMode="decimal" />
        </FieldPair>
        <FieldPair>
          <FormField {...line('tshirt_size')} label={t('athletes.tshirtSize')} />
          <FormField {...line('trousers_size')} label={t('athletes.trousersSize')} />
        </FieldPair>
      </FormSection>

      <FormSection title={t('athletes.contactInfo')}>
        <FieldPair>
          <FormField
            {...line('email')}
            label={t('athletes.email')}
            inputMode="email"
            autoCapitalize="none"
            autoCorrect={false}
          />
          <FormField {...line('phone')} label={t('athletes.phone')} inputMode="tel" />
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
    </FormScreen>
  );
}

/**
 * The style depends on the theme's colors, so it is a hook and not a constant like a plain style
 * sheet.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);

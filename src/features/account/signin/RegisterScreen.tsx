import { useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { BirthDateField } from '@/features/athletes/components/BirthDateField';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { TickRow } from '@/ui/components/TickRow';
import { PolicyLinks } from '../consent/PolicyLinks';
import { FadeInRow } from './FadeInRow';
import { LanguageChips } from './LanguageChips';
import { ParentalConsent } from './ParentalConsent';
import { PendingApproval } from './PendingApproval';
import { SignInFrame } from './SignInFrame';
import { useRegistration } from './useRegistration';

const LONGEST_LIFE_YEARS = 130;

/** Makes an account and signs its user in. */
export function RegisterScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const registering = useRegistration();
  const { fields, change, wrong, isBusy, isUnderAge, message, register, waiting } = registering;
  const now = new Date();
  const earliest = new Date(now);
  earliest.setFullYear(now.getFullYear() - LONGEST_LIFE_YEARS);

  const text = (name: 'name' | 'email' | 'password' | 'confirmPassword') => ({
    label: t(`auth.${name}`),
    required: true,
    value: fields[name],
    onChangeText: (value: string) => change({ [name]: value }),
    isWrong: wrong.has(name),
    error: wrong.has(name) && !fields[name] ? t('auth.fieldRequired') : undefined,
    readOnly: isBusy,
  });
  if (waiting) {
    return <PendingApproval account={waiting} onUseOtherAccount={navigation.goBack} />;
  }
  const newPassword = { isPassword: true, autoComplete: 'new-password' } as const;
  return (
    <SignInFrame brand="name" title={t('auth.register')} error={message.text} attempt={message}>
      <FadeInRow place={0}>
        <FormField {...text('name')} autoComplete="name" autoCapitalize="words" />
      </FadeInRow>
      <FadeInRow place={1}>
        <FormField {...text('email')} isEmail />
      </FadeInRow>
      <FadeInRow place={2}>
        <BirthDateField
          required
          label={t('auth.birthDate')}
          hint={t('auth.birthDateExplanation')}
          placeholder={t('auth.selectBirthDate')}
          error={wrong.has('birthDate') ? t('auth.birthDateRequired') : null}
          minimumDate={earliest}
          maximumDate={now}
          disabled={isBusy}
          value={fields.birthDate}
          onChange={(birthDate) => change({ birthDate })}
        />
      </FadeInRow>
      {isUnderAge && (
        <FadeInRow place={3}>
          <ParentalConsent {...registering} />
        </FadeInRow>
      )}
      <FadeInRow place={4}>
        <FormField {...text('password')} {...newPassword} hint={t('auth.passwordRequirements')} />
      </FadeInRow>
      <FadeInRow place={5}>
        <FormField {...text('confirmPassword')} {...newPassword} />
      </FadeInRow>
      <FadeInRow place={6}>
        <LanguageChips
          value={fields.language}
          onChange={(language) => change({ language })}
          disabled={isBusy}
        />
      </FadeInRow>
      <FadeInRow place={7}>
        <TickRow
          label={t('consent.termsCheckbox')}
          isOn={fields.hasAcceptedTerms}
          isWrong={wrong.has('terms')}
          disabled={isBusy}
          onPress={() => change({ hasAcceptedTerms: !fields.hasAcceptedTerms })}
        />
        <PolicyLinks />
      </FadeInRow>
      <FadeInRow place={8}>
        <ActionButton label={t('auth.register')} isBusy={isBusy} onPress={register} />
      </FadeInRow>
      <FadeInRow place={9}>
        <ActionButton
          look="quiet"
          label={t('auth.alreadyHaveAccount')}
          disabled={isBusy}
          onPress={navigation.goBack}
        />
      </FadeInRow>
    </SignInFrame>
  );
}

import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, type TextInputInstance } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { focusMissingField } from '@/platform/focusMissingField';
import { tellFailure } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { CheckMark } from '@/ui/components/CheckMark';
import { FormField } from '@/ui/components/FormField';
import { Pressable } from '@/ui/components/Pressable';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import {
  type AthleteDraft,
  createFirstAthlete,
  draftFor,
  withFirstName,
} from './createFirstAthlete';
import { SetupPage } from './SetupPage';
import type { SetupStepProps } from './setupSteps';

interface Props extends SetupStepProps {
  draft: AthleteDraft;
  onChange: (draft: AthleteDraft) => void;
  onBack: () => void;
}

export function NewAthleteForm({ draft, onChange, onBack, ...step }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isBusy, setIsBusy, onComplete } = step;
  const lastName = useRef<TextInputInstance>(null);

  const save = async () => {
    if (isBusy) return;
    if (!draft.firstname.trim() || !draft.lastname.trim()) {
      focusMissingField();
      return tellFailure(t('setupWizard.createAthlete.nameRequired'));
    }
    setIsBusy(true);
    await orTell('[CreateAthleteStep] Failed to create athlete:', 'common.saveFailed', async () => {
      await createFirstAthlete(draft);
      onComplete();
    });
    setIsBusy(false);
  };
  const { isMe } = draft;
  const { user } = useStore.getState();
  return (
    <SetupPage title={t('setupWizard.createAthlete.createNew')} onBack={onBack}>
      <FormField
        required
        label={t('setupWizard.createAthlete.firstName')}
        placeholder={t('setupWizard.createAthlete.firstName')}
        value={draft.firstname}
        onChangeText={(firstname) => onChange(withFirstName(user, draft, firstname))}
        onSubmitEditing={() => lastName.current?.focus()}
        submitBehavior="submit"
        autoCapitalize="words"
        autoCorrect={false}
        autoFocus
        enterKeyHint="next"
      />
      <FormField
        ref={lastName}
        required
        label={t('setupWizard.createAthlete.lastName')}
        placeholder={t('setupWizard.createAthlete.lastName')}
        value={draft.lastname}
        onChangeText={(lastname) => onChange({ ...draft, lastname })}
        onSubmitEditing={save}
        autoCapitalize="words"
        autoCorrect={false}
        enterKeyHint="done"
      />
      <Pressable
        role="checkbox"
        aria-checked={isMe}
        onPress={() => onChange({ ...draftFor(user, !isMe, draft), isAnswered: true })}
        style={styles.check}
      >
        <CheckMark isOn={isMe} />
        <Text style={styles.label}>{t('setupWizard.createAthlete.thisIsMe')}</Text>
      </Pressable>
      <ActionButton label={t('common.save')} isBusy={isBusy} onPress={save} />
    </SetupPage>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    check: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 48 },
    label: { ...typography.body, color: colors.text },
  }),
);

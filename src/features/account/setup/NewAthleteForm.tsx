import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, type TextInputInstance } from 'react-native';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { CheckMark } from '../components/CheckMark';
import { type AthleteDraft, createFirstAthlete, draftFor } from './createFirstAthlete';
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
    const refuse = (key: TextKey) => showDialog({ title: t('common.error'), message: t(key) });
    if (isBusy) return;
    if (!draft.firstname.trim() || !draft.lastname.trim()) {
      refuse('setupWizard.createAthlete.nameRequired');
      return;
    }
    setIsBusy(true);
    try {
      await createFirstAthlete(draft);
      onComplete();
    } catch (error) {
      logger.error('[CreateAthleteStep] Failed to create athlete:', error);
      refuse('common.saveFailed');
    }
    setIsBusy(false);
  };
  const { isMe } = draft;
  return (
    <SetupPage title={t('setupWizard.createAthlete.createNew')} onBack={onBack}>
      <FormField
        label={t('setupWizard.createAthlete.firstName')}
        placeholder={t('setupWizard.createAthlete.firstName')}
        value={draft.firstname}
        onChangeText={(firstname) => onChange({ ...draft, firstname })}
        onSubmitEditing={() => lastName.current?.focus()}
        submitBehavior="submit"
        autoCapitalize="words"
        autoCorrect={false}
        autoFocus
        enterKeyHint="next"
      />
      <FormField
        ref={lastName}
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
        onPress={() => onChange(draftFor(useStore.getState().user, !isMe, draft))}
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

import IconLink from '@tabler/icons-react-native/IconLink';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { IntensitySlider } from '@/features/diary/inputs/IntensitySlider';
import { confirm } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { NumberField } from '@/ui/components/NumberField';
import { PickerField } from '@/ui/components/PickerField';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import { plannedEffortKey } from '../model/intensityLevel';
import { isTrainedStatus } from '../model/planCompletion';
import { sessionTitle } from '../model/sessionTypes';
import type { PlannedSession } from '../model/trainingPlan';
import { DiaryEntryPicker, entryFacts, entryTitle } from './DiaryEntryPicker';
import { ShootingResult } from './ShootingResult';
import { StatusTiles } from './StatusTiles';
import { type SessionLog, type SessionLogProps, useSessionLog } from './useSessionLog';

/** Says how a planned session went, or takes that back. Mounted while it is open. */
export function SessionCompletionModal(props: SessionLogProps) {
  const { session } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const log = useSessionLog(props);
  const { fields, change } = log;
  return (
    <FormModal
      visible
      hideSave
      title={sessionTitle(t, session)}
      icon={<SessionTypeIcon type={session.session_type} title={session.title} />}
      onClose={log.close}
      footer={<Footer log={log} />}
      testID="session-completion-modal"
    >
      <View style={styles.form}>
        <View style={styles.question}>
          <PlannedLine session={session} />
          <Text style={styles.title}>{t('trainingPlans.progress.howDidItGo')}</Text>
        </View>
        <StatusTiles status={fields.status} onChange={(status) => change({ status })} />
        {log.athleteId !== '' && <DiaryLink log={log} />}
        {isTrainedStatus(fields.status) && (
          <>
            <NumberField
              label={t('trainingPlans.sessionCompletion.actualDuration')}
              unit={t('trainingPlans.sessionDetail.minutes')}
              format={wholeNumber}
              max={24 * 60}
              placeholder={String(session.duration_minutes || 0)}
              value={fields.minutes}
              onChange={(minutes) => change({ minutes })}
            />
            <IntensitySlider
              label={t('trainingPlans.sessionCompletion.rpe')}
              value={fields.rpe}
              onChange={(rpe) => change({ rpe })}
            />
            {session.shooting_targets && <ShootingResult fields={fields} onChange={change} />}
          </>
        )}
        <FormField
          label={t('trainingPlans.sessionCompletion.notes')}
          placeholder={t('trainingPlans.sessionCompletion.notesPlaceholder')}
          multiline
          value={fields.notes}
          onChangeText={(notes) => change({ notes })}
        />
      </View>
    </FormModal>
  );
}

function PlannedLine({ session }: { session: PlannedSession }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { duration_minutes: minutes, intensity } = session;
  if (!minutes) return null;
  const parts = [
    `${minutes} ${t('trainingPlans.sessionDetail.minutes')}`,
    intensity && t(plannedEffortKey(intensity)),
  ];
  return <Text style={styles.planned}>{parts.filter(Boolean).join(' • ')}</Text>;
}

/** The entry that tells of the session: what stands there is what counts. */
function DiaryLink({ log }: { log: SessionLog }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isOpen, setIsOpen] = useState(false);
  const { fields, change, entriesOfDay, linked, createDiaryEntry } = log;
  const { diaryEntryId } = fields;
  const count = entriesOfDay.length;
  const invitation = t('trainingPlans.sessionCompletion.linkDiary');
  const unlinked = log.makesEntry
    ? t('trainingPlans.sessionCompletion.entryWillBeMade')
    : count > 0
      ? `${invitation} (${count})`
      : invitation;
  return (
    <>
      <PickerField
        label={diaryEntryId || log.makesEntry ? t('records.kinds.diary_entry') : undefined}
        text={linked ? entryTitle(t, linked) : unlinked}
        hint={linked && entryFacts(t, linked)}
        isEmpty={!diaryEntryId}
        icon={
          diaryEntryId ? (
            <CheckIcon size={20} color={colors.textAccent} />
          ) : (
            <IconLink size={20} color={colors.textSecondary} />
          )
        }
        onPress={() => setIsOpen(true)}
        style={styles.link}
      />
      <DiaryEntryPicker
        visible={isOpen}
        date={log.date}
        entries={entriesOfDay}
        selectedEntryId={diaryEntryId}
        makesEntry={log.makesEntry}
        onSelect={(id) => change({ diaryEntryId: id })}
        onCreateNew={
          createDiaryEntry &&
          (() => {
            setIsOpen(false);
            createDiaryEntry();
          })
        }
        onClose={() => setIsOpen(false)}
      />
    </>
  );
}

function Footer({ log }: { log: SessionLog }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const askToUndo = async () => {
    const isSure = await confirm({
      title: t('trainingPlans.sessionCompletion.clearTitle'),
      message: t('trainingPlans.sessionCompletion.clearMessage'),
      confirmText: t('trainingPlans.sessionCompletion.clearConfirm'),
      isDestructive: true,
    });
    if (isSure) log.undo();
  };
  return (
    <View style={styles.actions}>
      {log.isLogged && (
        <View style={styles.undo}>
          <ActionButton
            look="plain"
            label={t('trainingPlans.sessionCompletion.clear')}
            disabled={log.isBusy}
            onPress={askToUndo}
          />
        </View>
      )}
      <View style={styles.confirm}>
        <ActionButton label={t('common.confirm')} isBusy={log.isBusy} onPress={log.save} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    form: { gap: spacing.lg },
    question: { gap: spacing.xs },
    planned: { ...typography.caption, color: colors.textSecondary },
    title: { ...typography.h3, color: colors.text },
    link: { marginBottom: 0 },
    actions: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    // As wide as its word in each language.
    undo: { flexGrow: 1, flexShrink: 1 },
    confirm: { flexGrow: 2, flexShrink: 1 },
  }),
);

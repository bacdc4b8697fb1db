import IconBookmark from '@tabler/icons-react-native/IconBookmark';
import IconBookmarkFilled from '@tabler/icons-react-native/IconBookmarkFilled';
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { tellFailure, tellSuccess } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { FormField } from '@/ui/components/FormField';
import { NumberField } from '@/ui/components/NumberField';
import { PickerField } from '@/ui/components/PickerField';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import { libraryLimit } from '../model/librarySession';
import { planWeekdays } from '../model/planWeekdays';
import { getSessionCategoryColor, sessionTitle, sessionTypeLabel } from '../model/sessionTypes';
import { useAddedCard } from './addedCard';
import type { PlanCommands } from './planCommands';
import type { PlanSessionForm } from './planForms';
import { distanceFormat } from './planNumbers';

interface Props {
  weekId: string;
  session: PlanSessionForm;
  /** From 0. */
  place: number;
  commands: PlanCommands;
}

/** Rests while the user writes in another session. */
export const SessionCard = memo(function SessionCard(props: Props) {
  const { weekId, session, place, commands } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { session_type } = session;
  const head = useAddedCard(session.id, commands);
  // Beside each other as long as three digits can be read.
  const number = { flexGrow: 1, flexBasis: 80 * useWindowDimensions().fontScale };
  const change = (changes: Partial<PlanSessionForm>) =>
    commands.changeSession(weekId, session.id, changes);
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <View ref={head} role="heading" aria-level={4} tabIndex={-1} style={styles.head}>
          <Text style={styles.place}>#{place + 1}</Text>
        </View>
        <LibraryButton session={session} />
        <CardButton
          label={`${t('trainingPlans.removeSession')} #${place + 1}`}
          onPress={() => commands.removeSession(weekId, session)}
        >
          <TrashIcon size={20} color={colors.error} />
        </CardButton>
      </View>
      <ChoiceRow
        options={planWeekdays.map((day, index) => ({
          key: index + 1,
          label: t(`diary.weekdays.${day}`).slice(0, 2),
        }))}
        selectedKey={session.day_of_week}
        onSelect={(day_of_week) => change({ day_of_week })}
      />
      <PickerField
        label={t('trainingPlans.sessionType')}
        text={sessionTypeLabel(t, session_type)}
        isEmpty={false}
        icon={<SessionTypeIcon type={session_type} />}
        onPress={() => commands.show({ kind: 'type', weekId, session })}
        style={styles.type}
        boxStyle={{ borderColor: `${getSessionCategoryColor(session_type)}60` }}
      />
      <View style={styles.numbers}>
        <NumberField
          label={t('trainingPlans.duration')}
          format={wholeNumber}
          maxLength={4}
          placeholder="60"
          unit="min"
          value={session.duration_minutes}
          onChange={(duration_minutes) => change({ duration_minutes })}
          compact
          style={number}
        />
        <NumberField
          label={t('trainingPlans.distance')}
          format={distanceFormat}
          maxLength={6}
          placeholder="10"
          unit="km"
          value={session.distance_km}
          onChange={(distance_km) => change({ distance_km })}
          compact
          style={number}
        />
        <NumberField
          label={t('trainingPlans.rpe')}
          format={wholeNumber}
          max={10}
          maxLength={2}
          placeholder="5"
          unit="/10"
          value={session.intensity}
          onChange={(intensity) => change({ intensity })}
          compact
          style={number}
        />
      </View>
      <FormField
        aria-label={t('trainingPlans.sessionTitlePlaceholder')}
        placeholder={t('trainingPlans.sessionTitlePlaceholder')}
        maxLength={255}
        value={session.title}
        onChangeText={(title) => change({ title })}
      />
      <FormField
        multiline
        aria-label={t('trainingPlans.sessionDescription')}
        placeholder={t('trainingPlans.sessionDescriptionPlaceholder')}
        value={session.description}
        onChangeText={(description) => change({ description })}
        style={styles.description}
      />
    </View>
  );
});

/** Filled while the library has a session of this type and title. */
function LibraryButton({ session }: { session: PlanSessionForm }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { session_type, duration_minutes, intensity } = session;
  const title = sessionTitle(t, session);
  const isSaved = useStore((state) =>
    state.sessionLibrary.some(
      (other) => other.session_type === session_type && other.title === title,
    ),
  );
  const Icon = isSaved ? IconBookmarkFilled : IconBookmark;
  const save = () => {
    const { sessionLibrary, addLibrarySession } = useStore.getState();
    if (!isSaved && sessionLibrary.length >= libraryLimit.most) {
      return tellFailure(t('trainingPlans.library.full'));
    }
    addLibrarySession({
      id: generateId(),
      session_type,
      title,
      duration_minutes,
      intensity,
      created_at: new Date().toISOString(),
    });
    haptics.success();
    tellSuccess(t('trainingPlans.library.saved'));
  };
  return (
    <CardButton label={t('trainingPlans.library.save')} onPress={save}>
      <Icon size={20} color={colors.textAccent} />
    </CardButton>
  );
}

function CardButton(props: { label: string; onPress: () => void; children: ReactNode }) {
  const styles = useStyles();
  return (
    <Pressable role="button" aria-label={props.label} onPress={props.onPress} style={styles.button}>
      {props.children}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: spacing.sm,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.background,
    },
    header: { flexDirection: 'row', alignItems: 'center' },
    head: { flex: 1, paddingLeft: spacing.xs },
    place: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    button: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
    type: { marginBottom: 0 },
    numbers: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: spacing.sm },
    // Three lines, as long as the invitation to write.
    description: { minHeight: 88 },
  }),
);

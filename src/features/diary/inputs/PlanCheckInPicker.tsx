import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { sessionTitle } from '@/features/plans/model/sessionTypes';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { DEFAULT_PLAN_CHECKIN, PLAN_CHECKIN_OPTIONS } from '../model/planCheckInOptions';
import type { PlanCheckIn } from '../model/wizardResult';

interface Props {
  sessions: readonly Pick<PlannedSession, 'id' | 'title' | 'session_type'>[];
  /** What the user picked, by planned session. */
  statuses: { readonly [plannedSessionId: string]: PlanCheckIn['status'] | undefined };
  /** What sessions without a pick count as; without it all of them as done. */
  presets?: Props['statuses'];
  /** Undefined takes a pick back, which only matters without a preset. */
  onChange: (plannedSessionId: string, status: PlanCheckIn['status'] | undefined) => void;
}

/** How each planned session of the day went. */
export function PlanCheckInPicker(props: Props) {
  const { sessions, statuses, presets, onChange } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  return sessions.map((session) => {
    const { id } = session;
    const name = sessionTitle(t, session);
    const preset = presets ? presets[id] : DEFAULT_PLAN_CHECKIN;
    return (
      <View key={id} style={styles.session}>
        <Text numberOfLines={2} style={styles.title}>
          {name}
        </Text>
        <ChoiceRow
          about={name}
          options={PLAN_CHECKIN_OPTIONS.map(({ status, labelKey, color }) => ({
            key: status,
            label: t(labelKey),
            color,
          }))}
          selectedKey={statuses[id] ?? preset ?? null}
          onSelect={(status) => {
            haptics.light();
            onChange(id, !preset && status === statuses[id] ? undefined : status);
          }}
        />
      </View>
    );
  });
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    session: { gap: spacing.sm, marginBottom: spacing.md },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

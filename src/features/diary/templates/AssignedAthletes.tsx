/*
 * Shows who follows a template as one section: a title with their number, and under it a spinner,
 * a problem with a retry, a hint that there is nobody yet, or a card for each assignment. It holds
 * no data of its own: the list, the problem and the actions come in from `useAssignments` through
 * the caller.
 */
import IconUsersGroup from '@tabler/icons-react-native/IconUsersGroup';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { AssignmentCard } from './AssignmentCard';
import { SectionTitle } from './SectionTitle';
import type { useAssignments } from './useAssignments';

/**
 * Built on what the hook returns, so a caller can spread that result and add `canRemove`; a field
 * added to the hook is then accepted here too.
 */
interface Props extends ReturnType<typeof useAssignments> {
  canRemove: boolean;
}

export function AssignedAthletes({ assignments, problem, load, remove, canRemove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The order of the cases matters: the list is tested for being there before `problem` is, and
  // its length is read last. The number in the title is left out when there is a problem, and is 0
  // while the list is still missing.
  return (
    <View style={styles.section}>
      <SectionTitle
        Icon={IconUsersGroup}
        title={t('diary.templates.assignedAthletes')}
        about={problem ? undefined : `${assignments?.length ?? 0}`}
      />
      {!assignments ? (
        <ActivityIndicator color={colors.textAccent} />
      ) : problem ? (
        <Card>
          <Text {...spokenAlert} style={styles.text}>
            {t(`diary.templates.${problem}`)}
          </Text>
          <ActionButton look="choice" label={t('common.retry')} onPress={load} />
        </Card>
      ) : assignments.length === 0 ? (
        <Card>
          <Text style={styles.text}>{t('diary.templates.noAssignedAthletes')}</Text>
          <Text style={styles.hint}>{t('diary.templates.applyToAssign')}</Text>
        </Card>
      ) : (
        assignments.map((assignment) => (
          <AssignmentCard
            key={assignment.id}
            assignment={assignment}
            onRemove={canRemove ? () => void remove(assignment) : undefined}
          />
        ))
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    text: { ...typography.body, color: colors.text },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);

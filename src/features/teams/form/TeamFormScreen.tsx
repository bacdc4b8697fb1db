import { type RouteProp, useRoute } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { recordAccess } from '@/shared/recordAccess';
import type { AthletesRoutes } from '@/shared/routes';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { spacing } from '@/ui/theme/tokens';
import { detailsOf, fieldsOf } from '../model/teamFields';
import { TeamColorField } from './TeamColorField';

/** Adds a team, or changes what it is called; who is in it stands on the team's own page. */
export function TeamFormScreen() {
  const { t } = useTranslation();
  const { teamId } = useRoute<RouteProp<AthletesRoutes, 'TeamForm'>>().params ?? {};
  const { fields, change, text, ...form } = useTeamForm(teamId);
  return (
    <FormScreen title={t(teamId ? 'teams.editTeam' : 'teams.addTeam')} form={form}>
      <View style={styles.column}>
        <FormField
          {...text('name')}
          label={t('teams.teamName')}
          placeholder={t('teams.teamNamePlaceholder')}
          required
          autoFocus={!teamId}
          maxLength={255}
        />
        <FormField
          {...text('description')}
          label={t('teams.description')}
          placeholder={t('teams.descriptionPlaceholder')}
          multiline
        />
        <TeamColorField color={fields.color} onChange={(color) => change({ color })} />
      </View>
    </FormScreen>
  );
}

function useTeamForm(id: string | undefined) {
  const { t } = useTranslation();
  return useRecordForm({
    collection: 'teams',
    id,
    fieldsOf,
    valuesOf: detailsOf,
    problemIn: ({ name }) => !name.trim() && t('teams.nameRequired'),
    canEdit: (team) => !team || recordAccess(team, useStore.getState().user?.id).canEdit,
    save: (edit) =>
      storage.change((draft) => writeEdit(draft, 'teams', edit, { user_id: edit.userId })),
  });
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});

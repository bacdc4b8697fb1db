import IconHeartbeat from '@tabler/icons-react-native/IconHeartbeat';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { athleteName } from '@/features/athletes/model/athleteName';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { useZoneForm } from './useZoneForm';
import { ZoneEditor } from './ZoneEditor';
import { stopLimit } from './zoneLimits';

interface Props {
  athleteId: string;
  canEdit: boolean;
  onClose: () => void;
}

/** An athlete's heart-rate zones; rendered while it is open. */
export function HRZoneSettingsModal({ athleteId, canEdit, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const zones = useZoneForm({ athleteId, moveLimit: stopLimit, onClose });
  return (
    <FormModal
      visible
      narrow
      title={t('hrZones.title')}
      icon={<IconHeartbeat color={colors.textAccent} />}
      hideSave={!canEdit || !zones.isChanged}
      {...zones.modal}
    >
      {zones.athlete && <Text style={styles.name}>{athleteName(zones.athlete)}</Text>}
      <ZoneEditor zones={zones} canEdit={canEdit} canRecalculate />
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    name: {
      ...typography.body,
      marginBottom: spacing.md,
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);

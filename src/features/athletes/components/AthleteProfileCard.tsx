import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { RecoveryScoreBadge } from '@/features/health/components/RecoveryScoreBadge';
import { useReadiness } from '@/features/health/visible/useReadiness';
import { useVisibleHealth } from '@/features/health/visible/useVisibleHealth';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { useAthletePermissions } from '../athletePermissions';
import type { Athlete } from '../model/athlete';
import { athleteName } from '../model/athleteName';
import { formatHeight, formatWeight } from '../model/bodyMeasures';
import { AthleteAvatar } from './AthleteAvatar';
import { AthleteMonth } from './AthleteMonth';
import { IsMeChip } from './IsMeChip';

/** Who it is, this month's training, and the way to the range. */
export function AthleteProfileCard({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { isTablet } = useResponsive();
  const { canEdit, canView } = useAthletePermissions(athlete.id);
  const { score } = useReadiness(athlete.id);
  const { nights, metrics, hasFullAccess } = useVisibleHealth(athlete.id);
  // Of others a score comes only where there is something to tell.
  const isKnown = !hasFullAccess || nights.length > 0 || metrics.length > 0;
  const { weight, height } = athlete;
  const measures = [
    weight != null && formatWeight(weight),
    height != null && formatHeight(height),
  ].filter(Boolean);
  const sizes = [
    athlete.tshirt_size &&
      t('common.labelled', { label: t('athletes.tshirtSize'), value: athlete.tshirt_size }),
    athlete.trousers_size &&
      t('common.labelled', { label: t('athletes.trousersSize'), value: athlete.trousers_size }),
  ].filter(Boolean);
  return (
    <Card isWide>
      <View style={styles.person}>
        <AthleteAvatar
          athlete={athlete}
          size={isTablet ? 80 : 64}
          iconSize={isTablet ? 'lg' : 'md'}
        />
        <View style={styles.texts}>
          <View style={styles.nameLine}>
            <Text role="heading" style={styles.name}>
              {athleteName(athlete)}
            </Text>
            {athlete.archived_at && <QuietBadge text={t('athletes.archived')} />}
            {score && isKnown && (
              <RecoveryScoreBadge
                size="small"
                score={score}
                onPress={() => navigation.navigate('Daily', { athleteId: athlete.id })}
              />
            )}
            <IsMeChip athlete={athlete} />
          </View>
          {athlete.is_shared && athlete.owner_name && (
            <Text style={styles.detail}>{t('events.sharedBy', { name: athlete.owner_name })}</Text>
          )}
          {measures.length > 0 && <Text style={styles.detail}>{measures.join(' / ')}</Text>}
          {sizes.length > 0 && <Text style={styles.detail}>{sizes.join(' • ')}</Text>}
        </View>
      </View>
      <AthleteMonth athleteId={athlete.id} />
      {canView && (
        <View style={styles.actions}>
          {canEdit && (
            <View style={styles.shoot}>
              <ActionButton
                label={t('shooting.startShooting')}
                onPress={() => navigation.navigate('ShootingSession', { athleteId: athlete.id })}
              />
            </View>
          )}
          <View style={styles.diary}>
            <ActionButton
              look={canEdit ? 'choice' : 'primary'}
              label={t('diary.diary')}
              onPress={() => navigation.navigate('AthleteDiary', { athleteId: athlete.id })}
            />
          </View>
        </View>
      )}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    person: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    texts: { flex: 1, gap: 4 },
    nameLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    name: { ...typography.h3, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    actions: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    shoot: { flexGrow: 2 },
    diary: { flexGrow: 1 },
  }),
);

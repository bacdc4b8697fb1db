import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AthletesRoutes } from '@/app/shared/routes';
import { Card } from '@/ui/components/Card';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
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
  const { canEdit } = useAthletePermissions(athlete.id);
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
      {canEdit && (
        <Pressable
          role="button"
          onPress={() => navigation.navigate('ShootingSession', { athleteId: athlete.id })}
          style={styles.shoot}
        >
          <Text style={styles.shootText}>{t('shooting.startShooting')}</Text>
        </Pressable>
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
    shoot: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      borderRadius: borderRadius.md,
      backgroundColor: colors.primary,
    },
    shootText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
  }),
);

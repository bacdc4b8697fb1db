import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconClipboardList from '@tabler/icons-react-native/IconClipboardList';
import IconHeartbeat from '@tabler/icons-react-native/IconHeartbeat';
import IconShieldCheck from '@tabler/icons-react-native/IconShieldCheck';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useSessionCountByAthleteId } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { HandOverModals } from '@/features/equipment/assignment/HandOverModals';
import { equipmentWith } from '@/features/equipment/carriers';
import { eventsForAthlete } from '@/features/events/eventsForAthlete';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import { HealthSharingModal } from '@/features/health/sharing/HealthSharingModal';
import { useIsOnlooker } from '@/features/health/visible/useIsOnlooker';
import { HRZoneSettingsModal } from '@/features/health/zones/HRZoneSettingsModal';
import type { AthletesRoutes } from '@/shared/routes';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { RecordSection } from '@/ui/components/RecordSection';
import { RowButton } from '@/ui/components/RowButton';
import { CalendarIcon, EquipmentIcon, TeamIcon } from '@/ui/icons/areaIcons';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { useAthletePermissions } from '../athletePermissions';

/** A card for each area of the athlete's data, in two columns on tablets. */
export function AthleteSections({ athleteId }: { athleteId: string }) {
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const place = isTablet && styles.half;
  return (
    <View style={isTablet ? styles.columns : styles.column}>
      <View style={[styles.column, place]}>
        <Shootings athleteId={athleteId} />
        <HeldEquipment athleteId={athleteId} />
        <Plans athleteId={athleteId} />
      </View>
      <View style={[styles.column, place]}>
        <DailyHealth athleteId={athleteId} />
        <Teams athleteId={athleteId} />
        <Events athleteId={athleteId} />
        <Setup athleteId={athleteId} />
      </View>
    </View>
  );
}

function Shootings({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit } = useAthletePermissions(athleteId);
  return (
    <RecordSection
      Icon={ShootingIcon}
      title={t('shooting.shootings')}
      count={useSessionCountByAthleteId(athleteId)}
      onPress={() => navigation.navigate('AthleteSessions', { athleteId })}
      add={
        canEdit
          ? {
              label: t('common.labelled', {
                label: t('common.add'),
                value: t('shooting.newShooting'),
              }),
              onPress: () => navigation.navigate('ShootingSession', { athleteId }),
            }
          : undefined
      }
    >
      <RowButton
        text={t('stats.viewStats')}
        onPress={() => navigation.navigate('AthleteStats', { athleteId })}
      />
    </RecordSection>
  );
}

function HeldEquipment({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit, isConnectedAthlete } = useAthletePermissions(athleteId);
  const count = useStore((state) => equipmentWith(state, athleteId).length);
  const [isChoosing, setIsChoosing] = useState(false);
  return (
    <>
      <RecordSection
        Icon={EquipmentIcon}
        title={t('equipment.title')}
        count={count}
        onPress={() => navigation.navigate('AthleteEquipment', { athleteId })}
        add={
          canEdit
            ? { label: t('equipment.assignEquipment'), onPress: () => setIsChoosing(true) }
            : undefined
        }
      >
        {count === 0 && (
          <Text style={styles.hint}>
            {t(isConnectedAthlete ? 'myProfile.noEquipment' : 'tips.assignEquipment')}
          </Text>
        )}
      </RecordSection>
      {canEdit && (
        <HandOverModals
          athleteId={athleteId}
          isOpen={isChoosing}
          onClose={() => setIsChoosing(false)}
        />
      )}
    </>
  );
}

function Plans({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit } = useAthletePermissions(athleteId);
  const count = useStore((state) => rowsBy(state.trainingPlans, 'athlete_id', athleteId).length);
  return (
    <RecordSection
      Icon={IconClipboardList}
      title={t('trainingPlans.title')}
      count={count}
      onPress={() => navigation.navigate('TrainingPlans', { athleteId })}
      add={
        canEdit
          ? {
              label: t('trainingPlans.newPlan'),
              onPress: () => navigation.navigate('CreateTrainingPlan', { athleteId }),
            }
          : undefined
      }
    >
      <RowButton
        text={t('navigation.calendar')}
        onPress={() => navigation.navigate('AthletePlanCalendar', { athleteId })}
      />
    </RecordSection>
  );
}

function DailyHealth({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { isOwner, isConnectedAthlete } = useAthletePermissions(athleteId);
  const sharing = useStore(
    (state) => rowsBy(state.athletes, 'id', athleteId)[0]?.health_sharing_settings,
  );
  const { share_training_load: _, ...shownThere } = normalizeHealthSharingSettings(sharing);
  const isShared = !useIsOnlooker(athleteId) && Object.values(shownThere).some(Boolean);
  if (!isOwner && !isConnectedAthlete && !isShared) return null;
  return (
    <RecordSection
      Icon={IconHeartbeat}
      title={t('health.daily.title')}
      onPress={() => navigation.navigate('Daily', { athleteId })}
    >
      <Text style={styles.hint}>{t('health.daily.hubHint')}</Text>
    </RecordSection>
  );
}

function Teams({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const { isOwner } = useAthletePermissions(athleteId);
  const styles = useStyles();
  const colors = useColors();
  const teams = useStore(
    useShallow((state) => {
      const memberships = rowsBy(state.athleteTeams, 'athlete_id', athleteId);
      const ids = new Set(memberships.map(({ team_id }) => team_id));
      return state.teams.filter(({ id }) => ids.has(id));
    }),
  );
  // The owner's teams stay the owner's: others can't tell that there are none.
  if (teams.length === 0 && !isOwner) return null;
  return (
    <RecordSection Icon={TeamIcon} title={t('teams.title')} count={teams.length}>
      {teams.length === 0 ? (
        <Text style={styles.hint}>{t('teams.noTeams')}</Text>
      ) : (
        <View style={styles.chips}>
          {teams.map(({ id, name, color }) => {
            const ground = color || colors.primary;
            return (
              <Text
                key={id}
                style={[
                  styles.chip,
                  { backgroundColor: ground, color: getContrastTextColor(ground) },
                ]}
              >
                {name}
              </Text>
            );
          })}
        </View>
      )}
    </RecordSection>
  );
}

function Events({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { isConnectedAthlete } = useAthletePermissions(athleteId);
  const count = useStore(
    (state) => eventsForAthlete(state.events, state.eventAthletes, athleteId).length,
  );
  return (
    <RecordSection
      Icon={CalendarIcon}
      title={t('athletes.events')}
      count={count}
      onPress={() => navigation.navigate('AthleteEvents', { athleteId })}
    >
      {count === 0 && (
        <Text style={styles.hint}>
          {t(isConnectedAthlete ? 'myProfile.noEvents' : 'athletes.noEvents')}
        </Text>
      )}
    </RecordSection>
  );
}

function Setup({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { hasFullAccess, canEdit } = useAthletePermissions(athleteId);
  const [opened, setOpened] = useState<'zones' | 'sharing'>();
  const close = () => setOpened(undefined);
  return (
    <CollapsibleSection
      sectionId="athleteDetail.setup"
      title={t('athletes.setupTitle')}
      defaultCollapsed
    >
      <View style={styles.rows}>
        <RowButton
          icon={<IconHeartbeat size={22} color={colors.textAccent} />}
          text={t('hrZones.title')}
          detail={t('hrZones.subtitle')}
          onPress={() => setOpened('zones')}
        />
        {hasFullAccess && (
          <RowButton
            icon={<IconShieldCheck size={22} color={colors.textAccent} />}
            text={t('health.sharing.title')}
            detail={t('health.sharing.gridHint')}
            onPress={() => setOpened('sharing')}
          />
        )}
      </View>
      {opened === 'zones' && (
        <HRZoneSettingsModal athleteId={athleteId} canEdit={canEdit} onClose={close} />
      )}
      {hasFullAccess && (
        <HealthSharingModal visible={opened === 'sharing'} onClose={close} athleteId={athleteId} />
      )}
    </CollapsibleSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    rows: { gap: spacing.sm },
    columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
    half: { flex: 1 },
    hint: { ...typography.caption, color: colors.textSecondary },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    chip: {
      overflow: 'hidden',
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderRadius: borderRadius.full,
      ...typography.caption,
      fontWeight: typography.weights.semibold,
    },
  }),
);

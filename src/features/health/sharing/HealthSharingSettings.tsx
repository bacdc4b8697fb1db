import IconEye from '@tabler/icons-react-native/IconEye';
import IconEyeOff from '@tabler/icons-react-native/IconEyeOff';
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { SettingsCard } from '@/features/account/components/SettingsCard';
import { SettingsRow, SettingsSwitch } from '@/features/account/components/SettingsRow';
import { confirm, showDialog } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { Pressable } from '@/ui/components/Pressable';
import { useUnrepeated } from '@/ui/hooks/useUnrepeated';
import { InfoIcon } from '@/ui/icons/statusIcons';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import {
  countSharedHealthMetrics,
  HEALTH_SHARING_KEYS,
  type HealthSharingKey,
  normalizeHealthSharingSettings,
} from '../model/healthSharing';
import { shareHealth } from './shareHealth';
import { sharingLook } from './sharingLook';

/** What the coaches of an athlete may see of the health data. */
export function HealthSharingSettings({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const hasAgreed = useRef(false);
  if (!athlete) return null;

  const flags = normalizeHealthSharingSettings(athlete.health_sharing_settings);
  const count = countSharedHealthMetrics(flags);
  const change = async (keys: readonly HealthSharingKey[], isOn: boolean) => {
    if (isOn && count === 0 && !hasAgreed.current) {
      hasAgreed.current = await confirm({
        title: t('health.sharing.consentTitle'),
        message: t('health.sharing.consentMessage'),
        confirmText: t('health.sharing.consentAccept'),
      });
      if (!hasAgreed.current) return;
    }
    await orTell('[HealthSharing] Failed to update setting:', 'health.sharing.updateError', () =>
      shareHealth(athleteId, keys, isOn),
    );
  };

  const explain = () =>
    showDialog({ title: t('health.sharing.infoTitle'), message: t('health.sharing.infoMessage') });

  const isAny = count > 0;
  return (
    <View>
      <SettingsCard>
        <SettingsRow
          Icon={isAny ? IconEye : IconEyeOff}
          title={
            isAny
              ? t('health.sharing.sharingEnabled', { count })
              : t('health.sharing.sharingDisabled')
          }
          description={isAny ? t('health.sharing.coachCanSee') : undefined}
          end={
            <Pressable
              role="button"
              aria-label={t('health.sharing.infoTitle')}
              onPress={explain}
              style={styles.info}
            >
              <InfoIcon size={22} color={colors.textSecondary} />
            </Pressable>
          }
        />
      </SettingsCard>
      <View style={styles.all}>
        <AllKinds isAny={isAny} onChange={(isOn) => void change(HEALTH_SHARING_KEYS, isOn)} />
      </View>
      <SettingsCard>
        {HEALTH_SHARING_KEYS.map((key) => {
          const { Icon, text } = sharingLook[key];
          return (
            <SettingsSwitch
              key={key}
              Icon={Icon}
              title={t(`health.sharing.${text}`)}
              description={t(`health.sharing.${text}Desc`)}
              value={flags[key]}
              onValueChange={(isOn) => void change([key], isOn)}
            />
          );
        })}
      </SettingsCard>
      <Text style={styles.footer}>{t('health.sharing.footerNotice')}</Text>
    </View>
  );
}

interface AllKindsProps {
  isAny: boolean;
  onChange: (isOn: boolean) => void;
}

/** No switch: "Make all data private" would be on while everything is shared. */
function AllKinds({ isAny, onChange }: AllKindsProps) {
  const { t } = useTranslation();
  const press = useUnrepeated<null>(() => onChange(!isAny));
  return (
    <ActionButton
      look="choice"
      label={t(isAny ? 'health.sharing.disableAll' : 'health.sharing.enableAll')}
      onPress={() => press(null)}
    />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    all: { marginBottom: spacing.lg },
    info: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
    footer: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);

import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { type LedClockPlan, planLedClockDisplay } from '@/features/ledpanel/model/panelTimes';
import { usePanelFeed } from '@/features/ledpanel/usePanelFeed';
import type { TextKey } from '@/i18n/textKey';
import { showDialog } from '@/shared/dialogs';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { useOptionalToast } from '@/ui/components/ToastProvider';
import { PanelIcon } from '@/ui/icons/deviceIcons';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { useKeptAwake } from '../useKeptAwake';
import { useSecond } from './useSecond';

/** The countdown or the time on the panel, once the user wants it there. */
export function useClockMirror(startAt: number | null) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const device = useStore((state) => state.ledPanelDevice);
  const { showToast } = useOptionalToast();
  const [isOn, setIsOn] = useState(false);
  const isMirroring = isOn && device !== null;
  const plan = planLedClockDisplay(startAt, useSecond());
  const hasClock = device?.protocol !== 'iledcolor';
  const { answer } = usePanelFeed<LedClockPlan>({
    owner: plan.owner,
    picture: isMirroring ? plan : null,
    keyOf: (shown) => (shown.kind === 'countdown' ? String(shown.seconds) : 'clock'),
    draw: (service, shown, geometry) => {
      if (shown.kind === 'countdown') return service.displayCountdown(shown.seconds, geometry);
      return hasClock ? service.showClock() : service.clearDisplay();
    },
    clearsAtEnd: true,
  });
  useKeptAwake(isMirroring);

  const lose = useEffectEvent(() => {
    // It stands still, and somebody may start by it. Nothing covers the clock meanwhile.
    if (isOn && navigation.isFocused()) showToast('error', t('ledPanel.lostWithTarget'), 6000);
    setIsOn(false);
  });
  useEffect(() => {
    if (!device) lose();
  }, [device]);
  // Whoever has gone on to the recorder has taken the panel for it, and must not be stopped there.
  const tell = useEffectEvent((message: TextKey) => {
    if (navigation.isFocused()) showDialog({ title: t('ledPanel.title'), message: t(message) });
  });
  useEffect(() => {
    if (answer !== 'busy' && answer !== 'inUse') return;
    setIsOn(false);
    tell(answer === 'busy' ? 'liveEvent.text.status.busy' : 'ledPanel.panelInUse');
  }, [answer]);

  // Told from the beginning on: at the start nothing may cover the clock.
  const lack = isMirroring && !hasClock ? 'ledPanel.noClock' : null;
  return {
    isConnected: device !== null,
    isOn,
    toggle: () => setIsOn(!isOn),
    problem: isMirroring && answer === 'failed' ? 'ledPanel.noPicture' : lack,
  } as const;
}

type Mirror = ReturnType<typeof useClockMirror>;

/** There only while a panel is connected. */
export function ClockMirrorButton({ mirror }: { mirror: Mirror }) {
  const { t } = useTranslation();
  if (!mirror.isConnected) return null;
  return (
    <HeaderButton
      Icon={PanelIcon}
      label={t(mirror.isOn ? 'ledPanel.stopSendingToPanel' : 'ledPanel.sendToPanel')}
      isOn={mirror.isOn}
      onPress={mirror.toggle}
    />
  );
}

/** It keeps its place, so that the clock does not move. */
export function ClockMirrorProblem({ mirror }: { mirror: Mirror }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!mirror.isOn) return null;
  return (
    <Text {...spokenStatus} style={styles.problem}>
      {mirror.problem && t(mirror.problem)}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    problem: {
      ...typography.caption,
      minHeight: 40,
      textAlign: 'center',
      color: colors.textWarning,
    },
  }),
);

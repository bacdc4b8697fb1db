import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { type LedClockPlan, planLedClockDisplay } from '@/features/ledpanel/model/panelTimes';
import { usePanelFeed } from '@/features/ledpanel/usePanelFeed';
import type { TextKey } from '@/i18n/textKey';
import { showDialog } from '@/shared/dialogs';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { PanelIcon } from '@/ui/icons/deviceIcons';
import { useKeptAwake } from '../useKeptAwake';
import { useSecond } from './useSecond';

/** Shows the countdown or the time on the panel, once it is pressed. There only while a panel is connected. */
export function ClockMirror({ startAt }: { startAt: number | null }) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const device = useStore((state) => state.ledPanelDevice);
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

  useEffect(() => {
    if (!device) setIsOn(false);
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
  useEffect(() => {
    if (isMirroring && !hasClock && plan.kind === 'clock') tell('ledPanel.noClock');
  }, [isMirroring, hasClock, plan.kind]);

  if (!device) return null;
  return (
    <HeaderButton
      Icon={PanelIcon}
      label={t(isOn ? 'ledPanel.stopSendingToPanel' : 'ledPanel.sendToPanel')}
      isOn={isOn}
      onPress={() => setIsOn(!isOn)}
    />
  );
}

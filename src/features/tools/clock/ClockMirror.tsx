import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { useStore } from '@/data/store/useStore';
import { type LedClockPlan, planLedClockDisplay } from '@/features/ledpanel/model/panelTimes';
import { usePanelFeed } from '@/features/ledpanel/usePanelFeed';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { PanelIcon } from '@/ui/icons/deviceIcons';
import { useKeptAwake } from '../useKeptAwake';
import { useSecond } from './useSecond';

/** Shows the countdown or the time on the panel, once it is pressed. There only while a panel is connected. */
export function ClockMirror({ startAt }: { startAt: number | null }) {
  const { t } = useTranslation();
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
  useEffect(() => {
    if (answer !== 'busy' && answer !== 'inUse') return;
    setIsOn(false);
    const message = answer === 'busy' ? 'liveEvent.text.status.busy' : 'ledPanel.panelInUse';
    showDialog({ title: t('ledPanel.title'), message: t(message) });
  }, [answer, t]);
  useEffect(() => {
    if (!isMirroring || hasClock || plan.kind !== 'clock') return;
    showDialog({ title: t('ledPanel.title'), message: t('ledPanel.noClock') });
  }, [isMirroring, hasClock, plan.kind, t]);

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

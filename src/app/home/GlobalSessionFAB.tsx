import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { logger } from '@/shared/logger';
import { FloatingButton } from '@/ui/components/FloatingButton';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useOtherTabs } from './useOtherTabs';

interface Props {
  athleteId?: string;
  eventId?: string;
  style?: StyleProp<ViewStyle>;
}

/** Floats above its parent and starts a shooting session. */
export function GlobalSessionFAB({ athleteId, eventId, style }: Props) {
  const { t } = useTranslation();
  const { startShooting } = useOtherTabs();
  return (
    <FloatingButton
      Icon={ShootingIcon}
      label={t('shooting.startSession')}
      hint={t('shooting.startSessionHint')}
      onPress={() => {
        logger.debug('[GlobalSessionFAB] Starting new shooting session', { athleteId, eventId });
        startShooting(athleteId, eventId);
      }}
      style={style}
    />
  );
}

import { type RouteProp, useRoute } from '@react-navigation/native';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { SignInFrame } from '@/features/account/signin/SignInFrame';
import { apiClient } from '@/server/apiClient';
import { syncManager } from '@/server/syncManager';
import { whyFailed } from '@/server/whyFailed';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { RootRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { ShareRedemption } from '../model/shares';
import { type Place, useRootExit } from './useRootExit';

type Attempt = { given: ShareRedemption } | { error: string } | null;

/** Gives the signed-in user what the code of a link shares. */
export function ShareRedeemScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const exit = useRootExit();
  const { params } = useRoute<RouteProp<RootRoutes, 'ShareRedeem'>>();
  const attempt = useRedemption(params?.token);
  const isSignedIn = useStore((state) => state.user !== null);
  const [isOpening, setIsOpening] = useState(false);

  if (!attempt || isOpening) {
    return (
      <SignInFrame text={t(isOpening ? 'common.loading' : 'share.redeeming')}>
        <ActivityIndicator size="large" color={colors.textAccent} />
      </SignInFrame>
    );
  }
  if ('error' in attempt) {
    return (
      <SignInFrame title={t('common.error')} text={attempt.error}>
        <ActionButton
          label={t(isSignedIn ? 'common.goHome' : 'share.goToLogin')}
          onPress={() => exit()}
        />
      </SignInFrame>
    );
  }
  const { type, item_id, item_name: name, permission } = attempt.given;
  const kind = type === 'equipment' ? t('share.equipment') : t(`share.types.${type}`);
  const open = async () => {
    setIsOpening(true);
    // The item is on the server only.
    const { success } = await syncManager.forceSync();
    if (success) return exit(placeOf(type, item_id));
    setIsOpening(false);
    tellFailure(t('sync.syncFailed'));
  };
  return (
    <SignInFrame
      icon={<IconCircleCheck size={64} color={colors.success} />}
      title={t('common.success')}
      text={t('share.sharedWithYou', {
        type: kind,
        name,
        permission: t(`share.permissions.${permission}`),
      })}
    >
      <ActionButton label={t('share.viewItem', { type: kind })} onPress={() => void open()} />
      <ActionButton look="plain" label={t('common.goHome')} onPress={() => exit()} />
    </SignInFrame>
  );
}

/** One for each code: neither a new language nor a lost network may spend or hide it again. */
function useRedemption(token: string | undefined): Attempt {
  const { t } = useTranslation();
  const [attempt, setAttempt] = useState<Attempt>(null);
  const isSignedIn = useStore((state) => state.user !== null);
  const isOnline = useStore((state) => state.isOnline);
  const spent = useRef<string>(undefined);
  useEffect(() => {
    if (token && spent.current === token) return;
    if (!token) return setAttempt({ error: t('share.invalidToken') });
    if (!isSignedIn) return setAttempt({ error: t('share.loginRequired') });
    if (!isOnline) return setAttempt({ error: t('share.offlineError') });
    spent.current = token;
    setAttempt(null);
    logger.info('[ShareRedeemScreen] Redeeming token');
    // Another link may have been opened meanwhile.
    const tell = (outcome: Attempt) => spent.current === token && setAttempt(outcome);
    apiClient.redeemShareToken(token).then(
      ({ success, data, message }) =>
        tell(success && data ? { given: data } : { error: message || t('share.redeemFailed') }),
      (failure) => {
        logger.error('[ShareRedeemScreen] Failed to redeem token:', failure);
        tell({ error: whyFailed(failure, 'share.redeemFailed') });
      },
    );
  }, [token, isSignedIn, isOnline, t]);
  return attempt;
}

/** The item's own page, with its tab's list below it. */
export function placeOf(type: ShareRedemption['type'], id: string): Place {
  const initial = false;
  switch (type) {
    case 'athlete': {
      const params = { athleteId: id };
      return { tab: 'Athletes', params: { screen: 'AthleteDetail', params, initial } };
    }
    case 'event':
      return {
        tab: 'Calendar',
        params: { screen: 'EventDetail', params: { eventId: id }, initial },
      };
    case 'team':
      return { tab: 'Athletes', params: { screen: 'TeamDetail', params: { teamId: id }, initial } };
    case 'equipment': {
      const params = { equipmentId: id };
      return { tab: 'Athletes', params: { screen: 'EquipmentDetail', params, initial } };
    }
  }
}

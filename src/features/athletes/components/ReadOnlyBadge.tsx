import { useTranslation } from 'react-i18next';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { useAthletePermissions } from '../athletePermissions';
import { teamSharingInfo } from '../teamSharing';

/** Why there is nothing to edit on another coach's athlete. */
export function ReadOnlyBadge({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const { isOwner, effectivePermission } = useAthletePermissions(athleteId);
  const [team] = useStore(
    useShallow((state) => teamSharingInfo(state, athleteId)?.teamNames.slice(0, 1) ?? []),
  );
  if (isOwner || effectivePermission !== 'view') return null;
  return <QuietBadge text={team ? t('athletes.sharedViaTeam', { team }) : t('common.readOnly')} />;
}

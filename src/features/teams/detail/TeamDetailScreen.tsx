import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { ShareAndEditButtons } from '@/features/sharing/components/ShareAndEditButtons';
import { SharedUsersFold } from '@/features/sharing/components/SharedUsersFold';
import { ShareModal } from '@/features/sharing/components/ShareModal';
import { useItemSharing } from '@/features/sharing/useItemSharing';
import { recordAccess } from '@/shared/recordAccess';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { askToDeleteTeam, askToLeaveTeam } from '../commands';
import { TeamPage } from './TeamPage';

/** One team: what it has shot lately, and who is in it. */
export function TeamDetailScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { teamId } = useRoute<RouteProp<AthletesRoutes, 'TeamDetail'>>().params;
  const team = useStore((state) => rowsBy(state.teams, 'id', teamId)[0]);
  const userId = useStore((state) => state.user?.id);
  const [isGoing, setIsGoing] = useState(false);
  const { isOwner, canEdit } = recordAccess(team, userId);
  const item = { type: 'team', itemId: teamId, itemName: team?.name ?? '' } as const;
  const sharing = useItemSharing(item, { isOwner, canEdit });
  const end = async () => {
    const isGone = await (isOwner ? askToDeleteTeam : askToLeaveTeam)(teamId, () =>
      setIsGoing(true),
    );
    // The user may have left the page meanwhile.
    if (isGone && navigation.isFocused()) navigation.goBack();
    else setIsGoing(false);
  };
  return (
    <ScreenFrame
      title={team?.name}
      onBack={navigation.goBack}
      actions={
        team && (
          <>
            {team.is_shared && team.shared_permission === 'view' && (
              <QuietBadge text={t('common.readOnly')} />
            )}
            <ShareAndEditButtons
              access={{ isOwner, canEdit }}
              isGoing={isGoing}
              onShare={sharing.onSharePress}
              onEdit={() => navigation.navigate('TeamForm', { teamId })}
            />
          </>
        )
      }
    >
      {team ? (
        <TeamPage
          team={team}
          canEdit={canEdit && !isGoing}
          isGoing={isGoing}
          endLabel={isOwner ? t('common.delete') : t('share.removeFromAccount')}
          onEnd={isOwner || team.is_shared ? end : undefined}
        >
          <SharedUsersFold sectionId="teamDetail.access" {...sharing.fold} />
        </TeamPage>
      ) : (
        // On its way out the page says nothing of what the user has given up.
        !isGoing && <EmptyState title={t('common.dataNotFound')} />
      )}
      {sharing.isDialogOpen && <ShareModal {...sharing.dialog} />}
    </ScreenFrame>
  );
}

import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { spacing } from '@/ui/theme/tokens';
import { useSeenEvent } from '../detail/useEventDay';
import { inBoardOrder, type ZeroingGroup } from '../model/zeroingBoard';
import { useEventAccess } from '../useEventAccess';
import { AthleteAssignmentModal } from './AthleteAssignmentModal';
import { pressTile } from './pressTile';
import { ZeroingBoard } from './ZeroingBoard';
import { ZeroingGroupFormModal } from './ZeroingGroupFormModal';
import type { ZeroingTile } from './zeroingTiles';

type OpenModal =
  | { kind: 'board'; boardId?: string }
  | { kind: 'athletes'; board: ZeroingGroup; tile: ZeroingTile };

/** An event's zeroing range: who shoots when on which target, and the way from there to the recorder. */
export function ZeroingScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { eventId } = useRoute<RouteProp<ScreenRoutes, 'Zeroing'>>().params;
  const event = useSeenEvent(eventId);
  const boards = useSeenState((state) => rowsBy(state.zeroingGroups, 'event_id', eventId));
  const { canEdit } = useEventAccess(event);
  const { notice, ...refresh } = useRefresh();
  const [modal, setModal] = useState<OpenModal | null>(null);
  const add = () => setModal({ kind: 'board' });
  const close = () => setModal(null);
  return (
    <ScreenFrame
      title={t('zeroing.title')}
      subtitle={event?.name}
      onBack={navigation.goBack}
      actions={
        canEdit && <HeaderButton Icon={PlusIcon} label={t('zeroing.addGroup')} onPress={add} />
      }
    >
      <RefreshFailedNotice {...notice} />
      {event ? (
        <RefreshableScrollView {...refresh}>
          {boards.length === 0 && (
            <EmptyState
              title={t('zeroing.noGroups')}
              description={canEdit ? t('zeroing.noGroupsHint') : undefined}
              actionLabel={canEdit ? `+ ${t('zeroing.addGroup')}` : undefined}
              onAction={add}
            />
          )}
          <View style={styles.boards}>
            {inBoardOrder(boards).map((board) => {
              const assign = (tile: ZeroingTile) => setModal({ kind: 'athletes', board, tile });
              return (
                <ZeroingBoard
                  key={board.id}
                  board={board}
                  onEdit={
                    canEdit ? () => setModal({ kind: 'board', boardId: board.id }) : undefined
                  }
                  onPress={(tile) =>
                    pressTile(navigation, eventId, tile, canEdit ? assign : undefined)
                  }
                  onAssign={canEdit ? assign : undefined}
                />
              );
            })}
          </View>
        </RefreshableScrollView>
      ) : (
        <EmptyState title={t('events.eventNotFound')} />
      )}
      {modal?.kind === 'board' && (
        <ZeroingGroupFormModal eventId={eventId} boardId={modal.boardId} onClose={close} />
      )}
      {modal?.kind === 'athletes' && (
        <AthleteAssignmentModal board={modal.board} tile={modal.tile} onClose={close} />
      )}
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({ boards: { gap: spacing.md } });

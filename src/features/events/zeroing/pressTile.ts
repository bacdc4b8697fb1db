import type { NavigationProp } from '@react-navigation/native';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import type { ZeroingTile } from './zeroingTiles';

/**
 * Records for whoever stands there alone; else one chooses who stands there. Whoever may not `assign`
 * sees what has been recorded.
 */
export function pressTile(
  navigation: NavigationProp<ScreenRoutes>,
  eventId: string,
  tile: ZeroingTile,
  assign?: (tile: ZeroingTile) => void,
): void {
  const [first, second] = tile.athletes;
  if (!assign) showRecorded(navigation, eventId, tile);
  else if (!first || second) assign(tile);
  else {
    navigation.navigate('ShootingSession', {
      athleteId: first.id,
      eventId,
      sessionType: 'zeroing',
      zeroingRow: tile.row,
      zeroingColumn: tile.column,
    });
  }
}

function showRecorded(
  navigation: NavigationProp<ScreenRoutes>,
  eventId: string,
  { athletes, sessions, column }: ZeroingTile,
): void {
  const { t } = i18n;
  const open = ({ id: sessionId, athlete_id: athleteId }: ShootingSession) =>
    navigation.navigate('ShootingSession', { athleteId, sessionId, eventId });
  const recorded = athletes.flatMap((athlete) => {
    const session = sessions.find(({ athlete_id }) => athlete_id === athlete.id);
    return session ? [{ text: athleteName(athlete), onPress: () => open(session) }] : [];
  });
  const [first, second] = recorded;
  if (!first) {
    showDialog({ title: t('zeroing.noSession'), message: t('zeroing.noSessionHint') });
  } else if (!second) first.onPress();
  else {
    showDialog({
      title: t('zeroing.cellLabel', { column: column + 1 }),
      buttons: [...recorded, { text: t('common.cancel'), style: 'cancel' }],
    });
  }
}

import type {
  AthleteConnection,
  DiscoveredAthlete,
  PendingConnectionAction,
} from '@/features/sharing/model/athleteConnection';
import { patchRow } from '../rows';
import type { SliceCreator } from './slice';

export const signedOutConnections = {
  discoveredAthletes: [] as DiscoveredAthlete[],
  connectionLoading: false,
  pendingConnectionActions: [] as PendingConnectionAction[],
};

export interface ConnectionSlice {
  /** Profiles that the user may ask to be connected with. */
  discoveredAthletes: DiscoveredAthlete[];
  connectionLoading: boolean;
  /** Made while offline, oldest first. */
  pendingConnectionActions: PendingConnectionAction[];
  /** An invitation that waits for somebody to sign in. */
  pendingConnectionToken: string | null;
  setAthleteConnections: (connections: (AthleteConnection | null | undefined)[]) => void;
  addAthleteConnection: (connection: AthleteConnection) => void;
  updateAthleteConnection: (id: string, patch: Partial<AthleteConnection>) => void;
  removeAthleteConnection: (id: string) => void;
  setDiscoveredAthletes: (athletes: DiscoveredAthlete[]) => void;
  setConnectionLoading: (isLoading: boolean) => void;
  setPendingConnectionToken: (token: string | null) => void;
  getConnectionForAthlete: (athleteId: string) => AthleteConnection | undefined;
  getPendingConnections: () => AthleteConnection[];
  getAcceptedConnections: () => AthleteConnection[];
  getMyConnections: () => AthleteConnection[];
  hasPendingConnectionActions: () => boolean;
}

const isRow = (row: AthleteConnection | null | undefined): row is AthleteConnection => row != null;

export const createConnectionSlice: SliceCreator<ConnectionSlice> = (set, get) => {
  const edit = (change: (connections: AthleteConnection[]) => AthleteConnection[]) =>
    set((state) => ({ athleteConnections: change(state.athleteConnections) }));
  const withStatus = (status: AthleteConnection['status']) =>
    get().athleteConnections.filter((connection) => connection.status === status);
  return {
    ...signedOutConnections,
    pendingConnectionToken: null,
    setAthleteConnections: (connections) => edit(() => connections.filter(isRow)),
    addAthleteConnection: (connection) =>
      edit((rows) => [...rows.filter((row) => row.id !== connection.id), connection]),
    updateAthleteConnection: (id, patch) => edit((rows) => patchRow(rows, id, patch)),
    removeAthleteConnection: (id) => edit((rows) => rows.filter((row) => row.id !== id)),
    setDiscoveredAthletes: (discoveredAthletes) => set({ discoveredAthletes }),
    setConnectionLoading: (connectionLoading) => set({ connectionLoading }),
    setPendingConnectionToken: (pendingConnectionToken) => set({ pendingConnectionToken }),
    getConnectionForAthlete: (athleteId) =>
      get().athleteConnections.find(
        ({ athlete_id, status }) =>
          athlete_id === athleteId && (status === 'pending' || status === 'accepted'),
      ),
    getPendingConnections: () => withStatus('pending'),
    getAcceptedConnections: () => withStatus('accepted'),
    getMyConnections: () => {
      const { user } = get();
      return user ? withStatus('accepted').filter(({ user_id }) => user_id === user.id) : [];
    },
    hasPendingConnectionActions: () => get().pendingConnectionActions.length > 0,
  };
};

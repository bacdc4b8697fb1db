import { useStore } from '@/data/store/useStore';
import { apiClient } from '../apiClient';

/**
 * For work that waits for something: the function tells afterwards whether the sign-in that it began
 * under still stands. If not, what arrived must not reach whoever is signed in now.
 */
export function sameSession(): () => boolean {
  const token = apiClient.getToken();
  const userId = useStore.getState().user?.id;
  return () => apiClient.getToken() === token && useStore.getState().user?.id === userId;
}

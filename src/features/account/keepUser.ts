import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { User } from './model/user';

/** Takes over the signed-in user as a server's answer told them; too late, it changes nothing. */
export async function keepUser(user: User): Promise<void> {
  if (useStore.getState().user?.id !== user.id) return;
  useStore.getState().setUser(user);
  await storage.setUser(user);
}

import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';

/** While there is a network, it is an open question or a silent server that holds an entry back. */
export const savedOnDevice = (): string =>
  i18n.t(useStore.getState().isOnline ? 'diary.savedUnsent' : 'diary.savedOffline');

import type { NewLibraryItem } from '@/data/store/sessionLibrarySlice';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import type { ApiRequests } from '../apiRequests';
import { path } from './path';

export const sessionLibraryCalls = (api: ApiRequests) => ({
  getSessionLibrary: () => api.get<{ data: LibrarySession[] | null }>('/session-library'),
  createSessionLibraryItem: (item: NewLibraryItem) =>
    api.post<{ data: LibrarySession }>('/session-library', item),
  deleteSessionLibraryItem: (id: string) => api.delete(path`/session-library/${id}`),
});

import type { NewLibraryItem } from '@/data/store/sessionLibrarySlice';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import type { ApiRequests } from '../apiRequests';
import { keeping } from './keeping';
import { path } from './path';

export const sessionLibraryCalls = (api: ApiRequests) => ({
  getSessionLibrary: () => api.get<{ data: LibrarySession[] | null }>('/session-library'),
  createSessionLibraryItem: (item: NewLibraryItem) =>
    keeping(api.post<{ data: LibrarySession }>('/session-library', item), ({ data }) => ({
      subject: `library ${data.id}`,
      method: 'POST',
      path: '/session-library',
      body: { ...item, id: data.id },
    })),
  deleteSessionLibraryItem: (id: string) =>
    keeping(api.delete(path`/session-library/${id}`), {
      subject: `library ${id}`,
      method: 'DELETE',
      path: path`/session-library/${id}`,
    }),
});

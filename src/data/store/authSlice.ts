import type { User } from '@/features/account/model/user';
import type { SliceCreator } from './slice';

export const signedOutAuth = { user: null as User | null, isAuthenticated: false };

export interface AuthSlice {
  user: User | null;
  isAuthenticated: boolean;
  needsSetupWizard: boolean;
  setUser: (user: User | null) => void;
  setIsAuthenticated: (isAuthenticated: boolean) => void;
  setNeedsSetupWizard: (needsSetupWizard: boolean) => void;
  clearAuthState: () => void;
  setAuthenticatedUser: (user: User) => void;
}

export const createAuthSlice: SliceCreator<AuthSlice> = (set) => ({
  ...signedOutAuth,
  needsSetupWizard: false,
  setUser: (user) => set({ user }),
  setIsAuthenticated: (isAuthenticated) => set({ isAuthenticated }),
  setNeedsSetupWizard: (needsSetupWizard) => set({ needsSetupWizard }),
  clearAuthState: () => set({ ...signedOutAuth, needsSetupWizard: false }),
  setAuthenticatedUser: (user) =>
    set({ user, isAuthenticated: true, needsSetupWizard: user.needs_setup ?? false }),
});

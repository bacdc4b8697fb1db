import type { UseAimKeys } from './aimKeys.types';

export const useAimKeys: UseAimKeys = () => ({});

/** The phone's own store of health data. */
export const healthService = {
  /** Nothing reads such a store yet. */
  isAvailable: async (): Promise<boolean> => false,
};

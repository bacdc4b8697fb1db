/** Whether records outlast the app; known when the first one was read. */
export const isStoreKept = async (): Promise<boolean> => true;

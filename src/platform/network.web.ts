import type { Network } from './network.types';

export const network: Network = {
  isConnected: async () => navigator.onLine,
  onChange: (report) => {
    const handleChange = () => report(navigator.onLine);
    window.addEventListener('online', handleChange);
    window.addEventListener('offline', handleChange);
    return () => {
      window.removeEventListener('online', handleChange);
      window.removeEventListener('offline', handleChange);
    };
  },
};

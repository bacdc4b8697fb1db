import { addEventListener, fetch } from '@react-native-community/netinfo';
import type { Network } from './network.types';

export const network: Network = {
  isConnected: async () => (await fetch()).isConnected ?? false,
  onChange: (report) => addEventListener(({ isConnected }) => report(isConnected ?? false)),
};

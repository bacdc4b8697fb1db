import { requireOptionalNativeModule } from 'expo';
import type { ExternalDisplay } from './externalDisplay.types';

/** `modules/external-display` */
const native = requireOptionalNativeModule<ExternalDisplay>('ExternalDisplay');

export const externalDisplay: ExternalDisplay = {
  isConnected: async () => native?.isConnected() ?? false,
  show: async (root) => native?.show(root),
  hide: async () => native?.hide(),
};

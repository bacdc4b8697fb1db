import type { ReactNode } from 'react';

export interface AppModalProps {
  visible: boolean;
  /** The user goes back or taps outside. Without it the modal can't be left that way. */
  onClose?: () => void;
  /** For one that opens unasked, perhaps under a finger, or that holds much input. */
  ignoresTapsOutside?: boolean;
  /** Over the whole window, as a card in its middle or as a sheet at its bottom. */
  placement?: 'full' | 'center' | 'bottom';
  /** Spoken when the modal opens in a browser. */
  label?: string;
  /** The id of the text that is read out after the label. */
  messageId?: string;
  testID?: string;
  children: ReactNode;
}

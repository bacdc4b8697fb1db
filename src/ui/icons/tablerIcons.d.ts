// The package names a wrong place for the types of its single icons.
declare module '@tabler/icons-react-native/Icon*' {
  import type { ComponentType } from 'react';

  const icon: ComponentType<{ size?: number; color?: string; strokeWidth?: number }>;
  export default icon;
}

// The package names a wrong place for the types of its single icons.
declare module '@tabler/icons-react-native/Icon*' {
  import type { ReactNode } from 'react';

  const icon: (props: { size?: number; color?: string; strokeWidth?: number }) => ReactNode;
  export default icon;
}

// The package's own types stand elsewhere.
declare module 'react-native-health-connect/lib/module/constants' {
  export * from 'react-native-health-connect/lib/typescript/constants';
}

import { useNavigation, useRoute } from '@react-navigation/native';
import { useMountedRef } from './useMountedRef';

/** Tells after a wait whether the user has left the screen, which then must not go back by itself. */
export function useStillOpen(): () => boolean {
  const navigation = useNavigation();
  const { key } = useRoute();
  const isMounted = useMountedRef();
  return () =>
    isMounted.current && Boolean(navigation.getState()?.routes.some((route) => route.key === key));
}

import { useEffect, useRef } from 'react';

/** True while the component is mounted: for work that ends later and would act on a closed screen. */
export function useMountedRef() {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return isMounted;
}

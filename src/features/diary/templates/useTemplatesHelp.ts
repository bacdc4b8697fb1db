import { useEffect, useState } from 'react';
import { keyValueStore } from '@/platform/keyValueStore';

// None of the storage service's keys: the help has been read, whoever signs out.
const KEY = 'diary_templates_help_dismissed';

/** Whether the help shows: until somebody on this device has dismissed it. */
export function useTemplatesHelp() {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    keyValueStore.getItem(KEY).then(
      (value) => setIsShown(value !== 'true'),
      () => setIsShown(true),
    );
  }, []);
  const dismiss = () => {
    setIsShown(false);
    // It comes back at the next visit then.
    keyValueStore.setItem(KEY, 'true').catch(() => {});
  };
  return { isShown, dismiss };
}

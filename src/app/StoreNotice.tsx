import { useEffect } from 'react';
import { i18n } from '@/i18n';
import { isStoreKept } from '@/platform/isStoreKept';
import { showDialog } from '@/shared/dialogs';

/** Says at the start when the browser will keep nothing of what is recorded here. */
export function StoreNotice() {
  useEffect(() => {
    void isStoreKept().then((isKept) => {
      if (isKept) return;
      const message = i18n.t('browser.nothingKeptMessage');
      showDialog({ title: i18n.t('browser.nothingKeptTitle'), message });
    });
  }, []);
  return null;
}

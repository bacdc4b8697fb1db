import { useEffect, useState } from 'react';
import { wasInstalledFromPlay } from '@/server/versionCheck';
import { ForceUpdateModal } from './ForceUpdateModal';
import { PlayMigrationModal } from './PlayMigrationModal';
import { useRequiredUpdate } from './servedVersion';

/** Covers the app while the server no longer serves this version. */
export function RequiredUpdate() {
  const { update } = useRequiredUpdate();
  const [isFromElsewhere, setIsFromElsewhere] = useState(false);
  useEffect(() => {
    void wasInstalledFromPlay().then((isFromStore) => setIsFromElsewhere(!isFromStore));
  }, []);

  if (!update) return null;
  if (!update.requirePlayInstall || !isFromElsewhere) return <ForceUpdateModal {...update} />;
  return update.updateUrl ? <PlayMigrationModal playStoreUrl={update.updateUrl} /> : null;
}

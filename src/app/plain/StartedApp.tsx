import { useState } from 'react';
import { useIsAuthenticated } from '@/data/store/selectors';
import { authService } from '@/server/auth/authService';
import { Gallery } from '../gallery/Gallery';
import { startApp } from '../startApp';
import { TabGate } from '../TabGate';
import { RosterPage } from './RosterPage';
import { SignInPage } from './SignInPage';
import { StartScreen } from './StartScreen';

export function StartedApp() {
  return (
    <TabGate start={startApp} startScreen={<StartScreen />}>
      <Pages />
    </TabGate>
  );
}

function Pages() {
  const [isGalleryOpen, setIsGalleryOpen] = useState(false);
  const isSignedIn = useIsAuthenticated();

  const openGallery = () => setIsGalleryOpen(true);
  const closeGallery = async () => {
    setIsGalleryOpen(false);
    // Its samples put records of their own into the store.
    await authService.loadOfflineData();
  };

  if (isGalleryOpen) return <Gallery onClose={closeGallery} />;
  if (isSignedIn) return <RosterPage onOpenGallery={openGallery} />;
  return <SignInPage onOpenGallery={openGallery} />;
}

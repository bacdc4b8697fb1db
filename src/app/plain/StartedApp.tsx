import { useEffect, useState } from 'react';
import { useIsAuthenticated } from '@/data/store/selectors';
import { authService } from '@/server/auth/authService';
import { Gallery } from '../gallery/Gallery';
import { startApp } from '../startApp';
import { RosterPage } from './RosterPage';
import { SignInPage } from './SignInPage';
import { StartScreen } from './StartScreen';

/** Starts the app when it is mounted and stops it when it goes. */
export function StartedApp() {
  const [isStarted, setIsStarted] = useState(false);
  const [isGalleryOpen, setIsGalleryOpen] = useState(false);
  const isSignedIn = useIsAuthenticated();

  useEffect(() => {
    const start = startApp();
    start.then(() => setIsStarted(true));
    return () => void start.then((stop) => stop());
  }, []);

  const openGallery = () => setIsGalleryOpen(true);
  const closeGallery = async () => {
    setIsGalleryOpen(false);
    // Its samples put records of their own into the store.
    await authService.loadOfflineData();
  };

  if (!isStarted) return <StartScreen />;
  if (isGalleryOpen) return <Gallery onClose={closeGallery} />;
  if (isSignedIn) return <RosterPage onOpenGallery={openGallery} />;
  return <SignInPage onOpenGallery={openGallery} />;
}

import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect, useState } from 'react';
import { useIsAuthenticated } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { SetupWizardScreen } from '@/features/account/setup/SetupWizardScreen';
import { EmailVerificationScreen } from '@/features/account/signin/EmailVerificationScreen';
import { ForgotPasswordScreen } from '@/features/account/signin/ForgotPasswordScreen';
import { LoginScreen } from '@/features/account/signin/LoginScreen';
import { OnboardingScreen } from '@/features/account/signin/OnboardingScreen';
import { checkOnboardingComplete } from '@/features/account/signin/onboardingFlag';
import { RegisterScreen } from '@/features/account/signin/RegisterScreen';
import { ResetPasswordScreen } from '@/features/account/signin/ResetPasswordScreen';
import { TwoFactorChallengeScreen } from '@/features/account/signin/TwoFactorChallengeScreen';
import { ConnectionAcceptScreen } from '@/features/sharing/links/ConnectionAcceptScreen';
import { ShareRedeemScreen } from '@/features/sharing/links/ShareRedeemScreen';
import type { RootRoutes } from '@/shared/routes';
import { StartScreen } from '../StartScreen';
import { MainNavigator } from './MainNavigator';
import { recordOf, ScreenScene } from './ScreenScene';
import { useSetupStage } from './useSetupStage';

const Stack = createNativeStackNavigator<RootRoutes>();

/** Nothing navigates after a sign-in or sign-out: the screens change with the store. */
export function RootNavigator() {
  const isSignedIn = useIsAuthenticated();
  const isUnverified = useStore(
    (state) => state.isAuthenticated && state.user?.email_verified === false,
  );
  const { isUndecided, isInSetup, endSetup } = useSetupStage();
  const [isIntroduced, setIsIntroduced] = useState<boolean | null>(null);
  useEffect(() => {
    void checkOnboardingComplete().then(setIsIntroduced);
  }, []);
  if (isIntroduced === null) return <StartScreen />;
  return (
    <Stack.Navigator
      screenOptions={{ headerShown: false }}
      // The tabs have screens of their own.
      screenLayout={({ route, children }) =>
        route.name === 'Main' ? (
          children
        ) : (
          <ScreenScene key={recordOf(route)}>{children}</ScreenScene>
        )
      }
    >
      {isUnverified ? (
        <Stack.Screen name="EmailVerification" component={EmailVerificationScreen} />
      ) : isUndecided || isInSetup ? (
        <Stack.Screen name="SetupWizard">
          {() => (isUndecided ? <StartScreen /> : <SetupWizardScreen onDismiss={endSetup} />)}
        </Stack.Screen>
      ) : isSignedIn ? (
        <Stack.Screen name="Main" component={MainNavigator} />
      ) : isIntroduced ? (
        <>
          <Stack.Screen name="Login" component={LoginScreen} />
          <Stack.Screen name="Register" component={RegisterScreen} />
          <Stack.Screen name="ForgotPassword" component={ForgotPasswordScreen} />
          <Stack.Screen name="TwoFactorChallenge" component={TwoFactorChallengeScreen} />
        </>
      ) : (
        <Stack.Screen name="Onboarding">
          {() => <OnboardingScreen onComplete={() => setIsIntroduced(true)} />}
        </Stack.Screen>
      )}
      <Stack.Screen name="ResetPassword" component={ResetPasswordScreen} />
      <Stack.Screen name="ShareRedeem" component={ShareRedeemScreen} />
      <Stack.Screen name="ConnectionAccept" component={ConnectionAcceptScreen} />
    </Stack.Navigator>
  );
}

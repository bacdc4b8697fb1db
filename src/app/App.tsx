import '@/shared/zodSettings';
import '@/i18n';
import '@/platform/keyboard';
import { StyleSheet } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { holdsBackPress } from '@/platform/coverLastPress';
import { DatePickerHost } from '@/ui/components/DatePickerHost';
import { DialogHost } from '@/ui/components/DialogHost';
import { ErrorBoundary } from '@/ui/components/ErrorBoundary';
import { GestureRoot } from '@/ui/components/GestureRoot';
import { KeyboardRoot } from '@/ui/components/KeyboardRoom';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { ThemeProvider } from '@/ui/theme/ThemeProvider';
import { StartedApp } from './StartedApp';
import { RequiredUpdate } from './update/RequiredUpdate';

export function App() {
  return (
    <ErrorBoundary>
      <GestureRoot style={styles.root} onStartShouldSetResponderCapture={holdsBackPress}>
        <KeyboardRoot>
          <SafeAreaProvider>
            <ThemeProvider>
              <ToastProvider>
                <StartedApp />
                <RequiredUpdate />
                <DatePickerHost />
                <DialogHost />
              </ToastProvider>
            </ThemeProvider>
          </SafeAreaProvider>
        </KeyboardRoot>
      </GestureRoot>
    </ErrorBoundary>
  );
}

const styles = StyleSheet.create({ root: { flex: 1 } });

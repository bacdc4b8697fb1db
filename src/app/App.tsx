import './shared/zodSettings';
import '@/i18n';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { DatePickerHost } from '@/ui/components/DatePickerHost';
import { DialogHost } from '@/ui/components/DialogHost';
import { ErrorBoundary } from '@/ui/components/ErrorBoundary';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { ThemeProvider } from '@/ui/theme/ThemeProvider';
import { StartedApp } from './StartedApp';
import { RequiredUpdate } from './update/RequiredUpdate';

export function App() {
  return (
    <ErrorBoundary>
      <GestureHandlerRootView style={styles.root}>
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
      </GestureHandlerRootView>
    </ErrorBoundary>
  );
}

const styles = StyleSheet.create({ root: { flex: 1 } });

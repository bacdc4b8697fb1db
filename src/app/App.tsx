import './shared/zodSettings';
import '@/i18n';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { DatePickerHost } from '@/ui/components/DatePickerHost';
import { DialogHost } from '@/ui/components/DialogHost';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { ThemeProvider } from '@/ui/theme/ThemeProvider';
import { StartedApp } from './plain/StartedApp';

export function App() {
  return (
    <GestureHandlerRootView style={styles.root}>
      <SafeAreaProvider>
        <ThemeProvider>
          <ToastProvider>
            <StartedApp />
            <DatePickerHost />
            <DialogHost />
          </ToastProvider>
        </ThemeProvider>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({ root: { flex: 1 } });

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { ActionButton } from '@/ui/components/ActionButton';
import type { Athlete } from '../model/athlete';
import { askToPromoteGuest } from '../promoteGuest';

/** Takes an event's guest into the roster; for the owner alone. */
export function PromoteButton({ guest }: { guest: Athlete }) {
  const { t } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  const [isBusy, setIsBusy] = useState(false);
  const promote = async () => {
    setIsBusy(true);
    await askToPromoteGuest(guest);
    setIsBusy(false);
  };
  return (
    <View style={!isOnline && styles.dimmed}>
      <ActionButton
        look="plain"
        isBusy={isBusy}
        label={t('athletes.promoteToRoster')}
        onPress={() => void promote()}
      />
    </View>
  );
}

const styles = StyleSheet.create({ dimmed: { opacity: 0.5 } });

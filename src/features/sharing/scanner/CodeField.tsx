import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { spacing } from '@/ui/theme/tokens';

/** For a code that came as a message, and for devices without a camera. */
export function CodeField({ onCode }: { onCode: (text: string) => void }) {
  const { t } = useTranslation();
  const [text, setText] = useState('');
  const code = text.trim();
  const submit = () => code && onCode(code);
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <FormField
          aria-label={t('share.codeOrLink')}
          placeholder={t('share.codeOrLink')}
          autoCapitalize="none"
          autoCorrect={false}
          spellCheck={false}
          value={text}
          onChangeText={setText}
          onSubmitEditing={submit}
        />
      </View>
      <ActionButton label={t('common.continue')} disabled={!code} onPress={submit} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  field: { flex: 1 },
});

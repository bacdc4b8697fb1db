import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ledPanelState } from '../ledPanelState';
import { DEFAULT_GEOMETRY } from '../model/panelGeometry';
import { composePanelMessage, PANEL_TEXT_MAX_LENGTH, sanitisePanelText } from '../model/panelText';
import type { ledPanelService } from '../service/ledPanelService';
import { type PanelAnswer, whoHasPanel } from '../usePanelFeed';
import { PanelPreview } from './PanelPreview';
import { PanelAnswerLine } from './PanelStatus';

/** A word from the coach. It stays on the panel until something else takes its place. */
export function TextMode({
  message,
  onChange,
}: {
  message: string;
  onChange: (text: string) => void;
}) {
  const { t } = useTranslation();
  const styles = useStyles();
  const device = useStore((state) => state.ledPanelDevice);
  const geometry = device?.geometry ?? DEFAULT_GEOMETRY;
  const [answer, setAnswer] = useState<PanelAnswer | 'cleared' | null>(null);
  const { lines, overflow, rows } = composePanelMessage(message, geometry);
  const isCut = [...message].some((each) => each.trim() !== '' && sanitisePanelText(each) === '');
  useEffect(() => () => ledPanelState.releaseOwnership('text'), []);

  const { isBusy, run } = useOneAtATime();
  const ask = (
    operate: (service: typeof ledPanelService) => Promise<boolean>,
    done: 'shown' | 'cleared',
  ) =>
    run('[LiveEvent] The panel failed:', 'liveEvent.text.status.failed', async () => {
      haptics.light();
      if (!ledPanelState.tryClaimOwnership('text')) return setAnswer(whoHasPanel());
      const { ledPanelService } = await import('../service/ledPanelService');
      setAnswer((await operate(ledPanelService)) ? done : 'failed');
    });
  const hint = (text: TextKey, values = {}) => <Text style={styles.hint}>{t(text, values)}</Text>;

  return (
    <View style={styles.mode}>
      <FormField
        label={t('liveEvent.text.label')}
        placeholder={t('liveEvent.text.placeholder')}
        value={message}
        onChangeText={(text) => {
          onChange(text);
          setAnswer(null);
        }}
        multiline
        maxLength={PANEL_TEXT_MAX_LENGTH}
        autoCapitalize="characters"
        autoCorrect={false}
      />
      {lines.length > 0 ? <PanelPreview lines={lines} /> : hint('liveEvent.text.empty')}
      {overflow && hint('liveEvent.text.overflow', { count: rows })}
      {isCut && hint('liveEvent.text.dropped')}
      <ActionButton
        label={t('liveEvent.text.show')}
        disabled={!device || lines.length === 0}
        isBusy={isBusy}
        onPress={() => void ask((service) => service.displayLines(lines, geometry), 'shown')}
      />
      <ActionButton
        label={t('liveEvent.text.clear')}
        look="plain"
        disabled={!device || isBusy}
        onPress={() => void ask((service) => service.clearDisplay(), 'cleared')}
      />
      {answer === 'cleared' ? (
        hint('liveEvent.text.status.cleared')
      ) : (
        <PanelAnswerLine answer={answer} />
      )}
      {hint('liveEvent.text.hint')}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    mode: { gap: spacing.md },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { DetailSection } from './DetailSection';

const parts = [
  { field: 'goals', label: 'diary.goals' },
  { field: 'went_well', label: 'diary.wentWell' },
  { field: 'to_improve', label: 'diary.toImprove' },
] as const;

export function Reflections({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const written = parts.filter(({ field }) => entry[field]);
  if (written.length === 0) return null;
  return (
    <DetailSection title={t('diary.reflections')}>
      {written.map(({ field, label }) => (
        <View key={field}>
          <Text style={styles.label}>{t(label)}</Text>
          <Text selectable style={styles.text}>
            {entry[field]}
          </Text>
        </View>
      ))}
    </DetailSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.small, color: colors.textSecondary },
    text: { ...typography.body, lineHeight: 24, color: colors.text },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { KmSegment } from '../model/diaryActivity';
import { emptyKmSegments } from '../model/kmSegments';
import { KmSegmentFields } from './KmSegmentFields';
import { SmallButton } from './SmallButton';

interface Props {
  kilometres: number | null | undefined;
  segments: readonly KmSegment[];
  onChange: (segments: KmSegment[] | null) => void;
}

/** The kilometres of an activity, once it was broken into them. They keep their number when its distance changes. */
export function KmSegmentsSection({ kilometres, segments, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (segments.length === 0) {
    return (
      <SmallButton
        label={t('diary.breakIntoKilometres')}
        onPress={() => onChange(emptyKmSegments(kilometres))}
        testID="activity-break-into-km"
      />
    );
  }
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <Text style={styles.label}>{t('diary.wizard.kmSegments')}</Text>
        <Pressable role="button" onPress={() => onChange(null)} style={styles.clear}>
          <Text style={styles.clearText}>{t('common.clear')}</Text>
        </Pressable>
      </View>
      <KmSegmentFields segments={segments} onChange={onChange} testID="activity-segment" />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.xs },
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    label: { ...typography.caption, color: colors.textSecondary },
    clear: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.xs },
    clearText: { ...typography.caption, color: colors.textAccent },
  }),
);

import IconHeart from '@tabler/icons-react-native/IconHeart';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { ThresholdEstimate } from '@/features/trainingload/model/thresholdHeartRate';
import { FormModal } from '@/ui/components/FormModal';
import { InfoIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import {
  FORM_STATUSES,
  type FormStatus,
  FormStatusBadge,
  formStatusColor,
  LOAD_COLORS,
} from './formStatus';

interface Props {
  visible: boolean;
  thresholdSource: ThresholdEstimate['source'];
  onClose: () => void;
}

const ranges: Record<FormStatus, string> = {
  fresh: 'TSB > +5',
  neutral: '-10 ≤ TSB ≤ +5',
  fatigued: 'TSB < -10',
};

/** What fitness, fatigue and form mean, and what they rest on. */
export function PMCInfoModal({ visible, thresholdSource, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <FormModal
      visible={visible}
      onClose={onClose}
      hideSave
      title={t('diary.stats.pmc.infoTitle')}
      icon={<InfoIcon color={colors.textAccent} />}
    >
      <View style={styles.content}>
        <Text style={styles.text}>{t('diary.stats.pmc.infoOverview')}</Text>
        <Section
          title={t('diary.stats.pmc.threshold.heading')}
          mark={<IconHeart size={20} color={colors.textAccent} />}
          text={t(`diary.stats.pmc.threshold.${thresholdSource ?? 'none'}`)}
          tip={t('diary.stats.pmc.threshold.tiers')}
        />
        <Section
          title={`${t('diary.stats.pmc.fitness')} (CTL)`}
          mark={<Bar color={LOAD_COLORS.ctl} />}
          name={t('diary.stats.pmc.ctlFullName')}
          text={t('diary.stats.pmc.ctlDescription')}
          tip={t('diary.stats.pmc.ctlTip')}
        />
        <Section
          title={`${t('diary.stats.pmc.fatigue')} (ATL)`}
          mark={<Bar color={LOAD_COLORS.atl} />}
          name={t('diary.stats.pmc.atlFullName')}
          text={t('diary.stats.pmc.atlDescription')}
          tip={t('diary.stats.pmc.atlTip')}
        />
        <Section
          title={`${t('diary.stats.pmc.form')} (TSB)`}
          mark={<Bar color={LOAD_COLORS.tsb} />}
          name={t('diary.stats.pmc.tsbFullName')}
          text={t('diary.stats.pmc.tsbDescription')}
        >
          {FORM_STATUSES.map((status) => (
            <View key={status} style={styles.heading}>
              <FormStatusBadge status={status} size={32} />
              <Text style={[styles.status, { color: formStatusColor(status, colors) }]}>
                {t(`diary.stats.pmc.${status}`)}
              </Text>
              <Text style={styles.range}>{ranges[status]}</Text>
            </View>
          ))}
        </Section>
        <Section
          title={t('diary.stats.pmc.tssTitle')}
          text={t('diary.stats.pmc.tssDescription')}
          tip={`TSS = IF² × ${t('health.sleep.hours')} × 100`}
        >
          <Text style={styles.text}>{t('diary.stats.pmc.tssFactors')}</Text>
        </Section>
        <Section
          title={t('diary.stats.pmc.practicalTipsTitle')}
          tip={t('diary.stats.pmc.practicalTips')}
        />
      </View>
    </FormModal>
  );
}

interface SectionProps {
  title: string;
  mark?: ReactNode;
  /** The figure's whole name. */
  name?: string;
  text?: string;
  /** Set apart in a box. */
  tip?: string;
  children?: ReactNode;
}

function Section({ title, mark, name, text, tip, children }: SectionProps) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        {mark}
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      </View>
      {name ? <Text style={styles.name}>{name}</Text> : null}
      {text ? <Text style={styles.text}>{text}</Text> : null}
      {tip ? <Text style={styles.tip}>{tip}</Text> : null}
      {children}
    </View>
  );
}

function Bar({ color }: { color: string }) {
  const styles = useStyles();
  return <View style={[styles.bar, { backgroundColor: color }]} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    content: { gap: spacing.lg, paddingBottom: spacing.xl },
    section: { gap: spacing.sm },
    heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.h3, flexShrink: 1, color: colors.text },
    name: { ...typography.caption, fontStyle: 'italic', color: colors.textSecondary },
    text: { fontSize: 15, lineHeight: 22, color: colors.text },
    tip: {
      overflow: 'hidden',
      padding: 12,
      borderRadius: borderRadius.md,
      fontSize: 14,
      lineHeight: 21,
      color: colors.text,
      backgroundColor: colors.surface,
    },
    status: { ...typography.body, fontWeight: typography.weights.semibold },
    range: { ...typography.caption, color: colors.textSecondary },
    bar: { width: 4, height: 22, borderRadius: borderRadius.full },
  }),
);

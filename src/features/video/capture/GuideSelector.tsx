import { useTranslation } from 'react-i18next';
import { FilterChips } from '@/ui/components/FilterChips';
import { haptics } from '@/ui/haptics';
import { GUIDE_KINDS, type GuideKind } from './guideSegments';

const labels = {
  none: 'videoAnalyzer.guideOff',
  thirds: 'videoAnalyzer.guideThirds',
  grid: 'videoAnalyzer.guideGrid',
  center: 'videoAnalyzer.guideCenter',
  diagonals: 'videoAnalyzer.guideDiagonals',
} as const;

interface Props {
  value: GuideKind;
  onChange: (kind: GuideKind) => void;
  /** All of them are to be seen, also on a phone. */
  wraps?: boolean;
}

export function GuideSelector({ value, onChange, wraps }: Props) {
  const { t } = useTranslation();
  return (
    <FilterChips
      wraps={wraps}
      options={GUIDE_KINDS.map((key) => ({ key, label: t(labels[key]) }))}
      selectedKey={value}
      allowDeselect={false}
      onSelect={(kind) => {
        haptics.selection();
        if (kind) onChange(kind);
      }}
    />
  );
}

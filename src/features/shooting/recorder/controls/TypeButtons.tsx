import { useTranslation } from 'react-i18next';
import type { ShootingSessionType } from '../../model/shootingSession';
import { useCurrentTarget, useTargetBook } from '../useRecorder';
import { ChoiceButton } from './ChoiceButton';
import type { RecorderLayout } from './controlSizes';

const types: ShootingSessionType[] = ['training', 'zeroing', 'race'];

export function TypeButtons({ layout, disabled }: { layout: RecorderLayout; disabled?: boolean }) {
  const { t } = useTranslation();
  const book = useTargetBook();
  const current = useCurrentTarget((target) => target.type);
  return types.map((type) => (
    <ChoiceButton
      key={type}
      layout={layout}
      label={t(`shooting.types.${type}`)}
      letter={type.charAt(0).toUpperCase()}
      isActive={type === current}
      disabled={disabled}
      onPress={() => book.setType(type)}
    />
  ));
}

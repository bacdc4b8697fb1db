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
  // The letter of the word on the screen: Czechs read the Z of "zeroing" as their word for a race.
  return types.map((type) => (
    <ChoiceButton
      key={type}
      layout={layout}
      label={t(`shooting.types.${type}`)}
      letter={t(`shooting.types.${type}`).charAt(0).toUpperCase()}
      isActive={type === current}
      disabled={disabled}
      onPress={() => book.setType(type)}
    />
  ));
}

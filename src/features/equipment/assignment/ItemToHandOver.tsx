import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { translateEquipmentType } from '@/shared/translate';
import { CheckMark } from '@/ui/components/CheckMark';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { orTell } from '@/ui/orTell';
import { carriersOf, carrierText } from '../carriers';
import { EquipmentCard } from '../components/EquipmentCard';
import { attachEquipmentToAthlete, takeEquipmentBack } from '../handOver';
import type { Equipment } from '../model/equipment';

interface Props {
  item: Equipment;
  athleteId: string;
  /** By this athlete; others may have it as well. */
  isHeld: boolean;
}

export const ItemToHandOver = memo(function ItemToHandOver({ item, athleteId, isHeld }: Props) {
  const { t } = useTranslation();
  const { id, name, type, brand, model, serial_number } = item;
  const others = useStore((state) =>
    carrierText(carriersOf(state, id).filter((athlete) => athlete.id !== athleteId)),
  );
  const toggle = useRevocableChoice(isHeld || null, (isGiven) => {
    if (isGiven) haptics.medium();
    else haptics.light();
    const change = isGiven ? attachEquipmentToAthlete : takeEquipmentBack;
    void orTell('[Equipment] Hand-over error:', 'common.saveFailed', () => change(id, athleteId));
  });
  return (
    <Pressable role="checkbox" aria-checked={isHeld} aria-label={name} onPress={() => toggle(true)}>
      <EquipmentCard
        item={item}
        pictureSize={48}
        isChosen={isHeld}
        details={[
          translateEquipmentType(t, type),
          brand && [brand, model].filter(Boolean).join(' '),
          serial_number && t('equipment.serialShort', { number: serial_number }),
          others && t('equipment.currentlyWith', { name: others }),
        ]}
      >
        <CheckMark isRound isOn={isHeld} />
      </EquipmentCard>
    </Pressable>
  );
});

import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import Svg, { Circle, Defs, FeGaussianBlur, Filter, G } from 'react-native-svg';
import { Pressable } from '@/ui/components/Pressable';
import { BLUR_STD_DEVIATIONS, CONTRAST_OPACITIES } from './plate';

interface Props {
  /** From the left, beginning with 0. */
  index: number;
  /** Millimetres of the real plate, as is the radius. */
  cx: number;
  cy: number;
  radius: number;
  isHit: boolean;
  onPress: (index: number) => void;
  /** Points a millimetre. */
  scale: number;
  blurLevel: number;
  contrastLevel: number;
}

const LEAST_SIDE = 44;

/** One circle of the plate: black, or behind its white flap. */
export const Target = memo(function Target(props: Props) {
  const { index, cx, cy, radius, isHit, onPress, scale, blurLevel, contrastLevel } = props;
  const { t } = useTranslation();
  const deviation = BLUR_STD_DEVIATIONS[blurLevel]!;
  const drawnRadius = radius * scale;
  // The edge needs room around it, more when it is blurred; a finger needs more than a far circle is large.
  const drawing = 2 * (drawnRadius + 3 * deviation + 1);
  const side = Math.max(drawing, LEAST_SIDE);
  const middle = drawing / 2;
  const blur = `blur-${index}`;
  return (
    <Pressable
      role="button"
      aria-label={t(isHit ? 'training.targetHit' : 'training.targetOpen', { number: index + 1 })}
      onPress={() => onPress(index)}
      style={({ pressed }) => ({
        position: 'absolute',
        left: cx * scale - side / 2,
        top: cy * scale - side / 2,
        width: side,
        height: side,
        alignItems: 'center',
        justifyContent: 'center',
        opacity: pressed ? 0.7 : 1,
      })}
    >
      <Svg width={drawing} height={drawing}>
        {deviation > 0 && (
          <Defs>
            <Filter id={blur} x="-100%" y="-100%" width="300%" height="300%">
              <FeGaussianBlur stdDeviation={deviation} />
            </Filter>
          </Defs>
        )}
        <G
          opacity={CONTRAST_OPACITIES[contrastLevel]}
          filter={deviation > 0 ? `url(#${blur})` : undefined}
        >
          {isHit ? (
            <>
              <Circle
                cx={middle}
                cy={middle}
                r={Math.max(0, drawnRadius - 1)}
                fill="#f0f0f0"
                stroke="#888"
                strokeWidth={1}
              />
              <Circle
                cx={middle}
                cy={middle + 1}
                r={Math.max(0, drawnRadius - 4)}
                fill="none"
                stroke="rgba(0,0,0,0.15)"
                strokeWidth={3}
              />
            </>
          ) : (
            <Circle cx={middle} cy={middle} r={drawnRadius} fill="#000" />
          )}
        </G>
      </Svg>
    </Pressable>
  );
});

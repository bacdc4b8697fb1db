import { screen } from '@testing-library/react';
import { InScreen } from '@/testing/InScreen';
import { renderInApp, resizeWindow } from '@/testing/render';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { HeaderButton } from './HeaderButton';
import { ScreenFrame } from './ScreenFrame';

const button = (label: string) => <HeaderButton Icon={PlusIcon} label={label} onPress={() => {}} />;
/** As a screen's own components bring them. */
const Three = () =>
  ['One', 'Two', 'Three'].map((label) => <span key={label}>{button(label)}</span>);

test.each([
  ['City Race', false],
  // Beside three buttons its first word would be broken.
  ['Vereinsmeisterschaft 2026', true],
  // Its words would take four lines.
  ['Landeskader Juniorinnen Baden-Württemberg', true],
])('on a phone "%s" stands above its buttons: %s', async (title, isAbove) => {
  resizeWindow(360, 740);
  await renderInApp(
    <InScreen>
      <ScreenFrame needsNoRecords title={title} onBack={() => {}} actions={<Three />}>
        {null}
      </ScreenFrame>
    </InScreen>,
  );
  const block = screen.getByRole('heading', { name: title }).parentElement!;
  expect(getComputedStyle(block).flexBasis === '80%').toBe(isAbove);
});

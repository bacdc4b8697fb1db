import { render } from '@testing-library/react';
import * as actionIcons from './actionIcons';
import * as areaIcons from './areaIcons';
import * as arrowIcons from './arrowIcons';
import * as deviceIcons from './deviceIcons';
import { icons } from './icons';
import * as sportIcons from './sportIcons';
import * as statusIcons from './statusIcons';

test('the table holds 37 of the 40 icons, each under its own name', () => {
  const { ChevronLeftIcon, PanelIcon, DownloadIcon, ...named } = {
    ...actionIcons,
    ...areaIcons,
    ...arrowIcons,
    ...deviceIcons,
    ...sportIcons,
    ...statusIcons,
  };
  expect(Object.keys(named)).toHaveLength(37);
  expect(icons).toEqual(named);
});

test.each([
  { kind: 'line icon', Icon: icons.HomeIcon },
  { kind: 'silhouette', Icon: icons.ProneIcon },
])('a $kind fills a square of 24 points, or of the size asked for', ({ Icon }) => {
  const { container, rerender } = render(<Icon color="#1A1A1A" />);
  const square = () => {
    const svg = container.querySelector('svg');
    return [svg?.getAttribute('width'), svg?.getAttribute('height')];
  };
  expect(square()).toEqual(['24', '24']);
  rerender(<Icon color="#1A1A1A" size={64} />);
  expect(square()).toEqual(['64', '64']);
});

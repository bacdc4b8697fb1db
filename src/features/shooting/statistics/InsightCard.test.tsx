import { screen } from '@testing-library/react';
import { i18n } from '@/i18n';
import { loadTexts } from '@/i18n/startI18n';
import { renderInApp } from '@/testing/render';
import type { ShootingInsight } from '../model/stats/shootingInsight';
import { InsightCard } from './InsightCard';

const weakShot: ShootingInsight = {
  id: 'insight-0',
  type: 'weakness',
  severity: 'medium',
  titleKey: 'stats.insights.fifthShotSyndrome',
  descriptionKey: 'stats.insights.fifthShotSyndromeDesc',
  params: { accuracy: '56.3' },
  data: { accuracy: 56.25, comparison: 80, shotPosition: 5 },
};

test('a card tells how grave a finding is and what it rests on, a compact one doesn’t', async () => {
  const { unmount } = await renderInApp(<InsightCard insight={weakShot} />);
  for (const text of ['Medium', '56.3%', '80.0%', '#5']) screen.getByText(text);
  unmount();
  await renderInApp(<InsightCard compact insight={weakShot} />);
  screen.getByText('5th Shot Syndrome');
  for (const text of ['Medium', '#5']) expect(screen.queryByText(text)).toBeNull();
});

test('the weather is a word of the language', async () => {
  const insight: ShootingInsight = {
    ...weakShot,
    type: 'suggestion',
    titleKey: 'stats.insights.weatherSensitivity',
    descriptionKey: 'stats.insights.weatherSensitivityDesc',
    params: {
      bestWeather: 'sunny',
      bestAccuracy: '90.0',
      worstWeather: 'snow',
      worstAccuracy: '70.0',
    },
    data: { weather: 'snow' },
  };
  const { unmount } = await renderInApp(<InsightCard insight={insight} />);
  screen.getByText(/better in sunny \(90.0%\)/);
  unmount();
  await loadTexts(i18n, 'cs');
  await i18n.changeLanguage('cs');
  await renderInApp(<InsightCard insight={insight} />);
  screen.getByText(/Slunečno/);
  await i18n.changeLanguage('en');
});

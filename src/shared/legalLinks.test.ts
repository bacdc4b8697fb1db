const environment = process.env;

afterEach(() => {
  process.env = environment;
});

/** The module as a build with these variables has it. */
function linksWith(variables: Record<string, string | undefined>): typeof import('./legalLinks') {
  process.env = { ...environment, ...variables };
  let links: typeof import('./legalLinks') | undefined;
  jest.isolateModules(() => {
    links = require('./legalLinks');
  });
  return links!;
}

test.each([
  { set: {}, privacy: 'https://kestrova.example/privacy' },
  {
    set: {
      EXPO_PUBLIC_LEGAL_BASE_URL: 'https://club.example',
      EXPO_PUBLIC_PRIVACY_POLICY_PATH: '',
    },
    privacy: 'https://club.example/privacy',
  },
  {
    set: { EXPO_PUBLIC_PRIVACY_POLICY_PATH: '/en/data' },
    privacy: 'https://kestrova.example/en/data',
  },
])('a build with $set has its privacy policy at $privacy', ({ set, privacy }) => {
  expect(linksWith(set).PRIVACY_POLICY_URL).toBe(privacy);
});

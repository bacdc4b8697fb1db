/** The app opens the links that its server mails for it; all others stay with the browser. */
module.exports = (config) => {
  const paths = ['/reset-password/', '/share/', '/invite/', '/connect/', '/athletes/'];
  const server = new URL(process.env.EXPO_PUBLIC_API_URL || 'https://kestrova.example/api');
  config.android.intentFilters = [
    ...(config.android.intentFilters ?? []),
    {
      action: 'VIEW',
      // Without it Android asks, or leaves them to the browser. The server vouches for the app.
      autoVerify: true,
      data: paths.map((pathPrefix) => ({
        scheme: 'https',
        host: server.hostname,
        pathPrefix,
      })),
      category: ['BROWSABLE', 'DEFAULT'],
    },
  ];
  return config;
};

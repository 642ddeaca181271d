// The settings of this installation. The README lists them all.
var server = {
  url: 'api/',
  auth: { oauth2Url: 'OAuth2/Authorization', anonymousLogin: true, autoLogin: true, autoRefreshToken: true },
  apiKey: { apiKey: 'workbench', secret: 'workbench' },
  apiVersion: 9,
};

var client = {
  showheader: true,
};

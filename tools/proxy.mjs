/**
 * Proxy of the development server: it serves the client itself and forwards all other requests to the local service.
 * That includes the settings, because they contain a key that the service generates at each start.
 */
export default {
  '^/(?!app/)|^/app/settings[/.]': { target: `http://localhost:${process.env['SERVICE_PORT']}`, ws: true },
};

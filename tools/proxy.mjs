/**
 * While developing, the pages come from the live build and everything else from the local service. So do the settings:
 * they hold a key that it makes up at each start.
 */
export default {
  '^/(?!app/)|^/app/settings[/.]': { target: `http://localhost:${process.env['SERVICE_PORT']}`, ws: true },
};

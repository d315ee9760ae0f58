/** While developing, the pages come from the live build and everything else from the local service. */
export default {
  '^/(?!app/)|^/app/settings/': { target: `http://localhost:${process.env['SERVICE_PORT']}`, ws: true },
};

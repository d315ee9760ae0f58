// What an operator sets for one deployment, read before the client starts: no new build is needed.
// README.md lists every value. Where client and service share a host, as here, nothing has to be set.
window.vontrelSettings = {};

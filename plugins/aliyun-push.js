/** Its options are all that the app needs of it: the push service's keys, from the build's environment. */
module.exports = (config) => config;

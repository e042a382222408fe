const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// A module runs when it is first used: the first screen does not wait for all the others, and a message
// from the server for none.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The build for the journeys is not minified, which would take longer than it saves. It does without spaces.
config.transformer.unstable_compactOutput = true;

module.exports = config;

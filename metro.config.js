const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// A module runs when it is first used: the first screen does not wait for all the others, and a message
// from the server for none.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The browser's build is not minified, which takes longer than a browser needs to read the rest. It can do
// without the spaces.
config.transformer.unstable_compactOutput = true;

module.exports = config;

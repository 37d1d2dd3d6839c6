// For tests in Node.js: passes on environment variables, and replaces phone.js by a stub.
Module.preRun = () => Object.assign(ENV, process.env);
var Phone = {hasTouchScreen: false, keepScreenOn() {}, startTextInput() {}, endTextInput() {}, openLink() {}};
globalThis.navigator ??= {};

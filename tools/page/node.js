// Where node runs the program in place of a browser, it finds what the shell has set, and no phone around it.
Module.preRun = () => Object.assign(ENV, process.env);
var Phone = {isTouched: false, keepAwake() {}, write() {}, endWriting() {}, open() {}};
globalThis.navigator ??= {};

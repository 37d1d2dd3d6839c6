// Checks whether this browser can run the game. Old browsers read this file, so it uses old syntax only.
var MissingFeature = (function () {
    // A small WebAssembly module with a try/catch block, which only browsers with WebAssembly exceptions accept
    var moduleWithCatch = [0, 97, 115, 109, 1, 0, 0, 0, 1, 4, 1, 96, 0, 0, 3, 2, 1, 0, 10, 8, 1, 6, 0, 6, 64, 25, 11, 11];
    try {
        if (!WebAssembly.validate(new Uint8Array(moduleWithCatch))) return 'exceptions of WebAssembly';
        return document.createElement('canvas').getContext('webgl2') ? '' : 'WebGL 2';
    } catch (problem) {
        return 'WebAssembly';
    }
})();
// A browser that knows WebGL 2 but gives no context has blocked it: this happens for two minutes after two lost contexts.
var IsContextBlocked = MissingFeature === 'WebGL 2' && 'WebGL2RenderingContext' in window;
document.getElementById('message').textContent = !MissingFeature ? 'Loading' : IsContextBlocked
    ? 'The browser gives the game no picture at the moment, perhaps because the phone is short of memory. Close other pages, wait for two minutes, and try again.'
    : 'Cricket needs a newer browser: Chrome 95, Safari 15.2 (with iOS 15.2), Firefox 100, Samsung Internet 17, or any newer one. This one has no ' + MissingFeature + '.';
document.getElementById('bar').hidden = Boolean(MissingFeature);
document.getElementById('retry').hidden = !IsContextBlocked;
document.getElementById('retry').onclick = function () { location.reload(); };

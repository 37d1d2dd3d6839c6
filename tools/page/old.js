// Whether this browser can play at all. Old ones read this, so it is written as they understand it.
var Lacks = (function () {
    // A program that catches an exception
    var catching = [0, 97, 115, 109, 1, 0, 0, 0, 1, 4, 1, 96, 0, 0, 3, 2, 1, 0, 10, 8, 1, 6, 0, 6, 64, 25, 11, 11];
    try {
        if (!WebAssembly.validate(new Uint8Array(catching))) return 'exceptions of WebAssembly';
        return document.createElement('canvas').getContext('webgl2') ? '' : 'WebGL 2';
    } catch (problem) {
        return 'WebAssembly';
    }
})();
// Where a phone has ended the browser's graphics twice within two minutes, pages get no picture for that long.
var IsBlind = Lacks === 'WebGL 2' && 'WebGL2RenderingContext' in window;
document.getElementById('told').textContent = !Lacks ? 'Loading' : IsBlind
    ? 'The browser gives the game no picture at the moment, perhaps because the phone is short of memory. Close other pages, wait for two minutes, and try again.'
    : 'Cricket needs a newer browser: Chrome 95, Safari 15.2 (with iOS 15.2), Firefox 100, Samsung Internet 17, or any newer one. This one has no ' + Lacks + '.';
document.getElementById('bar').hidden = Boolean(Lacks);
document.getElementById('again').hidden = !IsBlind;
document.getElementById('again').onclick = function () { location.reload(); };

'use strict';
// Brings the game's files, tells how far that is, and starts it. "Files" is written into the page when it is built.
const byId = id => document.getElementById(id);
const isHere = ['localhost', '127.0.0.1'].includes(location.hostname);
// What tests and developers ask for: options of the game, and files that it finds. On a developer's machine also ?--scene NAME
const Asked = Object.assign({options: isHere && location.search ? decodeURIComponent(location.search.slice(1)).split(' ') : [], files: {}}, window.Asked);

let come = 0;
async function bring(file) {
    const reply = await fetch(file.name);
    if (!reply.ok) throw new Error(`${file.name}: ${reply.status}`);
    const reader = reply.body.getReader();
    const counted = new ReadableStream({
        async pull(to) {
            const {done, value} = await reader.read();
            if (done) return to.close();
            come += value.length;
            byId('bar').value = come / Files.first.reduce((sum, each) => sum + each.size, 0);
            to.enqueue(value);
        }
    });
    return new Response(counted.pipeThrough(new DecompressionStream('gzip')));
}

// A pack is the length of its list, the list, and the files one after the other.
function unpack(buffer) {
    const length = new DataView(buffer).getUint32(0, true);
    let at = 4 + length;
    for (const [path, size] of JSON.parse(new TextDecoder().decode(new Uint8Array(buffer, 4, length)))) {
        FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
        FS.writeFile(path, new Uint8Array(buffer, at, size), {canOwn: true});
        at += size;
    }
}

async function start() {
    const [program, assets] = Files.first;
    const [wasm, pack] = await Promise.all([bring(program).then(reply => reply.arrayBuffer()), bring(assets).then(reply => reply.arrayBuffer())]);
    window.Module = {
        canvas: byId('canvas'),
        arguments: ['--size', `${innerWidth}x${innerHeight}`, ...Asked.options],
        print: text => console.log(text),
        printErr: text => console.log(text),
        wasmBinary: wasm,
        preRun: [() => {
            ENV.HOME = '/home/player';
            ENV.XDG_RUNTIME_DIR = '/tmp';
            ENV.SDL_VIDEODRIVER = 'emscripten';
            FS.mkdirTree('/home/player');
            unpack(pack);
            for (const [path, text] of Object.entries(Asked.files)) FS.mkdirTree(path.slice(0, path.lastIndexOf('/')) || '/'), FS.writeFile(path, text);
        }],
        postRun: [() => byId('loading').hidden = true],
    };
    const glue = document.createElement('script');
    glue.src = Files.glue;
    document.body.append(glue);
}
start().catch(problem => byId('told').textContent = problem);

'use strict';
// Brings the game's files, tells how far that is, and starts the game with those that the menu needs. Sounds come while one plays.
const Files = /*files*/null;
const byId = id => document.getElementById(id);
const pause = seconds => new Promise(done => setTimeout(done, seconds * 1000));
// What tests and developers ask for: options of the game, and files that it finds. On a developer's machine also ?--scene NAME
const isHere = ['localhost', '127.0.0.1'].includes(location.hostname);
const Asked = Object.assign({options: isHere && location.search ? decodeURIComponent(location.search.slice(1)).split(' ') : [], files: {}}, window.Asked);

// The game's log is for its developers. A player's console keeps what went wrong.
const log = text => window.Asked || Asked.options.length ? console.log(text) : text.startsWith('error: ') && console.error(text);

// Tells something instead of the game, and offers to begin again.
function tell(text, button) {
    byId('told').textContent = text;
    byId('bar').hidden = Boolean(button);
    byId('again').hidden = !button;
    byId('again').textContent = button;
    byId('loading').hidden = false;
}
byId('again').onclick = () => location.reload();
function die(problem) {
    if (die.isDead) return;
    die.isDead = true;
    console.error('The game has stopped: ' + (problem?.stack ?? problem));
    tell('The game has stopped by mistake. What you have won is kept, and a match goes on where it was.', 'BEGIN AGAIN');
}
const isDeadly = problem => problem instanceof WebAssembly.RuntimeError || problem instanceof RangeError ||
    (WebAssembly.Exception && problem instanceof WebAssembly.Exception);
addEventListener('error', event => isDeadly(event.error) && die(event.error));
addEventListener('unhandledrejection', event => isDeadly(event.reason) && die(event.reason));

// --- Files. Browsers keep them themselves, but not for long, and not without a network; over HTTPS the page may do so.
const Kept = window.caches ? caches.open('cricket-files').catch(() => null) : Promise.resolve(null);
const Patience = 20; // seconds without a single byte

async function read(reply, file, count) {
    const bytes = new Uint8Array(file.size), reader = reply.body.getReader();
    for (let at = 0;;) {
        const {done, value} = await Promise.race([reader.read(), pause(Patience).then(() => { throw new Error('nothing comes any more'); })]);
        if (done && at !== file.size) throw new Error('it breaks off');
        if (done) return bytes;
        bytes.set(value, at);
        at += value.length;
        count(value.length);
    }
}
// The file as it was sent; a line that breaks is tried again.
async function bring(file, tries, count = () => {}) {
    const kept = await Kept, before = await kept?.match(file.name).then(reply => reply?.arrayBuffer()).catch(() => null);
    if (before?.byteLength === file.size) {
        count(file.size);
        return new Uint8Array(before);
    }
    for (let tried = 1;; ++tried) {
        let come = 0;
        try {
            const reply = await fetch(file.name);
            if (!reply.ok) throw Object.assign(new Error(`${reply.status} ${reply.statusText}`), {isGone: reply.status === 404});
            const bytes = await read(reply, file, more => (come += more, count(more)));
            kept?.put(file.name, new Response(bytes)).catch(() => {}); // no room: next time it comes over the line again
            return bytes;
        } catch (problem) {
            count(-come);
            console.log(`${file.name} does not come: ${problem.message}`);
            if (problem.isGone || tried >= tries) throw problem;
            await pause(Math.min(30, 2 ** tried / 2));
        }
    }
}

async function unpack(bytes) {
    if (!window.DecompressionStream) return inflate(bytes);
    return new Uint8Array(await new Response(new Blob([bytes]).stream().pipeThrough(new DecompressionStream('gzip'))).arrayBuffer());
}

// A pack is the length of its list, the list, and the files one after the other.
function lay(pack) {
    const length = new DataView(pack.buffer).getUint32(0, true);
    let at = 4 + length;
    for (const [path, size] of JSON.parse(new TextDecoder().decode(pack.subarray(4, at)))) {
        FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
        FS.writeFile(path, pack.subarray(at, at + size), {canOwn: true});
        at += size;
    }
}

async function workWithoutNetwork() {
    await navigator.serviceWorker?.register('sw.js').catch(problem => console.log('Without a network the page will not begin: ' + problem.message));
}

// Whoever serves the page may pass on what it says to a server for online play: ./phone --server
async function server() {
    const told = await Promise.race([fetch('server.txt').then(reply => reply.ok ? reply.text() : '').catch(() => ''), pause(2).then(() => '')]);
    return /^[\w.:/-]+\s*$/.test(told) ? ['--server', new URL(told.trim(), location.href.replace(/^http/, 'ws')).href] : [];
}

async function start() {
    const all = Files.first.reduce((sum, file) => sum + file.size, 0), asked = server();
    let come = 0;
    const count = more => {
        come += more;
        byId('bar').value = come / all;
        byId('told').textContent = come < all ? `Loading: ${(come / 1e6).toFixed(1)} of ${(all / 1e6).toFixed(1)} MB` : 'Starting';
    };
    const [program, glue, assets] = await Promise.all(Files.first.map(file => bring(file, 5, count).then(unpack)));
    const [module, options] = await Promise.all([WebAssembly.compile(program), asked]);
    window.Module = {
        canvas: byId('canvas'),
        arguments: ['--size', `${innerWidth}x${innerHeight}`, ...options, ...Asked.options],
        print: log,
        printErr: log,
        instantiateWasm: (imports, done) => {
            WebAssembly.instantiate(module, imports).then(instance => done(instance, module), die);
            return {};
        },
        preRun: [() => {
            ENV.HOME = '/home/player';
            ENV.XDG_RUNTIME_DIR = '/tmp';
            ENV.SDL_VIDEODRIVER = 'emscripten';
            FS.mkdirTree('/home/player');
            lay(assets);
            for (const [path, text] of Object.entries(Asked.files)) {
                FS.mkdirTree(path.slice(0, path.lastIndexOf('/')) || '/');
                FS.writeFile(path, text);
            }
        }],
        postRun: [() => {
            if (!die.isDead) byId('loading').hidden = true;
            bringSounds();
        }],
        onAbort: die,
        onExit: status => {
            window.Ended = status;
            if (status) die(`it ended with ${status}`);
            else tell('Until next time!', 'PLAY');
        },
    };
    byId('canvas').addEventListener('webglcontextlost', () => die('the picture was taken away'));
    const script = document.createElement('script');
    script.src = URL.createObjectURL(new Blob([glue], {type: 'text/javascript'}));
    document.body.append(script);
}

async function bringSounds() {
    for (const file of Files.later) lay(await bring(file, Infinity));
    window.IsWhole = true;
    await workWithoutNetwork(); // only now, as it wants every file
}

if (!Lacks) start().catch(problem => {
    // The server has a newer page by now, and this one was kept somewhere on the way.
    if (problem.isGone && !sessionStorage.getItem('renewed')) {
        sessionStorage.setItem('renewed', 'yes');
        return fetch(location.href, {cache: 'reload'}).finally(() => location.reload());
    }
    console.error(problem);
    tell(navigator.onLine ? 'The game does not come through: the line breaks, or whoever serves it has gone.' : 'There is no network, and the game is not on this phone yet.', 'TRY AGAIN');
});

'use strict';
// Brings the game's files, tells how far that is, and starts the game with those that the menu needs. Sounds come while one plays.
const Files = /*files*/null;
const Folder = new URL('.', location.href).href;
const byId = id => document.getElementById(id);
const pause = seconds => new Promise(done => setTimeout(done, seconds * 1000));
// What tests and developers ask for: options of the game, and files that it finds. On a developer's machine also ?--scene NAME
const isHere = ['localhost', '127.0.0.1'].includes(location.hostname);
const Asked = Object.assign({options: isHere && location.search ? decodeURIComponent(location.search.slice(1)).split(' ') : [], files: {}}, window.Asked);

// The game's log is for its developers. A player's console keeps what went wrong.
const log = text => window.Asked || Asked.options.length ? console.log(text) : text.startsWith('error: ') && console.error(text);

// Tells something instead of the game. Its button begins again, if it is not for anything else.
function tell(text, button, pressed = () => location.reload()) {
    byId('told').textContent = text;
    byId('bar').hidden = Boolean(button);
    byId('again').hidden = !button;
    byId('again').textContent = button;
    byId('again').onclick = pressed;
    byId('loading').hidden = false;
}
function halt(text, button) {
    halt.isDone = true;
    window.ABORT = true; // no further frame: the match would go on unseen
    for (const sound of window.Phone?.sounds() ?? []) sound.close();
    tell(text, button);
}
function die(problem) {
    if (halt.isDone) return;
    console.error('The game has stopped: ' + (problem?.stack ?? problem));
    halt('The game has stopped by mistake. What you have won is kept, and a match goes on where it was.', 'BEGIN AGAIN');
}
function lackMemory(problem) {
    console.error(problem);
    tell('Your phone has too little memory left for the game. Close other pages and apps, and try again.', 'TRY AGAIN');
}
// Phones take the picture away from a page that sleeps, and some tell it only when it wakes. Then nothing is wrong, and nobody has
// to read anything. It cannot go round in circles, as a page that has just been loaded has not come back from anywhere.
async function loseThePicture() {
    if (Saves.isOver) return; // another page plays
    const hasJustComeBack = performance.now() - window.Phone?.turned < 5000;
    die('the picture was taken away');
    if (document.visibilityState === 'hidden') await new Promise(done => document.addEventListener('visibilitychange', done));
    else if (!hasJustComeBack) return;
    tell('Starting');
    // Phones may have taken the database, too: what it does not have yet comes first.
    const isKept = () => !Saves.changed.size && [...Saves.files.values()].every(states => states.length === 1);
    for (let tenths = 0; tenths < 30 && !isKept(); ++tenths) await pause(0.1);
    location.reload();
}
const isDeadly = problem => problem instanceof WebAssembly.RuntimeError || problem instanceof RangeError ||
    (WebAssembly.Exception && problem instanceof WebAssembly.Exception);
addEventListener('error', event => isDeadly(event.error) && die(event.error));
addEventListener('unhandledrejection', event => isDeadly(event.reason) && die(event.reason));

// --- Files. Browsers keep them themselves, but not for long, and not without a network; over HTTPS the page may do so.
const Kept = window.caches ? caches.open('cricket-files').catch(() => null) : Promise.resolve(null);
const Patience = 20; // seconds without a single byte

const soon = (answer, seconds = Patience) => Promise.race([answer, pause(seconds).then(() => { throw new Error('nothing comes any more'); })]);

// What the host calls this file, which is another one as soon as that changes.
const markOf = reply => reply.headers.get('ETag') ?? reply.headers.get('Last-Modified');
const Little = 65536;
// The file as it was sent. A line that breaks is tried again, from where it was if the host can go on there. Browsers throw away what has
// come but was not read yet, so from then on little is asked for at once, and more again as long as the line holds.
async function bring(file, tries, count = () => {}) {
    const kept = await Kept, before = await kept?.match(file.name).then(reply => reply?.arrayBuffer()).catch(() => null);
    if (before?.byteLength === file.size) {
        count(file.size);
        return new Uint8Array(before);
    }
    if (before) await kept.delete(file.name).catch(() => {}); // a host has sent something else, and it would come again and again
    const bytes = new Uint8Array(file.size);
    let at = 0, farthest = 0, most = Little, mark;
    for (let tried = 1;; ++tried) {
        const stop = new AbortController(); // or the next try would wait for this one
        try {
            let end = Math.min(at + most, file.size);
            const part = `${at}-${end - 1}`;
            // Some hosts garble parts, so now and then all is wanted. In the browser's own cache a part would keep the whole file out.
            const how = mark && tried % 5 ? {headers: {Range: 'bytes=' + part}, cache: 'no-store'} : {cache: tried > 1 ? 'reload' : 'default'};
            const reply = await soon(fetch(file.name, {...how, signal: stop.signal}));
            const isPart = reply.status === 206 && mark && markOf(reply) === mark && reply.headers.get('Content-Range') === `bytes ${part}/${file.size}`;
            if (!isPart && reply.status < 500) { // all of it, or of another file; whoever is ill may go on later
                count(-at);
                at = 0;
                end = file.size;
                mark = undefined;
            }
            if (!reply.ok || (reply.status === 206 && !isPart))
                throw Object.assign(new Error(`${reply.status} ${reply.statusText}`), {isGone: reply.status === 404});
            mark = markOf(reply);
            for (const reader = reply.body.getReader();;) {
                const {done, value} = await soon(reader.read());
                if (done) break;
                if (at + value.length > end) throw new Error('it is another file');
                bytes.set(value, at);
                at += value.length;
                count(value.length);
            }
            if (at !== end) throw new Error('it breaks off');
            if (at < file.size) {
                most *= 2;
                tried = 0;
                continue;
            }
            kept?.put(file.name, new Response(bytes)).catch(() => {}); // no room: next time it comes over the line again
            return bytes;
        } catch (problem) {
            stop.abort();
            console.log(`${file.name} does not come: ${problem.message}`);
            most = Little;
            if (at > farthest) { // on a poor line it comes piece by piece
                farthest = at;
                tried = 1;
            }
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
    const kept = await Kept;
    if (!kept) return; // without HTTPS
    try {
        const known = await navigator.serviceWorker.register('sw.js');
        if (!await kept.match('newest')) (known.waiting ?? known.active)?.postMessage('the files are gone');
    } catch (problem) {
        console.log('Without a network the page will not begin: ' + problem.message);
        const wanted = [...Files.first, ...Files.later].map(({name}) => Folder + name); // nobody else deletes those of older versions
        for (const {url} of await kept.keys()) if (url.slice(0, url.lastIndexOf('/') + 1) === Folder && !wanted.includes(url)) kept.delete(url);
    }
}

// --- Whoever serves the page may pass on what it says to a server for online play and accounts: ./phone --server. Who has an account
// there has none on the phone, or another one. So the page remembers where it has played: without an answer it goes on there, and if
// the answer is another one, the player hears of it.
const Place = 'cricket-server ' + Folder;
async function lastServer() { // '': none; undefined: this is the first visit
    try {
        return localStorage.getItem(Place) ?? placeIn(await (await (await Kept).match('server.txt')).text());
    } catch {}
}
const placeIn = text => /^[\w.:/-]+\s*$/.test(text) ? text.trim() : ''; // a host without such a file may send a page in its place
async function askForServer() {
    const reply = await fetch('server.txt', {cache: 'no-store'});
    if (reply.status >= 500) throw new Error(`${reply.status} ${reply.statusText}`); // it may know more later
    return placeIn(reply.ok ? await reply.text() : '');
}
async function server() {
    const before = await lastServer();
    for (let tried = 1;; ++tried) {
        try {
            return {before, now: await soon(askForServer(), before === undefined ? Patience : 5)};
        } catch (problem) {
            if (before !== undefined) return {before, now: before};
            if (tried >= 5) throw problem; // as for any other file
            await pause(2 ** tried / 2);
        }
    }
}
async function optionsOf({before, now}) {
    if (before !== undefined && before !== now) {
        const [here, there] = !now ? ['without a server', 'at the server'] : before ? ['at another server', 'at the old one'] : ['at a server', 'on this phone'];
        await new Promise(done => tell(`This page plays ${here} now, with another account. What you have won until now waits ${there}.`, 'PLAY', done));
        tell('Starting');
    }
    try {
        localStorage.setItem(Place, now);
    } catch {}
    return now ? ['--server', new URL(now, location.href.replace(/^http/, 'ws')).href] : [];
}

async function start() {
    const all = Files.first.reduce((sum, file) => sum + file.size, 0), asked = server();
    let come = 0;
    const count = more => {
        come += more;
        if (!byId('again').hidden) return; // another file has been given up, and one reads why
        byId('bar').value = come / all;
        byId('told').textContent = come < all ? `Loading: ${(come / 1e6).toFixed(1)} of ${(all / 1e6).toFixed(1)} MB` : 'Starting';
    };
    const [program, glue, assets] = await Promise.all(Files.first.map(file => bring(file, 5, count).then(unpack)));
    const module = await WebAssembly.compile(program), options = await optionsOf(await asked);
    window.Module = {
        canvas: byId('canvas'),
        arguments: ['--size', `${innerWidth}x${innerHeight}`, ...options, ...Asked.options],
        print: log,
        printErr: log,
        instantiateWasm: (imports, done) => {
            WebAssembly.instantiate(module, imports).then(instance => done(instance, module), lackMemory);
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
            if (!halt.isDone) byId('loading').hidden = true;
            bringSounds();
        }],
        onAbort: die,
        onExit: status => {
            window.Ended = status;
            if (status) die(`it ended with ${status}`);
            else tell('Until next time!', 'PLAY');
        },
    };
    byId('canvas').addEventListener('webglcontextlost', loseThePicture);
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
    if (problem instanceof RangeError) return lackMemory(problem);
    console.error(problem);
    tell(navigator.onLine ? 'The game does not come through: the line breaks, or whoever serves it has gone.' : 'There is no network, and the game is not on this phone yet.', 'TRY AGAIN');
});

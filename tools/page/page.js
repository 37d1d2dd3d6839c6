'use strict';
// Downloads the files that the menu needs, shows the progress, and starts the game. The sounds are downloaded while the game is running.
const Files = /*files*/null;
const FolderUrl = new URL('.', location.href).href;
const elementById = id => document.getElementById(id);
const sleep = seconds => new Promise(done => setTimeout(done, seconds * 1000));
// The game's command-line options, and additional files for it. Tests set both. On localhost the page's address can also name a scene:
// ?--scene NAME. It can contain no other options, because any web page can link here: --server would give away the player's account.
const [, sceneInAddress] = (['localhost', '127.0.0.1'].includes(location.hostname) && /^\?--scene%20([\w-]+)$/.exec(location.search)) || [];
const LaunchOptions = Object.assign({options: sceneInAddress ? ['--scene', sceneInAddress] : [], files: {}}, window.LaunchOptions);

// The game's log is for developers. A player's console only gets the errors.
const log = text => window.LaunchOptions || LaunchOptions.options.length ? console.log(text) : text.startsWith('error: ') && console.error(text);

// Shows a message instead of the game. Unless "onClick" is given, its button loads the page anew.
function showMessage(text, button, onClick = () => location.reload()) {
    elementById('message').textContent = text;
    elementById('bar').hidden = Boolean(button);
    elementById('retry').hidden = !button;
    elementById('retry').textContent = button;
    elementById('retry').onclick = onClick;
    elementById('loading').hidden = false;
}
function stopGame(text, button) {
    stopGame.isDone = true;
    window.ABORT = true; // stops the game's main loop, otherwise the match would continue behind the message
    for (const sound of window.Phone?.audioContexts() ?? []) sound.close();
    showMessage(text, button);
}
// The error that has stopped the game is kept, because only the next start can send it to the server.
const ErrorStorageKey = 'cricket-error ' + FolderUrl;
function takeLastFatalError() {
    try {
        const text = localStorage.getItem(ErrorStorageKey);
        localStorage.removeItem(ErrorStorageKey);
        return text ? ['--stopped', text] : [];
    } catch {
        return [];
    }
}
function onFatalError(problem, isFault = true) {
    if (stopGame.isDone) return;
    console.error('The game has stopped: ' + (problem?.stack ?? problem));
    try { // cricket.js.symbols has the names of the functions. The next start may be that of a newer program, so this one is named, too
        const functions = String(problem?.stack).match(/wasm-function\[\d+\]/g) ?? [];
        if (isFault) localStorage.setItem(ErrorStorageKey, [Files.first[0].name, problem, ...functions].join(' '));
    } catch {}
    stopGame('The game has stopped by mistake. What you have won is kept, and a match goes on where it was.', 'BEGIN AGAIN');
}
function onOutOfMemory(problem) {
    console.error(problem);
    showMessage('Your phone has too little memory left for the game. Close other pages and apps, and try again.', 'TRY AGAIN');
}
// A phone may take the WebGL context away from a page in the background, and some report it only when the page comes back. In these cases
// the page reloads without an error message. It cannot reload for ever, because the new page has not been in the background.
async function onContextLost() {
    if (Saves.isTakenOver) return; // another page has taken over, and this one shows a message about it already
    const hasJustComeBack = performance.now() - window.Phone?.visibilityChangedAt < 5000;
    onFatalError('the picture was taken away', false);
    if (document.visibilityState === 'hidden') await new Promise(done => document.addEventListener('visibilitychange', done));
    else if (!hasJustComeBack) return;
    showMessage('Starting');
    // The phone may also have closed the database, so this waits up to 3 seconds until all saves are written.
    for (let i = 0; i < 30 && !Saves.areWritten(); ++i) await sleep(0.1);
    location.reload();
}
const isFatal = problem => problem instanceof WebAssembly.RuntimeError || problem instanceof RangeError ||
    (WebAssembly.Exception && problem instanceof WebAssembly.Exception);
addEventListener('error', event => isFatal(event.error) && onFatalError(event.error));
addEventListener('unhandledrejection', event => isFatal(event.reason) && onFatalError(event.reason));

// --- Files. The browser's own cache does not keep them for long, nor without a network; over HTTPS the page has a cache of its own.
const FileCache = window.caches ? caches.open('cricket-files').catch(() => null) : Promise.resolve(null);
const DownloadTimeout = 20; // in seconds; a download fails if no data arrives for so long

const withTimeout = (promise, seconds = DownloadTimeout) => Promise.race([promise, sleep(seconds).then(() => { throw new Error('nothing comes any more'); })]);

// Returns a text that changes whenever the host has another version of the file.
const fileVersion = reply => reply.headers.get('ETag') ?? reply.headers.get('Last-Modified');
const MinRangeSize = 65536;
// Downloads a file, with retries. A broken download resumes where it stopped, if the host supports ranges. When a connection breaks, browsers
// discard data that has arrived but was not read yet. So the first range after a break is small, and each further one is twice as large.
// onProgress: gets the number of new bytes; it is negative when the download starts again
async function download(file, maxAttempts, onProgress = () => {}) {
    const cache = await FileCache, cached = await cache?.match(file.name).then(reply => reply?.arrayBuffer()).catch(() => null);
    if (cached?.byteLength === file.size) {
        onProgress(file.size);
        return new Uint8Array(cached);
    }
    if (cached) await cache.delete(file.name).catch(() => {}); // deleted, because a damaged file would be found again at each start
    const bytes = new Uint8Array(file.size);
    let at = 0, farthestPosition = 0, rangeSize = MinRangeSize, version;
    for (let attempt = 1;; ++attempt) {
        const controller = new AbortController(); // aborts a failed request, or the next attempt would wait until it ends
        try {
            let end = Math.min(at + rangeSize, file.size);
            const range = `${at}-${end - 1}`;
            // Some hosts answer ranges wrongly, so every fifth try asks for the whole file. A range must not get into the browser's cache,
            // where it would hide the whole file.
            const options = version && attempt % 5 ? {headers: {Range: 'bytes=' + range}, cache: 'no-store'} : {cache: attempt > 1 ? 'reload' : 'default'};
            const reply = await withTimeout(fetch(file.name, {...options, signal: controller.signal}));
            const isWantedRange = reply.status === 206 && version && fileVersion(reply) === version && reply.headers.get('Content-Range') === `bytes ${range}/${file.size}`;
            // If the host sends the whole file or another version, the download starts again. After a server error (5xx) it can
            // still resume.
            if (!isWantedRange && reply.status < 500) {
                onProgress(-at);
                at = 0;
                end = file.size;
                version = undefined;
            }
            if (!reply.ok || (reply.status === 206 && !isWantedRange))
                throw Object.assign(new Error(`${reply.status} ${reply.statusText}`), {isGone: reply.status === 404});
            version = fileVersion(reply);
            for (const reader = reply.body.getReader();;) {
                const {done, value} = await withTimeout(reader.read());
                if (done) break;
                if (at + value.length > end) throw new Error('it is another file');
                bytes.set(value, at);
                at += value.length;
                onProgress(value.length);
            }
            if (at !== end) throw new Error('it breaks off');
            if (at < file.size) {
                rangeSize *= 2;
                attempt = 0;
                continue;
            }
            cache?.put(file.name, new Response(bytes)).catch(() => {}); // if the cache is full, the next start downloads the file again
            return bytes;
        } catch (problem) {
            controller.abort();
            console.log(`${file.name} does not come: ${problem.message}`);
            rangeSize = MinRangeSize;
            if (at > farthestPosition) { // attempts count only if they have made no progress
                farthestPosition = at;
                attempt = 1;
            }
            if (problem.isGone || attempt >= maxAttempts) throw problem;
            await sleep(Math.min(30, 2 ** attempt / 2));
        }
    }
}

async function decompress(bytes) {
    if (!window.DecompressionStream) return inflate(bytes);
    return new Uint8Array(await new Response(new Blob([bytes]).stream().pipeThrough(new DecompressionStream('gzip'))).arrayBuffer());
}

// Writes the files of a pack into the game's file system. A pack consists of the length of its index, the index, and the files' contents.
function extractFiles(pack) {
    const length = new DataView(pack.buffer).getUint32(0, true);
    let at = 4 + length;
    for (const [path, size] of JSON.parse(new TextDecoder().decode(pack.subarray(4, at)))) {
        FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
        FS.writeFile(path, pack.subarray(at, at + size), {canOwn: true});
        at += size;
    }
}

async function registerServiceWorker() {
    const cache = await FileCache;
    if (!cache) return; // over plain HTTP there are neither caches nor service workers
    try {
        const registration = await navigator.serviceWorker.register('sw.js');
        if (!await cache.match('newest')) (registration.waiting ?? registration.active)?.postMessage('the files are gone');
    } catch (problem) {
        console.log('Without a network the page will not begin: ' + problem.message);
        // Without a service worker, the page itself must delete the cached files of older versions.
        const wanted = [...Files.first, ...Files.later].map(({name}) => FolderUrl + name);
        for (const {url} of await cache.keys()) if (url.slice(0, url.lastIndexOf('/') + 1) === FolderUrl && !wanted.includes(url)) cache.delete(url);
    }
}

// --- The host may proxy a game server for online play and accounts: ./phone --server. Accounts on that server are separate from the one on
// the phone. So the page remembers where it has played: without an answer it uses that server again, and if another one answers, the player
// is told.
const ServerStorageKey = 'cricket-server ' + FolderUrl;
// Returns the address of the server where the page played last, '' if it played without a server, and undefined on the first visit.
async function readLastServer() {
    try {
        return localStorage.getItem(ServerStorageKey) ?? parseServerAddress(await (await (await FileCache).match('server.txt')).text());
    } catch {}
}
// For a missing server.txt some hosts send an HTML page instead of an error.
const parseServerAddress = text => /^[\w.:/-]+\s*$/.test(text) ? text.trim() : '';
async function fetchServerAddress() {
    const reply = await fetch('server.txt', {cache: 'no-store'});
    // A server error (5xx) is temporary, so the caller tries again.
    if (reply.status >= 500) throw new Error(`${reply.status} ${reply.statusText}`);
    return parseServerAddress(reply.ok ? await reply.text() : '');
}
async function findLastAndCurrentServer() {
    const before = await readLastServer();
    for (let attempt = 1;; ++attempt) {
        try {
            return {before, now: await withTimeout(fetchServerAddress(), before === undefined ? DownloadTimeout : 5)};
        } catch (problem) {
            if (before !== undefined) return {before, now: before};
            if (attempt >= 5) throw problem; // gives up after as many attempts as for the other files
            await sleep(2 ** attempt / 2);
        }
    }
}
// Returns the game's options for the current server. If the server has changed, first tells the player and waits until he presses the button.
async function gameOptionsForServer({before, now}) {
    if (before !== undefined && before !== now) {
        const [here, there] = !now ? ['without a server', 'at the server'] : before ? ['at another server', 'at the old one'] : ['at a server', 'on this phone'];
        await new Promise(done => showMessage(`This page plays ${here} now, with another account. What you have won until now waits ${there}.`, 'PLAY', done));
        showMessage('Starting');
    }
    try {
        localStorage.setItem(ServerStorageKey, now);
    } catch {}
    return now ? ['--server', new URL(now, location.href.replace(/^http/, 'ws')).href] : [];
}

async function start() {
    const totalSize = Files.first.reduce((sum, file) => sum + file.size, 0), serverSearch = findLastAndCurrentServer();
    let loaded = 0;
    const onProgress = byteCount => {
        loaded += byteCount;
        // The button to retry is visible because another download has failed. Its error message must stay.
        if (!elementById('retry').hidden) return;
        elementById('bar').value = loaded / totalSize;
        elementById('message').textContent = loaded < totalSize ? `Loading: ${(loaded / 1e6).toFixed(1)} of ${(totalSize / 1e6).toFixed(1)} MB` : 'Starting';
    };
    const [program, glue, assets] = await Promise.all(Files.first.map(file => download(file, 5, onProgress).then(decompress)));
    const module = await WebAssembly.compile(program), options = await gameOptionsForServer(await serverSearch);
    window.Module = {
        canvas: elementById('canvas'),
        arguments: ['--size', `${innerWidth}x${innerHeight}`, ...takeLastFatalError(), ...options, ...LaunchOptions.options],
        print: log,
        printErr: log,
        instantiateWasm: (imports, done) => {
            WebAssembly.instantiate(module, imports).then(instance => done(instance, module), onOutOfMemory);
            return {};
        },
        preRun: [() => {
            ENV.HOME = '/home/player';
            ENV.XDG_RUNTIME_DIR = '/tmp';
            ENV.SDL_VIDEODRIVER = 'emscripten';
            FS.mkdirTree('/home/player');
            extractFiles(assets);
            for (const [path, text] of Object.entries(LaunchOptions.files)) {
                FS.mkdirTree(path.slice(0, path.lastIndexOf('/')) || '/');
                FS.writeFile(path, text);
            }
        }],
        postRun: [() => {
            if (!stopGame.isDone) elementById('loading').hidden = true;
            downloadSounds();
        }],
        onAbort: onFatalError,
        onExit: status => {
            window.GameExitStatus = status;
            if (status) onFatalError(`it ended with ${status}`);
            else showMessage('Until next time!', 'PLAY');
        },
    };
    elementById('canvas').addEventListener('webglcontextlost', onContextLost);
    const script = document.createElement('script');
    script.src = URL.createObjectURL(new Blob([glue], {type: 'text/javascript'}));
    document.body.append(script);
}

async function downloadSounds() {
    for (const file of Files.later) extractFiles(await download(file, Infinity));
    window.HasAllFiles = true;
    await registerServiceWorker(); // the service worker's installation reads all files, which are in the cache by now
}

if (!MissingFeature) start().catch(problem => {
    // A missing file means that the page is outdated: a cache has kept it although the host has a newer version.
    if (problem.isGone && !sessionStorage.getItem('renewed')) {
        sessionStorage.setItem('renewed', 'yes');
        return fetch(location.href, {cache: 'reload'}).finally(() => location.reload());
    }
    if (problem instanceof RangeError) return onOutOfMemory(problem);
    console.error(problem);
    showMessage(navigator.onLine ? 'The game does not come through: the line breaks, or whoever serves it has gone.' : 'There is no network, and the game is not on this phone yet.', 'TRY AGAIN');
});

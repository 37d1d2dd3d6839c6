// What the game saves, kept in the browser's own database. The game writes files as on any other machine; they lie in memory, and
// whatever one frame has changed goes into the database together: a page that dies leaves all of it there or nothing of it.
var Saves = {
    folder: '/saves',
    files: new Map(),   // path: the states that the database may hold, the newest last; each is a list of pieces
    changed: new Set(), // paths that it does not have yet
    pieceSize: 32768,   // larger values travel to the database by a way of their own, which ends with the page

    // Files in memory whose changes are noted.
    type: {
        mount: mount => {
            const root = MEMFS.mount(mount), own = root.node_ops;
            const noting = (operation, paths) => (...args) => {
                const before = paths(...args);
                const result = operation(...args);
                for (const path of [...before, ...paths(...args)]) Saves.note(path);
                return result;
            };
            const within = (parent, name) => FS.getPath(parent) + '/' + name;
            root.node_ops = {
                ...own,
                mknod: (parent, name, mode, device) => {
                    const node = own.mknod(parent, name, mode, device), streams = node.stream_ops;
                    node.node_ops = root.node_ops;
                    if (!FS.isFile(mode)) return node;
                    node.stream_ops = {...streams, write: (stream, ...rest) => (Saves.note(FS.getPath(stream.node)), streams.write(stream, ...rest))};
                    Saves.note(within(parent, name));
                    return node;
                },
                setattr: noting(own.setattr, node => [FS.getPath(node)]),
                unlink: noting(own.unlink, (parent, name) => [within(parent, name)]),
                rename: noting((node, parent, name) => {
                    const replaced = parent.contents[name];
                    if (replaced) FS.hashRemoveNode(replaced); // or it would be found again once the new one is deleted
                    own.rename(node, parent, name);
                }, (node, parent, name) => [FS.getPath(node), within(parent, name)]),
            };
            return root;
        },
    },
    note: path => {
        if (path.endsWith('-shm') || Saves.isLoading) return; // the database makes its own again
        if (!Saves.changed.size) queueMicrotask(Saves.write); // as soon as the frame is over
        Saves.changed.add(path);
    },
    piecesOf: path => {
        const found = FS.analyzePath(path).object;
        if (!found || !FS.isFile(found.mode)) return [];
        const bytes = found.usedBytes ? found.contents.subarray(0, found.usedBytes) : new Uint8Array(), last = Saves.files.get(path)?.slice(-1)[0] ?? [];
        const pieces = [];
        for (let from = 0; from < bytes.length || !from; from += Saves.pieceSize) {
            const piece = bytes.subarray(from, from + Saves.pieceSize), before = last[pieces.length];
            const isSame = before?.length === piece.length && before.every((byte, i) => byte === piece[i]);
            pieces.push(isSame ? before : piece.slice());
        }
        return pieces;
    },
    write: () => {
        if (!Saves.changed.size || !Saves.database || Saves.isOver) return;
        if (!Saves.isOurs()) return Saves.giveUp();
        const paths = [...Saves.changed], states = new Map(paths.map(path => [path, Saves.piecesOf(path)]));
        Saves.changed.clear();
        const failed = problem => {
            for (const [path, state] of states) {
                Saves.files.set(path, Saves.files.get(path).filter(other => other !== state));
                Saves.changed.add(path);
            }
            console.log('The browser keeps no saves: ' + problem);
            if (problem?.name !== 'QuotaExceededError') return Saves.openAgain();
            Tell('no-room', 'There is no room left on this device: what you win from now on is lost when the page closes. Make room, and play on.');
            setTimeout(Saves.write, 3000);
        };
        let transaction, problem;
        for (const path of paths) if (!Saves.files.has(path)) Saves.files.set(path, [[]]);
        try {
            transaction = Saves.database.transaction('pieces', 'readwrite', {durability: 'strict'});
            transaction.onabort = () => failed(problem ?? transaction.error);
            transaction.oncomplete = () => {
                Saves.isFailing = false;
                for (const [path, state] of states) Saves.files.set(path, Saves.files.get(path).slice(Math.max(0, Saves.files.get(path).indexOf(state))));
            };
            const store = transaction.objectStore('pieces');
            for (const [path, state] of states) {
                const possible = Saves.files.get(path);
                Saves.files.set(path, [...possible, state]);
                state.forEach((piece, i) => possible.every(other => other[i] === piece) || store.put(piece, [path, i]));
                if (possible.some(other => other.length > state.length)) store.delete(IDBKeyRange.bound([path, state.length], [path, []]));
            }
            transaction.commit?.();
        } catch (thrown) {
            problem = thrown;
            transaction ? transaction.abort() : failed(problem); // all of it or nothing
        }
    },

    connect: () => new Promise((done, fail) => {
        const opening = indexedDB.open('cricket', 1);
        opening.onupgradeneeded = () => opening.result.createObjectStore('pieces');
        opening.onerror = () => fail(opening.error);
        opening.onsuccess = () => done(opening.result);
    }),
    // Into memory, before the game begins.
    read: async () => {
        const database = await Saves.connect(), store = database.transaction('pieces').objectStore('pieces');
        const keys = store.getAllKeys(), values = store.getAll();
        await new Promise((done, fail) => {
            store.transaction.onabort = () => fail(store.transaction.error);
            store.transaction.oncomplete = done;
        });
        const found = new Map();
        keys.result.forEach(([path], i) => found.set(path, [...found.get(path) ?? [], values.result[i]]));
        for (const [path, pieces] of found) {
            const bytes = new Uint8Array(pieces.reduce((size, piece) => size + piece.length, 0));
            pieces.reduce((at, piece) => (bytes.set(piece, at), at + piece.length), 0);
            FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
            FS.writeFile(path, bytes, {canOwn: true});
            Saves.files.set(path, [pieces]);
        }
        Saves.database = database;
    },
    // iPhones take the database away from a page that sleeps. What has reached it last is not known then, so all is written anew.
    openAgain: async () => {
        const lost = Saves.database;
        if (!lost) return; // it is being opened
        Saves.database = undefined;
        lost.close();
        if (Saves.isFailing) { // that did not help
            Tell('not-kept', 'The browser does not keep what you win: it is lost when the page closes.');
            await new Promise(done => setTimeout(done, 3000));
        }
        Saves.isFailing = true;
        Saves.database = await Saves.connect().catch(() => lost);
        const anything = {length: Infinity};
        for (const path of Saves.files.keys()) {
            Saves.files.set(path, [anything]);
            Saves.changed.add(path);
        }
        Saves.write();
    },

    // Only one page at a time plays with these saves. Over HTTPS the browser itself sees to that; without it, pages ask each other.
    isOurs: () => true,
    claim: async () => {
        const wait = () => Tell('elsewhere', 'Cricket is running already, in another tab. It goes on here as soon as you close that one.', true);
        if (navigator.locks) {
            const claim = options => new Promise(claimed => navigator.locks.request('cricket', options, lock => {
                claimed(Boolean(lock));
                return lock && new Promise(() => {}); // until the page is gone
            }));
            if (await claim({ifAvailable: true})) return;
            wait();
            await claim({});
            return Tell('elsewhere');
        }
        const own = String(Math.random()), channel = window.BroadcastChannel ? new BroadcastChannel('cricket') : {postMessage() {}}; // Safari 15.2
        let isPlaying = false, isAnswered;
        channel.onmessage = ({data}) => {
            if (data === 'who plays?') isPlaying && !Saves.isOver && channel.postMessage('I do');
            else isAnswered = true;
        };
        for (;; wait()) {
            isAnswered = false;
            channel.postMessage('who plays?');
            await new Promise(done => setTimeout(done, 700));
            if (!isAnswered) break;
        }
        Tell('elsewhere');
        isPlaying = true;
        try { // a page that slept gave no answer: it must not write when it wakes
            localStorage.setItem('cricket-plays', own);
            Saves.isOurs = () => localStorage.getItem('cricket-plays') === own;
        } catch {}
    },
    giveUp: () => {
        Saves.isOver = true;
        Tell('elsewhere', 'The game goes on in another tab. Close this one.', true);
    },

    open: async () => {
        FS.mkdir(Saves.folder);
        FS.mount(Saves.type, {}, Saves.folder);
        ENV.XDG_DATA_HOME = Saves.folder;
        await Saves.claim();
        Saves.ask();
        Saves.isLoading = true;
        await Saves.read().catch(problem => {
            console.log('The browser opens no database: ' + problem);
            Tell('no-room', 'This browser keeps nothing for the game, perhaps because the window is private: what you win is lost when the page closes.');
        });
        Saves.isLoading = false;
        Saves.write();
    },
    // Kept until the player deletes it, not only until the phone is short of room. Without HTTPS nobody can ask for that.
    ask: async () => {
        if (!navigator.storage?.persist || await navigator.storage.persist()) return;
        const told = 'cricket-knows-that-saves-may-go';
        try {
            if (localStorage.getItem(told)) return;
            localStorage.setItem(told, 'yes');
        } catch {}
        Tell('may-go', 'This browser may forget what you win, and a private window does. Put the game on your home screen and play it there: then it stays.');
    },
};

Module['preRun'] = [].concat(Module['preRun'] ?? [], () => {
    addRunDependency('saves');
    Saves.open().then(() => removeRunDependency('saves'));
});
document.addEventListener('visibilitychange', () => Saves.write());
addEventListener('pagehide', () => Saves.write());

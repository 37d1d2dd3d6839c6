// Keeps the game's saves in the browser's database (IndexedDB). The game writes ordinary files, which lie in memory. All that changes in
// one frame is written in one transaction: if the page dies, the database has all of it or nothing.
var Saves = {
    folder: '/saves',
    files: new Map(), // by path: the versions that the database may hold, the newest last; each is a list of pieces
    changed: new Set(), // paths with changes that are not written yet
    pieceSize: 32768, // browsers pass larger values to the database separately, and lose them if the page dies

    // An in-memory file system that records which files change.
    type: {
        mount: mount => {
            const root = MEMFS.mount(mount), own = root.node_ops;
            const markingChanges = (operation, paths) => (...args) => {
                const before = paths(...args);
                const result = operation(...args);
                for (const path of [...before, ...paths(...args)]) Saves.markChanged(path);
                return result;
            };
            const within = (parent, name) => FS.getPath(parent) + '/' + name;
            root.node_ops = {
                ...own,
                mknod: (parent, name, mode, device) => {
                    const node = own.mknod(parent, name, mode, device), streams = node.stream_ops;
                    node.node_ops = root.node_ops;
                    if (!FS.isFile(mode)) return node;
                    node.stream_ops = {...streams, write: (stream, ...rest) => (Saves.markChanged(FS.getPath(stream.node)), streams.write(stream, ...rest))};
                    Saves.markChanged(within(parent, name));
                    return node;
                },
                setattr: markingChanges(own.setattr, node => [FS.getPath(node)]),
                unlink: markingChanges(own.unlink, (parent, name) => [within(parent, name)]),
                rename: markingChanges((node, parent, name) => {
                    const replaced = parent.contents[name];
                    if (replaced) FS.hashRemoveNode(replaced); // removes the old node from the name table: it would be found again once the new one is deleted
                    own.rename(node, parent, name);
                }, (node, parent, name) => [FS.getPath(node), within(parent, name)]),
            };
            return root;
        },
    },
    markChanged: path => {
        if (path.endsWith('-shm') || Saves.isLoading) return; // SQLite creates these anew
        if (!Saves.changed.size) queueMicrotask(Saves.write); // runs when the frame is over
        Saves.changed.add(path);
    },
    piecesOf: path => {
        const found = FS.analyzePath(path).object;
        if (!found || !FS.isFile(found.mode)) return [];
        const bytes = found.usedBytes ? found.contents.subarray(0, found.usedBytes) : new Uint8Array(), last = Saves.files.get(path)?.slice(-1)[0] ?? [];
        const pieces = [];
        for (let from = 0; from < bytes.length || !from; from += Saves.pieceSize) {
            const piece = bytes.subarray(from, from + Saves.pieceSize), before = last[pieces.length];
            const isSame = before?.length === piece.length && indexedDB.cmp(before, piece) === 0; // ten times as fast as every(), and the accounts have megabytes
            pieces.push(isSame ? before : piece.slice());
        }
        return pieces;
    },
    write: isAsked => { // isAsked: also without changes, to find out whether another page has taken over
        if (!(Saves.changed.size || isAsked) || !Saves.database || Saves.isOver) return;
        const paths = [...Saves.changed], states = new Map(paths.map(path => [path, Saves.piecesOf(path)]));
        Saves.changed.clear();
        const failed = problem => {
            for (const [path, state] of states) {
                Saves.files.set(path, Saves.files.get(path).filter(other => other !== state));
                Saves.changed.add(path);
            }
            if (problem?.name === 'ConstraintError') return Saves.stopPlaying();
            console.log('The browser keeps no saves: ' + problem);
            if (problem?.name !== 'QuotaExceededError') return Saves.reconnect();
            const patience = new Promise(done => setTimeout(done, 5000)); // the browser may be busy with storing the sounds
            Promise.race([Saves.freeSpace(), patience]).catch(() => false).then(isMade => {
                if (isMade) return Saves.write();
                showNotice('no-room', 'There is no room left on this device: what you win from now on is lost when the page closes. Make room, and play on.');
                setTimeout(Saves.write, 3000);
            });
        };
        let transaction, problem;
        for (const path of paths) if (!Saves.files.has(path)) Saves.files.set(path, [[]]);
        try {
            transaction = Saves.database.transaction('pieces', 'readwrite', {durability: 'strict'});
            transaction.onerror = ({target}) => problem ??= target.error; // Safari does not set transaction.error
            transaction.onabort = () => failed(problem ?? transaction.error);
            transaction.oncomplete = () => {
                Saves.isFailing = false;
                for (const [path, state] of states) Saves.files.set(path, Saves.files.get(path).slice(Math.max(0, Saves.files.get(path).indexOf(state))));
            };
            const store = transaction.objectStore('pieces'), next = ['page', Saves.page + 1];
            store.add('', next); // fails if another page has taken over, and the whole transaction with it
            store.delete(next);
            store.put('', ['page', Saves.page]); // the browser may have had no room for this number when the page took over
            for (const [path, state] of states) {
                const possible = Saves.files.get(path);
                Saves.files.set(path, [...possible, state]);
                state.forEach((piece, i) => possible.every(other => other[i] === piece) || store.put(piece, [path, i]));
                if (possible.some(other => other.length > state.length)) store.delete(IDBKeyRange.bound([path, state.length], [path, []]));
            }
            // Without commit() Chromium loses what is written just before the page closes. With it Firefox would write the rest of the transaction
            // although add() has failed.
            if (!navigator.userAgent.includes('Firefox')) transaction.commit?.();
        } catch (thrown) {
            problem = thrown;
            transaction ? transaction.abort() : failed(problem); // keeps the transaction atomic
        }
    },

    // Deletes cached sounds: they can be downloaded again, saves cannot.
    freeSpace: async () => {
        const cache = await caches.open('cricket-files'), sounds = (await cache.keys()).filter(({url}) => url.includes('/sounds-'));
        return (await Promise.all(sounds.map(sound => cache.delete(sound)))).includes(true);
    },

    connect: from => new Promise((done, fail) => {
        const opening = from.indexedDB.open('cricket', 1);
        opening.onupgradeneeded = () => opening.result.createObjectStore('pieces');
        opening.onerror = () => fail(opening.error);
        opening.onsuccess = () => {
            opening.result.onclose = ({target}) => target === Saves.database && Saves.reconnect(); // at once, not only with the next save
            done(opening.result);
        };
    }),
    // Each page that plays takes the next number. From then on writes of pages with lower numbers fail: one of them may have been
    // suspended, or come back from the back/forward cache.
    takeOver: database => new Promise(done => {
        const store = database.transaction('pieces', 'readwrite').objectStore('pieces'), pages = last => IDBKeyRange.bound(['page', -Infinity], ['page', last]);
        store.getAllKeys(pages(Infinity)).onsuccess = ({target}) => {
            Saves.page = 1 + (target.result.pop()?.[1] ?? 0);
            store.put('', ['page', Saves.page]);
            store.delete(pages(Saves.page - 100)); // no page sleeps that long
        };
        store.transaction.oncomplete = store.transaction.onabort = done; // also when the disk is full: the saves can still be read
    }),
    // After an iPhone has closed the database, this page cannot open it again, but a new iframe can.
    connectInFrame: () => {
        Saves.frame?.remove();
        Saves.frame = document.body.appendChild(document.createElement('iframe'));
        Saves.frame.hidden = true;
        return Saves.connect(Saves.frame.contentWindow);
    },
    // Loads all saves into memory, before the game begins.
    read: async connecting => {
        const database = await connecting;
        await Saves.takeOver(database);
        Saves.channel?.postMessage(Saves.page); // before reading, which takes a while: the other page can save nothing from now on
        const store = database.transaction('pieces').objectStore('pieces');
        const keys = store.getAllKeys(), values = store.getAll();
        await new Promise((done, fail) => {
            store.transaction.onabort = () => fail(store.transaction.error);
            store.transaction.oncomplete = done;
        });
        const found = new Map();
        keys.result.forEach(([path], i) => path !== 'page' && found.set(path, [...found.get(path) ?? [], values.result[i]]));
        for (const [path, pieces] of found) {
            const bytes = new Uint8Array(pieces.reduce((size, piece) => size + piece.length, 0));
            pieces.reduce((at, piece) => (bytes.set(piece, at), at + piece.length), 0);
            FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
            FS.writeFile(path, bytes, {canOwn: true});
            Saves.files.set(path, [pieces]);
        }
        Saves.database = database;
    },
    // iPhones close the database of a page in the background. Nobody knows which writes have succeeded, so all files are written again.
    reconnect: async () => {
        const lost = Saves.database;
        if (!lost) return; // it is being reopened already
        Saves.database = undefined;
        lost.close();
        if (Saves.isFailing) { // reopening it has not helped
            showNotice('not-kept', 'The browser does not keep what you win: it is lost when the page closes. If this device is full, make room, and play on.');
            await new Promise(done => setTimeout(done, 3000));
        }
        Saves.isFailing = true;
        Saves.database = await Saves.connectInFrame().catch(() => lost);
        const anything = {length: Infinity};
        for (const path of Saves.files.keys()) {
            Saves.files.set(path, [anything]);
            Saves.changed.add(path);
        }
        Saves.write();
    },

    // Only one page plays. A second one tells that the first is running, and offers to take over; a reload takes over at once. Over HTTPS
    // this uses the Web Locks API, otherwise the pages ask each other over a BroadcastChannel.
    offerToPlayHere: button => new Promise(done => showMessage('Cricket is running already, in another tab or from your home screen. ' +
        'It goes on here as soon as you close it there.', button, done)),
    becomePlayingPage: async () => {
        const channel = Saves.channel = window.BroadcastChannel ? new BroadcastChannel('cricket') : {postMessage() {}}; // Safari 15.2
        let takesOver = performance.getEntriesByType('navigation')[0]?.type === 'reload', isPlaying = false, isAnswered;
        channel.onmessage = ({data}) => {
            if (data === 'who plays?') return void (isPlaying && !Saves.isOver && channel.postMessage('I do'));
            isAnswered = true;
            // A page that begins to play sends its number. The database may have had no room for it, so that write() would not find it there.
            if (data >= Saves.page) Saves.stopPlaying();
            else Saves.write(true);
        };
        if (navigator.locks) {
            const requestLock = options => new Promise((claimed, denied) => navigator.locks.request('cricket', options, lock => {
                claimed(Boolean(lock));
                return lock && !Saves.isOver && new Promise(() => {}); // holds the lock until the page is closed
            }).catch(denied));
            return await requestLock(takesOver ? {steal: true} : {ifAvailable: true}) ||
                Promise.race([requestLock({}), Saves.offerToPlayHere('PLAY HERE').then(() => requestLock({steal: true}))]);
        }
        for (let wish; !takesOver; wish ??= Saves.offerToPlayHere('PLAY HERE').then(() => takesOver = true)) {
            isAnswered = false;
            channel.postMessage('who plays?');
            await pause(0.7);
            if (!isAnswered) break;
        }
        isPlaying = true;
        try { // pages of older versions have no numbers: a suspended one writes only if it still finds this entry
            localStorage.removeItem('cricket-plays');
        } catch {}
    },
    stopPlaying: () => {
        Saves.isOver = true;
        halt('The game goes on in another tab or from your home screen.', 'PLAY HERE');
    },

    open: async () => {
        FS.mkdir(Saves.folder);
        FS.mount(Saves.type, {}, Saves.folder);
        ENV.XDG_DATA_HOME = Saves.folder;
        await Saves.becomePlayingPage().catch(() => {}); // where storage is blocked, so are locks
        showMessage('Starting');
        Saves.requestPersistence(false);
        Saves.isLoading = true;
        const patience = setTimeout(Saves.offerToPlayHere, 10000); // a page that was suspended during a write blocks all others
        await Saves.read(Saves.connect(window)).catch(() => Saves.read(Saves.connectInFrame())).catch(problem => {
            console.log('The browser opens no database: ' + problem);
            showNotice('no-room', 'This browser keeps nothing for the game, perhaps because the window is private: what you win is lost when the page closes.');
        });
        clearTimeout(patience);
        Saves.isLoading = false;
        Saves.write(true);
    },
    // Asks the browser for persistent storage. Most browsers decide by themselves; Firefox asks the player, who should know why. It needs
    // HTTPS. An iPhone deletes saves after a week unless the game is on its home screen. The game calls this again once something has been
    // won.
    requestPersistence: async hasWon => {
        const storage = navigator.storage, asksPlayer = navigator.userAgent.includes('Firefox'), isPhone = navigator.standalone !== undefined;
        if (storage?.persist ? await (asksPlayer ? storage.persisted() : storage.persist()) : navigator.standalone !== false) return;
        if (!hasWon && !isPhone) return; // there is nothing to lose yet. But an iPhone's home screen has saves of its own, so it is better to tell at once
        const noticeKey = 'cricket-knows-that-saves-may-go';
        try {
            if (localStorage.getItem(noticeKey)) return;
            localStorage.setItem(noticeKey, 'yes');
        } catch {}
        if (asksPlayer) {
            showNotice('asks', 'Your browser will now ask whether the game may store data. Allow it, and what you have won stays.');
            await new Promise(done => setTimeout(done, 5000));
            if (await storage.persist()) return showNotice('asks');
            showNotice('asks');
        }
        showNotice('may-go', 'To keep what you win, put the game on your home screen and play it there. This browser may forget it one day, and a private window always does.');
    },
};

Module['preRun'] = [].concat(Module['preRun'] ?? [], () => {
    addRunDependency('saves');
    Saves.open().then(() => removeRunDependency('saves'));
});
document.addEventListener('visibilitychange', () => Saves.write(true));
addEventListener('pagehide', () => Saves.write());
// Safari restores the page from its back/forward cache, but another page may have played since.
addEventListener('pageshow', event => {
    if (!event.persisted) return;
    Saves.isOver = true;
    location.reload();
});

// Keeps the game's saves in the browser's database (IndexedDB). The game writes ordinary files into a file system in memory. All changes of
// one frame are written in one transaction, so that the database has all of them or none if the page dies.
var Saves = {
    folder: '/saves',
    storedVersions: new Map(), // by path: the versions that the database may hold, the newest last; each is a list of pieces
    changedPaths: new Set(), // paths with changes that are not written yet
    pieceSize: 32768, // in bytes; browsers store larger values separately, and lose them if the page dies

    // An in-memory file system that records which files change.
    fileSystem: {
        mount: mount => {
            const root = MEMFS.mount(mount), memoryOperations = root.node_ops;
            const trackChanges = (operation, paths) => (...args) => {
                const before = paths(...args);
                const result = operation(...args);
                for (const path of [...before, ...paths(...args)]) Saves.markChanged(path);
                return result;
            };
            const pathIn = (parent, name) => FS.getPath(parent) + '/' + name;
            root.node_ops = {
                ...memoryOperations,
                mknod: (parent, name, mode, device) => {
                    const node = memoryOperations.mknod(parent, name, mode, device), streamOperations = node.stream_ops;
                    node.node_ops = root.node_ops;
                    if (!FS.isFile(mode)) return node;
                    node.stream_ops = {...streamOperations, write: (stream, ...rest) => (Saves.markChanged(FS.getPath(stream.node)), streamOperations.write(stream, ...rest))};
                    Saves.markChanged(pathIn(parent, name));
                    return node;
                },
                setattr: trackChanges(memoryOperations.setattr, node => [FS.getPath(node)]),
                unlink: trackChanges(memoryOperations.unlink, (parent, name) => [pathIn(parent, name)]),
                rename: trackChanges((node, parent, name) => {
                    const replaced = parent.contents[name];
                    // MEMFS forgets to remove the replaced file from its name table, where it would be found again once
                    // the new file is deleted.
                    if (replaced) FS.hashRemoveNode(replaced);
                    memoryOperations.rename(node, parent, name);
                }, (node, parent, name) => [FS.getPath(node), pathIn(parent, name)]),
            };
            return root;
        },
    },
    markChanged: path => {
        if (path.endsWith('-shm') || Saves.isLoading) return; // "-shm" files are SQLite's shared memory, which SQLite recreates
        // Writes at the end of the frame, so that all its changes are in one transaction.
        if (!Saves.changedPaths.size) queueMicrotask(Saves.writeChanges);
        Saves.changedPaths.add(path);
    },
    // Whether the database has all changes.
    areWritten: () => !Saves.changedPaths.size && [...Saves.storedVersions.values()].every(versions => versions.length === 1),
    splitIntoPieces: path => {
        const found = FS.analyzePath(path).object;
        if (!found || !FS.isFile(found.mode)) return [];
        const bytes = found.usedBytes ? found.contents.subarray(0, found.usedBytes) : new Uint8Array(), last = Saves.storedVersions.get(path)?.slice(-1)[0] ?? [];
        const pieces = [];
        for (let from = 0; from < bytes.length || !from; from += Saves.pieceSize) {
            const piece = bytes.subarray(from, from + Saves.pieceSize), before = last[pieces.length];
            // cmp() is ten times as fast as a comparison in JavaScript, and the accounts have megabytes.
            const isUnchanged = before?.length === piece.length && indexedDB.cmp(before, piece) === 0;
            pieces.push(isUnchanged ? before : piece.slice());
        }
        return pieces;
    },
    // Writes all changed files. evenIfUnchanged: starts a transaction in any case, to find out whether another page has taken over
    writeChanges: evenIfUnchanged => {
        if (!(Saves.changedPaths.size || evenIfUnchanged) || !Saves.database || Saves.isTakenOver) return;
        const paths = [...Saves.changedPaths], newVersions = new Map(paths.map(path => [path, Saves.splitIntoPieces(path)]));
        Saves.changedPaths.clear();
        const onWriteFailure = problem => {
            for (const [path, version] of newVersions) {
                Saves.storedVersions.set(path, Saves.storedVersions.get(path).filter(other => other !== version));
                Saves.changedPaths.add(path);
            }
            if (problem?.name === 'ConstraintError') return Saves.stopPlaying();
            console.log('The browser keeps no saves: ' + problem);
            if (problem?.name !== 'QuotaExceededError') return Saves.reopenDatabase();
            const timeout = new Promise(done => setTimeout(done, 5000)); // deleting may hang while the browser still stores sounds
            Promise.race([Saves.deleteCachedSounds(), timeout]).catch(() => false).then(hasFreedSpace => {
                if (hasFreedSpace) return Saves.writeChanges();
                showNotice('no-room', 'There is no room left on this device: what you win from now on is lost when the page closes. Make room, and play on.');
                setTimeout(Saves.writeChanges, 3000);
            });
        };
        let transaction, problem;
        for (const path of paths) if (!Saves.storedVersions.has(path)) Saves.storedVersions.set(path, [[]]);
        try {
            transaction = Saves.database.transaction('pieces', 'readwrite', {durability: 'strict'});
            transaction.onerror = ({target}) => problem ??= target.error; // in Safari only the request has the error, not the transaction
            transaction.onabort = () => onWriteFailure(problem ?? transaction.error);
            transaction.oncomplete = () => {
                Saves.hasJustReopened = false;
                for (const [path, version] of newVersions) Saves.storedVersions.set(path, Saves.storedVersions.get(path).slice(Math.max(0, Saves.storedVersions.get(path).indexOf(version))));
            };
            const store = transaction.objectStore('pieces'), next = ['page', Saves.pageNumber + 1];
            // If another page has taken over, it has added the next number. Then add() and the whole transaction fail.
            store.add('', next);
            store.delete(next);
            // Stores this page's number again, because storage may have been full when the page claimed it.
            store.put('', ['page', Saves.pageNumber]);
            for (const [path, version] of newVersions) {
                const knownVersions = Saves.storedVersions.get(path);
                Saves.storedVersions.set(path, [...knownVersions, version]);
                version.forEach((piece, i) => knownVersions.every(other => other[i] === piece) || store.put(piece, [path, i]));
                if (knownVersions.some(other => other.length > version.length)) store.delete(IDBKeyRange.bound([path, version.length], [path, []]));
            }
            // Without commit() Chromium loses what is written just before the page closes. With it Firefox would write the rest of the transaction
            // although add() has failed.
            if (!navigator.userAgent.includes('Firefox')) transaction.commit?.();
        } catch (thrown) {
            problem = thrown;
            // abort() discards what was written so far, so that the database never has half of a save.
            transaction ? transaction.abort() : onWriteFailure(problem);
        }
    },

    // Makes room for saves when storage is full: sounds can be downloaded again.
    deleteCachedSounds: async () => {
        const cache = await caches.open('cricket-files'), sounds = (await cache.keys()).filter(({url}) => url.includes('/sounds-'));
        return (await Promise.all(sounds.map(sound => cache.delete(sound)))).includes(true);
    },

    openDatabase: inWindow => new Promise((done, fail) => {
        const opening = inWindow.indexedDB.open('cricket', 1);
        opening.onupgradeneeded = () => opening.result.createObjectStore('pieces');
        opening.onerror = () => fail(opening.error);
        opening.onsuccess = () => {
            // Reopens the database at once, because the next save would otherwise be lost if the page closed right after it.
            opening.result.onclose = ({target}) => target === Saves.database && Saves.reopenDatabase();
            done(opening.result);
        };
    }),
    // Each page that plays takes the next number. From then on writes of pages with lower numbers fail: one of them may have been
    // suspended, or come back from the back/forward cache.
    claimPageNumber: database => new Promise(done => {
        const store = database.transaction('pieces', 'readwrite').objectStore('pieces'), pages = last => IDBKeyRange.bound(['page', -Infinity], ['page', last]);
        store.getAllKeys(pages(Infinity)).onsuccess = ({target}) => {
            Saves.pageNumber = 1 + (target.result.pop()?.[1] ?? 0);
            store.put('', ['page', Saves.pageNumber]);
            store.delete(pages(Saves.pageNumber - 100)); // deletes very old numbers: no suspended page can still have them
        };
        // Also continues if the disk is full, because the saves can still be read.
        store.transaction.oncomplete = store.transaction.onabort = done;
    }),
    // After an iPhone has closed the database, this page cannot open it again, but a new iframe can.
    openDatabaseInFrame: () => {
        Saves.frame?.remove();
        Saves.frame = document.body.appendChild(document.createElement('iframe'));
        Saves.frame.hidden = true;
        return Saves.openDatabase(Saves.frame.contentWindow);
    },
    // Loads all saves into memory, before the game begins.
    loadFiles: async databasePromise => {
        const database = await databasePromise;
        await Saves.claimPageNumber(database);
        // Another page that plays can no longer save, and must stop. It is told first, because reading the saves takes a while.
        Saves.channel?.postMessage(Saves.pageNumber);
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
            Saves.storedVersions.set(path, [pieces]);
        }
        Saves.database = database;
    },
    // iPhones close the database of a page in the background. Nobody knows which writes have succeeded, so all files are written again.
    reopenDatabase: async () => {
        const lost = Saves.database;
        if (!lost) return; // another call is reopening the database
        Saves.database = undefined;
        lost.close();
        if (Saves.hasJustReopened) { // since the database was last reopened, no save has succeeded
            showNotice('not-kept', 'The browser does not keep what you win: it is lost when the page closes. If this device is full, make room, and play on.');
            await new Promise(done => setTimeout(done, 3000));
        }
        Saves.hasJustReopened = true;
        Saves.database = await Saves.openDatabaseInFrame().catch(() => lost);
        const unknownVersion = {length: Infinity};
        for (const path of Saves.storedVersions.keys()) {
            Saves.storedVersions.set(path, [unknownVersion]);
            Saves.changedPaths.add(path);
        }
        Saves.writeChanges();
    },

    // Only one page plays. A second one tells that the first is running, and offers to take over; a reload takes over at once. Over HTTPS
    // this uses the Web Locks API, otherwise the pages ask each other over a BroadcastChannel.
    offerToPlayHere: button => new Promise(done => showMessage('Cricket is running already, in another tab or from your home screen. ' +
        'It goes on here as soon as you close it there.', button, done)),
    becomePlayingPage: async () => {
        // Safari 15.2 has no BroadcastChannel.
        const channel = Saves.channel = window.BroadcastChannel ? new BroadcastChannel('cricket') : {postMessage() {}};
        let shouldTakeOver = performance.getEntriesByType('navigation')[0]?.type === 'reload', isPlaying = false, hasOtherPageAnswered;
        channel.onmessage = ({data}) => {
            if (data === 'who plays?') return void (isPlaying && !Saves.isTakenOver && channel.postMessage('I do'));
            hasOtherPageAnswered = true;
            // Another page has begun to play and sends its number. The numbers are compared here, too, because writeChanges()
            // only notices the other page if the database had room for its number.
            if (data >= Saves.pageNumber) Saves.stopPlaying();
            else Saves.writeChanges(true);
        };
        if (navigator.locks) {
            const requestLock = options => new Promise((claimed, denied) => navigator.locks.request('cricket', options, lock => {
                claimed(Boolean(lock));
                // A promise that is never fulfilled keeps the lock until the page is closed.
                return lock && !Saves.isTakenOver && new Promise(() => {});
            }).catch(denied));
            return await requestLock(shouldTakeOver ? {steal: true} : {ifAvailable: true}) ||
                Promise.race([requestLock({}), Saves.offerToPlayHere('PLAY HERE').then(() => requestLock({steal: true}))]);
        }
        for (let offer; !shouldTakeOver; offer ??= Saves.offerToPlayHere('PLAY HERE').then(() => shouldTakeOver = true)) {
            hasOtherPageAnswered = false;
            channel.postMessage('who plays?');
            await sleep(0.7);
            if (!hasOtherPageAnswered) break;
        }
        isPlaying = true;
        // Older versions of the page write saves only while this entry exists. Removing it stops suspended pages of these versions.
        try {
            localStorage.removeItem('cricket-plays');
        } catch {}
    },
    stopPlaying: () => {
        Saves.isTakenOver = true;
        stopGame('The game goes on in another tab or from your home screen.', 'PLAY HERE');
    },

    mountAndLoad: async () => {
        FS.mkdir(Saves.folder);
        FS.mount(Saves.fileSystem, {}, Saves.folder);
        ENV.XDG_DATA_HOME = Saves.folder;
        await Saves.becomePlayingPage().catch(() => {}); // browsers that block storage also block locks; the game then starts without either
        showMessage('Starting');
        Saves.requestPersistence(false);
        Saves.isLoading = true;
        // Opening the database hangs while another page is suspended in the middle of a write. After 10 seconds the player is told
        // to close that page.
        const timer = setTimeout(Saves.offerToPlayHere, 10000);
        await Saves.loadFiles(Saves.openDatabase(window)).catch(() => Saves.loadFiles(Saves.openDatabaseInFrame())).catch(problem => {
            console.log('The browser opens no database: ' + problem);
            showNotice('no-room', 'This browser keeps nothing for the game, perhaps because the window is private: what you win is lost when the page closes.');
        });
        clearTimeout(timer);
        Saves.isLoading = false;
        Saves.writeChanges(true);
    },
    // Asks the browser for persistent storage. Most browsers decide by themselves; Firefox asks the player, so a notice explains why. Browsers
    // offer this only over HTTPS. An iPhone deletes saves after a week unless the game is on its home screen. The game calls this again once something has been
    // won.
    requestPersistence: async hasWon => {
        const storage = navigator.storage, asksPlayer = navigator.userAgent.includes('Firefox'), isIPhone = navigator.standalone !== undefined;
        if (storage?.persist ? await (asksPlayer ? storage.persisted() : storage.persist()) : navigator.standalone !== false) return;
        // A player without progress needs no notice yet. iPhone players get it at once, because the game on the home screen does not have the
        // saves of the browser.
        if (!hasWon && !isIPhone) return;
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
    Saves.mountAndLoad().then(() => removeRunDependency('saves'));
});
document.addEventListener('visibilitychange', () => Saves.writeChanges(true));
addEventListener('pagehide', () => Saves.writeChanges());
// Safari restores the page from its back/forward cache, but another page may have played since.
addEventListener('pageshow', event => {
    if (!event.persisted) return;
    Saves.isTakenOver = true;
    location.reload();
});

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
            const isSame = before?.length === piece.length && indexedDB.cmp(before, piece) === 0; // every() takes ten times as long, and the accounts have megabytes
            pieces.push(isSame ? before : piece.slice());
        }
        return pieces;
    },
    write: isAsked => { // also whether another page has taken over
        if (!(Saves.changed.size || isAsked) || !Saves.database || Saves.isOver) return;
        const paths = [...Saves.changed], states = new Map(paths.map(path => [path, Saves.piecesOf(path)]));
        Saves.changed.clear();
        const failed = problem => {
            for (const [path, state] of states) {
                Saves.files.set(path, Saves.files.get(path).filter(other => other !== state));
                Saves.changed.add(path);
            }
            if (problem?.name === 'ConstraintError') return Saves.giveUp();
            console.log('The browser keeps no saves: ' + problem);
            if (problem?.name !== 'QuotaExceededError') return Saves.openAgain();
            const patience = new Promise(done => setTimeout(done, 5000)); // where the browser is busy with the sounds itself
            Promise.race([Saves.makeRoom(), patience]).catch(() => false).then(isMade => {
                if (isMade) return Saves.write();
                Tell('no-room', 'There is no room left on this device: what you win from now on is lost when the page closes. Make room, and play on.');
                setTimeout(Saves.write, 3000);
            });
        };
        let transaction, problem;
        for (const path of paths) if (!Saves.files.has(path)) Saves.files.set(path, [[]]);
        try {
            transaction = Saves.database.transaction('pieces', 'readwrite', {durability: 'strict'});
            transaction.onerror = ({target}) => problem ??= target.error; // Safari's transaction itself knows none
            transaction.onabort = () => failed(problem ?? transaction.error);
            transaction.oncomplete = () => {
                Saves.isFailing = false;
                for (const [path, state] of states) Saves.files.set(path, Saves.files.get(path).slice(Math.max(0, Saves.files.get(path).indexOf(state))));
            };
            const store = transaction.objectStore('pieces'), next = ['page', Saves.page + 1];
            store.add('', next); // fails, and all the rest with it, once another page has taken over
            store.delete(next);
            store.put('', ['page', Saves.page]); // there may have been no room for it when this page took over
            for (const [path, state] of states) {
                const possible = Saves.files.get(path);
                Saves.files.set(path, [...possible, state]);
                state.forEach((piece, i) => possible.every(other => other[i] === piece) || store.put(piece, [path, i]));
                if (possible.some(other => other.length > state.length)) store.delete(IDBKeyRange.bound([path, state.length], [path, []]));
            }
            if (!navigator.userAgent.includes('Firefox')) transaction.commit?.(); // after which it overlooks that a request has failed
        } catch (thrown) {
            problem = thrown;
            transaction ? transaction.abort() : failed(problem); // all of it or nothing
        }
    },

    // The sounds that the page keeps can come again; what was won cannot.
    makeRoom: async () => {
        const kept = await caches.open('cricket-files'), sounds = (await kept.keys()).filter(({url}) => url.includes('/sounds-'));
        return (await Promise.all(sounds.map(sound => kept.delete(sound)))).includes(true);
    },

    connect: from => new Promise((done, fail) => {
        const opening = from.indexedDB.open('cricket', 1);
        opening.onupgradeneeded = () => opening.result.createObjectStore('pieces');
        opening.onerror = () => fail(opening.error);
        opening.onsuccess = () => {
            opening.result.onclose = ({target}) => target === Saves.database && Saves.openAgain(); // not only once there is something to save
            done(opening.result);
        };
    }),
    // Each page that plays has a number. From then on none before it can write: it may have slept, or come back from the browser's memory.
    takeOver: database => new Promise(done => {
        const store = database.transaction('pieces', 'readwrite').objectStore('pieces'), pages = last => IDBKeyRange.bound(['page', -Infinity], ['page', last]);
        store.getAllKeys(pages(Infinity)).onsuccess = ({target}) => {
            Saves.page = 1 + (target.result.pop()?.[1] ?? 0);
            store.put('', ['page', Saves.page]);
            store.delete(pages(Saves.page - 100)); // no page sleeps that long
        };
        store.transaction.oncomplete = store.transaction.onabort = done; // no room: what is there can be read all the same
    }),
    // Once an iPhone has taken the database away, this page itself never gets one again, but a new frame within it does.
    connectAnew: () => {
        Saves.frame?.remove();
        Saves.frame = document.body.appendChild(document.createElement('iframe'));
        Saves.frame.hidden = true;
        return Saves.connect(Saves.frame.contentWindow);
    },
    // Into memory, before the game begins.
    read: async connecting => {
        const database = await connecting;
        await Saves.takeOver(database);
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
    // iPhones take the database away from a page that sleeps. What has reached it last is not known then, so all is written anew.
    openAgain: async () => {
        const lost = Saves.database;
        if (!lost) return; // it is being opened
        Saves.database = undefined;
        lost.close();
        if (Saves.isFailing) { // that did not help
            Tell('not-kept', 'The browser does not keep what you win: it is lost when the page closes. If this device is full, make room, and play on.');
            await new Promise(done => setTimeout(done, 3000));
        }
        Saves.isFailing = true;
        Saves.database = await Saves.connectAnew().catch(() => lost);
        const anything = {length: Infinity};
        for (const path of Saves.files.keys()) {
            Saves.files.set(path, [anything]);
            Saves.changed.add(path);
        }
        Saves.write();
    },

    // Whoever opens a second page reads that the first one plays, and may go on here at once; who loads a page anew does so unasked. Over
    // HTTPS the browser itself knows who plays; without it, pages ask each other.
    wait: button => new Promise(done => tell('Cricket is running already, in another tab or from your home screen. ' +
        'It goes on here as soon as you close it there.', button, done)),
    claim: async () => {
        const channel = Saves.channel = window.BroadcastChannel ? new BroadcastChannel('cricket') : {postMessage() {}}; // Safari 15.2
        let isWanted = performance.getEntriesByType('navigation')[0]?.type === 'reload', isPlaying = false, isAnswered;
        channel.onmessage = ({data}) => {
            if (data === 'who plays?') return void (isPlaying && !Saves.isOver && channel.postMessage('I do'));
            isAnswered = true;
            Saves.write(true);
        };
        if (navigator.locks) {
            const claim = options => new Promise((claimed, denied) => navigator.locks.request('cricket', options, lock => {
                claimed(Boolean(lock));
                return lock && !Saves.isOver && new Promise(() => {}); // until the page is gone
            }).catch(denied));
            return await claim(isWanted ? {steal: true} : {ifAvailable: true}) ||
                Promise.race([claim({}), Saves.wait('PLAY HERE').then(() => claim({steal: true}))]);
        }
        for (let wish; !isWanted; wish ??= Saves.wait('PLAY HERE').then(() => isWanted = true)) {
            isAnswered = false;
            channel.postMessage('who plays?');
            await pause(0.7);
            if (!isAnswered) break;
        }
        isPlaying = true;
        try { // a sleeping page of an older version knows no numbers: it writes if it still finds here what it has left
            localStorage.removeItem('cricket-plays');
        } catch {}
    },
    giveUp: () => {
        Saves.isOver = true;
        halt('The game goes on in another tab or from your home screen.', 'PLAY HERE');
    },

    open: async () => {
        FS.mkdir(Saves.folder);
        FS.mount(Saves.type, {}, Saves.folder);
        ENV.XDG_DATA_HOME = Saves.folder;
        await Saves.claim().catch(() => {}); // where pages may keep nothing, they may not claim anything either
        tell('Starting');
        Saves.ask(false);
        Saves.isLoading = true;
        const patience = setTimeout(Saves.wait, 10000); // a page that was stopped while it wrote holds up all others
        await Saves.read(Saves.connect(window)).catch(() => Saves.read(Saves.connectAnew())).catch(problem => {
            console.log('The browser opens no database: ' + problem);
            Tell('no-room', 'This browser keeps nothing for the game, perhaps because the window is private: what you win is lost when the page closes.');
        });
        clearTimeout(patience);
        Saves.isLoading = false;
        Saves.write(true);
        Saves.channel?.postMessage('I do');
    },
    // Kept until the player deletes it, not only until the phone is short of room. Most browsers decide by themselves; Firefox asks the
    // player, who should know why. Without HTTPS nobody can ask for that, and an iPhone forgets after a week what is not on its home screen.
    // The game calls this again once something has been won.
    ask: async hasWon => {
        const keeps = navigator.storage, asksPlayer = navigator.userAgent.includes('Firefox'), isPhone = navigator.standalone !== undefined;
        if (keeps?.persist ? await (asksPlayer ? keeps.persisted() : keeps.persist()) : navigator.standalone !== false) return;
        if (!hasWon && !isPhone) return; // there is nothing to lose yet. But on an iPhone's home screen one begins anew, so better at once
        const told = 'cricket-knows-that-saves-may-go';
        try {
            if (localStorage.getItem(told)) return;
            localStorage.setItem(told, 'yes');
        } catch {}
        if (asksPlayer) {
            Tell('asks', 'Your browser will now ask whether the game may store data. Allow it, and what you have won stays.');
            await new Promise(done => setTimeout(done, 5000));
            if (await keeps.persist()) return Tell('asks');
            Tell('asks');
        }
        Tell('may-go', 'To keep what you win, put the game on your home screen and play it there. This browser may forget it one day, and a private window always does.');
    },
};

Module['preRun'] = [].concat(Module['preRun'] ?? [], () => {
    addRunDependency('saves');
    Saves.open().then(() => removeRunDependency('saves'));
});
document.addEventListener('visibilitychange', () => Saves.write(true));
addEventListener('pagehide', () => Saves.write());
// Safari shows the page as it was when one goes back to it, but others may have played since.
addEventListener('pageshow', event => {
    if (!event.persisted) return;
    Saves.isOver = true;
    location.reload();
});

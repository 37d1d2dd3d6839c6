// What makes the page feel like a phone's game: nothing of the browser gets in the way, and what the phone can do reaches the game.
// Surroundings_Browser.cpp has the other side.

// Tells the player something in plain words, each kind once; without a text it goes away.
function Tell(kind, text) {
    document.getElementById('told-' + kind)?.remove();
    Tell.known ??= new Set();
    if (!text || Tell.known.has(kind)) return;
    Tell.known.add(kind);
    const box = document.body.appendChild(document.createElement('div')), look = box.appendChild(document.createElement('div'));
    box.id = 'told-' + kind;
    box.setAttribute('role', 'alert');
    box.style.cssText = 'position:fixed;inset:0;z-index:10;display:flex;justify-content:center;align-items:flex-start;padding:6px;' +
        'font:500 14px/1.3 Roboto,sans-serif;color:#fff;pointer-events:none';
    look.style.cssText = 'max-width:820px;padding:7px 14px;border:2px solid #ffc82e;border-radius:10px;background:#16305c';
    look.textContent = text;
    const since = performance.now(), go = event => { // touches reach the game below, and the first one after it could be read takes it away
        if (event && (performance.now() - since < 4000 || look.contains(event.target))) return;
        box.remove();
        removeEventListener('pointerdown', go, true);
    };
    addEventListener('pointerdown', go, true);
    look.addEventListener('click', () => go());
    setTimeout(go, 20000);
    return look;
}

var Phone = {
    isTouched: matchMedia('(pointer: coarse)').matches,
    canvas: () => Module['canvas'],
    runs: () => typeof _PressBack !== 'undefined' && calledRun && !ABORT,

    // --- The browser's own gestures
    still: () => {
        const look = document.createElement('style');
        look.textContent = 'html,body{position:fixed;inset:0;overflow:hidden;overscroll-behavior:none;touch-action:none;-webkit-user-select:none;user-select:none;' +
            '-webkit-touch-callout:none;-webkit-tap-highlight-color:transparent}#canvas{touch-action:none;outline:none}' +
            '#writing{position:fixed;top:0;left:0;width:60%;height:24px;opacity:0;font-size:16px;border:0;pointer-events:none;-webkit-user-select:text;user-select:text}' +
            '#turn{display:none;position:fixed;inset:0;z-index:9;align-items:center;justify-content:center;text-align:center;padding:48px;' +
            'font:600 22px/1.4 Roboto,sans-serif;color:#fff;background:#0c1a30}@media (orientation:portrait) and (pointer:coarse){#turn{display:flex}}';
        document.head.append(look);
        const turn = document.body.appendChild(document.createElement('div'));
        turn.id = 'turn';
        turn.textContent = 'Turn your phone on its side to play. If the picture does not turn with it, allow that in the settings of your phone.';
        for (const event of ['contextmenu', 'gesturestart', 'gesturechange', 'selectstart', 'dragstart'])
            document.addEventListener(event, e => e.target.id === 'writing' || e.preventDefault());
        document.addEventListener('touchmove', e => e.touches.length > 1 && e.cancelable && e.preventDefault(), {passive: false});
    },

    // --- The back gesture. A browser leaves out steps that were made before a touch, so each touch sees that enough are there.
    steps: history.state?.cricket ?? 0,
    keepSteps: () => {
        while (Phone.steps < 8) history.pushState({cricket: ++Phone.steps}, '');
    },
    stepped: ({state}) => {
        const steps = state?.cricket ?? 0, isBack = steps < Phone.steps;
        Phone.steps = steps;
        if (isBack) Phone.back();
    },
    back: () => {
        if (document.activeElement === Phone.field) return Phone.field.blur(); // closes the keyboard, as on any phone
        if (Phone.runs()) _PressBack();
        else history.go(-Phone.steps - 1); // there is nothing to go back to in here
    },

    // --- The whole screen, lying. Whoever leaves it has made the back gesture.
    fill: () => {
        const page = document.documentElement;
        if (!Phone.isTouched || document.fullscreenElement || !page.requestFullscreen || matchMedia('(display-mode: fullscreen)').matches) return;
        page.requestFullscreen({navigationUI: 'hide'}).then(() => screen.orientation?.lock?.('landscape')).catch(() => {});
    },
    filled: () => { // other tabs take the whole screen away, too: just before they hide the page, or when it comes back
        const turned = Phone.turned;
        if (document.fullscreenElement || performance.now() - turned < 1000) return;
        setTimeout(() => {
            if (!document.fullscreenElement && turned === Phone.turned) Phone.back();
        }, 300);
    },

    // --- Sound may begin with a touch, and ends in the background.
    sounds: () => typeof AL === 'undefined' ? [] : Object.values(AL.contexts ?? {}).map(context => context.audioCtx).filter(sound => sound.state !== 'closed'),
    hear: () => {
        for (const sound of Phone.sounds()) if (sound.state !== 'running' && document.visibilityState === 'visible') sound.resume().catch(() => {});
    },
    upright: matchMedia('(orientation: portrait) and (pointer: coarse)'),
    turned: -Infinity, // when the page was last hidden or seen again
    seen: () => {
        Phone.turned = performance.now();
        const isHidden = document.visibilityState === 'hidden';
        if (Phone.runs()) _ComeAndGo(isHidden); // no frame comes any more in which the game would hear of it
        Saves.write();
        for (const sound of Phone.sounds()) isHidden ? sound.suspend() : sound.resume().catch(() => {});
        if (!isHidden && Phone.isAwake) Phone.keepAwake(true);
    },

    keepAwake: async isAwake => {
        Phone.isAwake = isAwake;
        const lock = Phone.lock;
        Phone.lock = undefined;
        if (lock) lock.then(held => held?.release());
        if (isAwake) Phone.lock = navigator.wakeLock?.request('screen').catch(() => undefined);
    },

    // A page of its own. A browser that opens none by itself does so for a touch.
    open: address => {
        const page = address.startsWith('https:') ? open(address, '_blank') : null;
        if (page) return page.opener = null;
        const link = document.createElement('a');
        Object.assign(link, {href: address, target: '_blank', rel: 'noopener', textContent: 'Touch here to open ' + address.split('?')[0]});
        if (!address.startsWith('https:')) return link.click();
        link.style.cssText = 'color:#ffc82e;pointer-events:auto';
        Tell.known?.delete('link');
        Tell('link', ' ').replaceChildren(link);
    },

    // --- What a camera or round corners take
    cover: () => {
        if (!Phone.runs()) return;
        Phone.corners ??= document.body.appendChild(document.createElement('div'));
        Phone.corners.style.cssText = 'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)';
        const edges = getComputedStyle(Phone.corners), pixels = edge => parseFloat(edges['padding' + edge]) * devicePixelRatio || 0;
        _Cover(pixels('Left'), pixels('Bottom') / 3, pixels('Right'), pixels('Top')); // a home bar is thin, and pages leave a margin of their own
    },

    // --- Writing. The phone's keyboard needs a field of the page; the player sees the game's own, which moves above the keyboard.
    write: (text, most, bottom, isSelected) => {
        Phone.most = most;
        Phone.isWriting = true;
        Phone.field.value = text;
        Phone.field.focus({preventScroll: true});
        Phone.field.setSelectionRange(isSelected ? 0 : text.length, text.length);
        Phone.bottom = bottom / devicePixelRatio;
        Phone.tapped = performance.now(); // a slow phone answers late
        Phone.lift();
    },
    tapped: -Infinity,
    lift: () => { // a keyboard takes up to two thirds of a lying phone, and not every browser tells how much
        const height = innerHeight, free = Phone.isTouched ? Math.min(height * 0.36, visualViewport?.height ?? height) : height;
        clearTimeout(Phone.rests);
        if (Phone.isHeld) return; // what the finger touches stays under it, and under the second tap of those who tap twice
        const soon = Phone.tapped + 350 - performance.now();
        if (soon > 0) return void (Phone.rests = setTimeout(Phone.lift, soon));
        const way = Phone.isWriting ? Math.max(0, Phone.bottom + 8 - free) : 0;
        Phone.canvas().style.transform = way ? `translateY(${-way}px)` : '';
        if (!way) scrollTo(0, 0);
    },
    written: () => {
        const letters = [...Phone.field.value];
        if (letters.length > Phone.most) Phone.field.value = letters.slice(0, Phone.most).join('');
        withStackSave(() => _TakeWritten(stringToUTF8OnStack(Phone.field.value)));
    },
    endWriting: () => {
        Phone.isWriting = false;
        Phone.field.blur();
        Phone.lift();
    },

    touched: event => {
        Phone.isHeld = event.touches?.length > 0;
        setTimeout(Phone.lift); // once the game has heard of it
        if (event.type === 'touchstart') return;
        if (event.changedTouches) Phone.tapped = performance.now();
        Phone.keepSteps();
        Phone.hear();
        const touch = event.changedTouches?.[0];
        if (!touch || !Phone.runs()) return;
        const place = Phone.canvas().getBoundingClientRect();
        if (_WritesAt((touch.clientX - place.left) * devicePixelRatio, (place.bottom - touch.clientY) * devicePixelRatio)) {
            Phone.field.blur(); // opens the keyboard again if the player has closed it
            Phone.field.focus({preventScroll: true}); // some phones allow it only now, not in the game's next frame
        } else
            Phone.fill();
    },

    begin: () => {
        Phone.still();
        Phone.field = document.body.appendChild(document.createElement('input'));
        Object.assign(Phone.field, {id: 'writing', type: 'text', autocomplete: 'off', enterKeyHint: 'done', tabIndex: -1});
        Phone.field.setAttribute('aria-label', 'Writing');
        Phone.field.addEventListener('input', Phone.written);
        Phone.field.addEventListener('blur', () => setTimeout(() => {
            if (Phone.isWriting && document.activeElement !== Phone.field && document.hasFocus() && Phone.runs()) _EndWriting();
        }, 100));
        for (const event of ['keydown', 'keyup', 'keypress']) Phone.field.addEventListener(event, e => {
            e.stopPropagation(); // else each letter would come twice
            if (event === 'keydown' && !e.isComposing && (e.key === 'Enter' || e.key === 'Escape')) Phone.field.blur();
        });
        for (const event of ['touchstart', 'touchend', 'touchcancel', 'mouseup', 'keydown']) document.addEventListener(event, Phone.touched, true);
        addEventListener('popstate', Phone.stepped);
        document.addEventListener('fullscreenchange', Phone.filled);
        document.addEventListener('visibilitychange', Phone.seen);
        Phone.upright.addEventListener('change', () => Phone.runs() && _LookAway(Phone.upright.matches));
        // Also where a phone is turned by half and its notch changes sides, which leaves the size as it was.
        for (const event of ['resize', 'orientationchange']) addEventListener(event, () => requestAnimationFrame(Phone.cover));
        visualViewport?.addEventListener('resize', Phone.lift);
        Module['postRun'] = [].concat(Module['postRun'] ?? [], Phone.cover);
    },
};
Phone.begin();

// Makes the page feel like an app: switches off the browser's gestures, and connects the phone's features with the game.
// DeviceFeatures_Browser.cpp has the game's side.

// Shows a notice above the game, but each kind only once. Without a text it removes the notice of that kind.
function showNotice(kind, text) {
    document.getElementById('notice-' + kind)?.remove();
    showNotice.shownKinds ??= new Set();
    if (!text || showNotice.shownKinds.has(kind)) return;
    showNotice.shownKinds.add(kind);
    const box = document.body.appendChild(document.createElement('div')), panel = box.appendChild(document.createElement('div'));
    box.id = 'notice-' + kind;
    box.setAttribute('role', 'alert');
    box.style.cssText = 'position:fixed;inset:0;z-index:10;display:flex;justify-content:center;align-items:flex-start;padding:6px;' +
        'font:500 14px/1.3 Roboto,sans-serif;color:#fff;pointer-events:none';
    panel.style.cssText = 'max-width:820px;padding:7px 14px;border:2px solid #ffc82e;border-radius:10px;background:#16305c';
    panel.textContent = text;
    // The notice does not block touches of the game; after 4 seconds the next touch removes it.
    const shownAt = performance.now(), dismiss = event => {
        if (event && (performance.now() - shownAt < 4000 || panel.contains(event.target))) return;
        box.remove();
        removeEventListener('pointerdown', dismiss, true);
    };
    addEventListener('pointerdown', dismiss, true);
    panel.addEventListener('click', () => dismiss());
    setTimeout(dismiss, 20000);
    return panel;
}

var Phone = {
    hasTouchScreen: matchMedia('(pointer: coarse)').matches,
    canvas: () => Module['canvas'],
    isGameRunning: () => typeof _PressEscape !== 'undefined' && calledRun && !ABORT,

    // --- The browser's own gestures
    suppressBrowserGestures: () => {
        const style = document.createElement('style');
        style.textContent = 'html,body{position:fixed;inset:0;overflow:hidden;overscroll-behavior:none;touch-action:none;-webkit-user-select:none;user-select:none;' +
            '-webkit-touch-callout:none;-webkit-tap-highlight-color:transparent}#canvas{touch-action:none;outline:none}' +
            '#writing{position:fixed;top:0;left:0;width:60%;height:24px;opacity:0;font-size:16px;border:0;pointer-events:none;-webkit-user-select:text;user-select:text}' +
            '#turn{display:none;position:fixed;inset:0;z-index:9;flex-direction:column;align-items:center;justify-content:center;gap:32px;' +
            'text-align:center;padding:48px;font:600 22px/1.4 Roboto,sans-serif;color:#fff;background:#0c1a30}' +
            '#turn::before{content:"";width:52px;height:96px;border:5px solid #ffc82e;border-radius:12px;animation:turn 2.5s ease-in-out infinite}' +
            '@keyframes turn{0%,25%{transform:none}65%,100%{transform:rotate(-90deg)}}' +
            '@media (prefers-reduced-motion:reduce){#turn::before{animation:none;transform:rotate(-90deg)}}' +
            '@media (orientation:portrait) and (pointer:coarse){#turn{display:flex}}';
        document.head.append(style);
        const turn = document.body.appendChild(document.createElement('div'));
        turn.id = 'turn';
        turn.textContent = 'Turn your phone on its side to play. If the picture does not turn with it, allow that in the settings of your phone.';
        for (const event of ['contextmenu', 'gesturestart', 'gesturechange', 'selectstart', 'dragstart'])
            document.addEventListener(event, e => e.target.id === 'writing' || e.preventDefault());
        document.addEventListener('touchmove', e => e.touches.length > 1 && e.cancelable && e.preventDefault(), {passive: false});
    },

    // --- The back gesture. It goes back in the browser's history, so the page adds history entries of its own. Browsers skip entries that were
    // added without a touch, so each touch refills them.
    historyDepth: history.state?.cricket ?? 0,
    padHistory: () => {
        while (Phone.historyDepth < 8) history.pushState({cricket: ++Phone.historyDepth}, '');
    },
    onPopState: ({state}) => {
        const historyDepth = state?.cricket ?? 0, isBack = historyDepth < Phone.historyDepth;
        Phone.historyDepth = historyDepth;
        if (isBack) Phone.goBack();
    },
    goBack: () => {
        if (document.activeElement === Phone.inputElement) return Phone.inputElement.blur(); // closes the keyboard
        if (Phone.isGameRunning()) _PressEscape();
        else history.go(-Phone.historyDepth - 1); // leaves the page if the game has stopped
    },

    // --- Full screen in landscape. Leaving it counts as the back gesture.
    enterFullScreen: () => {
        const page = document.documentElement;
        if (!Phone.hasTouchScreen || document.fullscreenElement || !page.requestFullscreen || matchMedia('(display-mode: fullscreen)').matches) return;
        page.requestFullscreen({navigationUI: 'hide'}).then(() => screen.orientation?.lock?.('landscape')).catch(() => {});
    },
    // Switching tabs also ends full screen, just before the page is hidden or when it is shown again; this must not count as the back
    // gesture.
    onFullScreenChange: () => {
        const visibilityChangedAt = Phone.visibilityChangedAt;
        if (document.fullscreenElement || performance.now() - visibilityChangedAt < 1000) return;
        setTimeout(() => {
            if (!document.fullscreenElement && visibilityChangedAt === Phone.visibilityChangedAt) Phone.goBack();
        }, 300);
    },

    // --- Sound. Browsers allow it only after a touch. The page stops it while it is in the background.
    audioContexts: () => typeof AL === 'undefined' ? [] : Object.values(AL.contexts ?? {}).map(context => context.audioCtx).filter(sound => sound.state !== 'closed'),
    resumeAudio: () => {
        for (const sound of Phone.audioContexts()) if (sound.state !== 'running' && document.visibilityState === 'visible') sound.resume().catch(() => {});
    },
    portraitQuery: matchMedia('(orientation: portrait) and (pointer: coarse)'),
    visibilityChangedAt: -Infinity, // in milliseconds since the page was loaded
    onVisibilityChange: () => {
        Phone.visibilityChangedAt = performance.now();
        const isHidden = document.visibilityState === 'hidden';
        // Called directly, because a hidden page gets no more frames in which the game could notice that it is hidden.
        if (Phone.isGameRunning()) _OnVisibilityChange(isHidden);
        Saves.writeChanges();
        for (const sound of Phone.audioContexts()) isHidden ? sound.suspend() : sound.resume().catch(() => {});
        if (!isHidden && Phone.isScreenKeptOn) Phone.keepScreenOn(true);
    },

    keepScreenOn: async isWanted => {
        Phone.isScreenKeptOn = isWanted;
        const lock = Phone.wakeLock;
        Phone.wakeLock = undefined;
        if (lock) lock.then(held => held?.release());
        if (isWanted) Phone.wakeLock = navigator.wakeLock?.request('screen').catch(() => undefined);
    },

    // Opens a link in a new tab. If the browser blocks that, it shows a link to touch.
    openLink: address => {
        const page = address.startsWith('https:') ? open(address, '_blank') : null;
        if (page) return page.opener = null;
        const link = document.createElement('a');
        Object.assign(link, {href: address, target: '_blank', rel: 'noopener', textContent: 'Touch here to open ' + address.split('?')[0]});
        if (!address.startsWith('https:')) return link.click();
        link.style.cssText = 'color:#ffc82e;pointer-events:auto';
        showNotice.shownKinds?.delete('link');
        showNotice('link', ' ').replaceChildren(link);
    },

    // --- The safe area: without camera notch and round corners
    reportSafeArea: () => {
        if (!Phone.isGameRunning()) return;
        Phone.safeAreaProbe ??= document.body.appendChild(document.createElement('div'));
        Phone.safeAreaProbe.style.cssText = 'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)';
        const style = getComputedStyle(Phone.safeAreaProbe), pixels = edge => parseFloat(style['padding' + edge]) * devicePixelRatio || 0;
        // Only a third of the bottom edge is left free: the home indicator is thin, and the game's pages have margins.
        _SetSafeArea(pixels('Left'), pixels('Bottom') / 3, pixels('Right'), pixels('Top'));
    },

    // --- Text input. The phone's keyboard needs an input element. The player sees the game's own field, which moves above the keyboard.
    startTextInput: (text, maxLength, bottom, isSelected) => {
        Phone.maxTextLength = maxLength;
        Phone.isTextInputActive = true;
        Phone.inputElement.value = text;
        Phone.inputElement.focus({preventScroll: true});
        Phone.inputElement.setSelectionRange(isSelected ? 0 : text.length, text.length);
        Phone.textFieldBottom = bottom / devicePixelRatio;
        // On a slow phone the text input starts long after the tap. Its start counts as the tap's end, because a second tap may follow.
        Phone.lastTouchEndAt = performance.now();
        Phone.moveCanvasAboveKeyboard();
    },
    lastTouchEndAt: -Infinity,
    moveCanvasAboveKeyboard: () => { // a keyboard covers up to two thirds of a phone in landscape, and not every browser reports its height
        const height = innerHeight, visibleHeight = Phone.hasTouchScreen ? Math.min(height * 0.36, visualViewport?.height ?? height) : height;
        clearTimeout(Phone.canvasMoveTimer);
        if (Phone.hasFingerOnScreen) return; // the canvas must not move under a finger, nor between the taps of a double tap
        const delay = Phone.lastTouchEndAt + 350 - performance.now();
        if (delay > 0) return void (Phone.canvasMoveTimer = setTimeout(Phone.moveCanvasAboveKeyboard, delay));
        const offset = Phone.isTextInputActive ? Math.max(0, Phone.textFieldBottom + 8 - visibleHeight) : 0;
        Phone.canvas().style.transform = offset ? `translateY(${-offset}px)` : '';
        if (!offset) scrollTo(0, 0);
    },
    onTextInput: () => {
        const letters = [...Phone.inputElement.value];
        if (letters.length > Phone.maxTextLength) Phone.inputElement.value = letters.slice(0, Phone.maxTextLength).join('');
        withStackSave(() => _OnTextInput(stringToUTF8OnStack(Phone.inputElement.value)));
    },
    endTextInput: () => {
        Phone.isTextInputActive = false;
        Phone.inputElement.blur();
        Phone.moveCanvasAboveKeyboard();
    },

    onTouch: event => {
        Phone.hasFingerOnScreen = event.touches?.length > 0;
        setTimeout(Phone.moveCanvasAboveKeyboard); // this runs later, because the game must handle the touch first
        if (event.type === 'touchstart') return;
        if (event.changedTouches) Phone.lastTouchEndAt = performance.now();
        Phone.padHistory();
        Phone.resumeAudio();
        const touch = event.changedTouches?.[0];
        if (!touch || !Phone.isGameRunning()) return;
        const area = Phone.canvas().getBoundingClientRect();
        if (_IsTextFieldAt((touch.clientX - area.left) * devicePixelRatio, (area.bottom - touch.clientY) * devicePixelRatio)) {
            Phone.inputElement.blur(); // so that focus() opens the keyboard again if the player has closed it
            // Some phones open the keyboard only within the touch event, not in the game's next frame.
            Phone.inputElement.focus({preventScroll: true});
        } else
            Phone.enterFullScreen();
    },

    start: () => {
        Phone.suppressBrowserGestures();
        Phone.inputElement = document.body.appendChild(document.createElement('input'));
        Object.assign(Phone.inputElement, {id: 'writing', type: 'text', autocomplete: 'off', enterKeyHint: 'done', tabIndex: -1});
        Phone.inputElement.setAttribute('aria-label', 'Writing');
        Phone.inputElement.addEventListener('input', Phone.onTextInput);
        Phone.inputElement.addEventListener('blur', () => setTimeout(() => {
            if (Phone.isTextInputActive && document.activeElement !== Phone.inputElement && document.hasFocus() && Phone.isGameRunning()) _OnTextInputEnd();
        }, 100));
        for (const event of ['keydown', 'keyup', 'keypress']) Phone.inputElement.addEventListener(event, e => {
            e.stopPropagation(); // keys do not reach the game, which gets the letters from the input element
            if (event === 'keydown' && !e.isComposing && (e.key === 'Enter' || e.key === 'Escape')) Phone.inputElement.blur();
        });
        for (const event of ['touchstart', 'touchend', 'touchcancel', 'mouseup', 'keydown']) document.addEventListener(event, Phone.onTouch, true);
        addEventListener('popstate', Phone.onPopState);
        document.addEventListener('fullscreenchange', Phone.onFullScreenChange);
        document.addEventListener('visibilitychange', Phone.onVisibilityChange);
        Phone.portraitQuery.addEventListener('change', () => Phone.isGameRunning() && _OnPortraitChange(Phone.portraitQuery.matches));
        // A turn by 180 degrees moves the notch to the other side, but sends no resize event.
        for (const event of ['resize', 'orientationchange']) addEventListener(event, () => requestAnimationFrame(Phone.reportSafeArea));
        visualViewport?.addEventListener('resize', Phone.moveCanvasAboveKeyboard);
        Module['postRun'] = [].concat(Module['postRun'] ?? [], Phone.reportSafeArea);
    },
};
Phone.start();

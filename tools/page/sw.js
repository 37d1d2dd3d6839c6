'use strict';
// The service worker: starts the page without a network. Each version of it lists the files that belong together. A new version is cached
// beside the old one, and is used from the next start on, once all its files are there.
const PageFile = /*page*/null, Files = /*names*/null, FolderUrl = new URL('.', location.href).href;
const hashInName = name => /-([0-9a-f]{12})\./.exec(name)?.[1];

// Checks a file against the hash in its name, because a host that is being updated may send another file or half of one without an error. The
// HTML page has no such check, because some hosts insert or compress lines in it. Its last line tells whether it is complete.
async function isIntact(name, file) {
    if (name === PageFile) return (await file.text()).includes(`<template>${PageFile}`);
    const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()));
    return hashInName(name) === [...digest.subarray(0, 6)].map(byte => byte.toString(16).padStart(2, '0')).join('');
}
async function download(name, cache) {
    const reply = await fetch(name, {cache}), file = await reply.blob();
    if (!reply.ok || (hashInName(name) && !await isIntact(name, file))) throw new Error(name + ' does not come');
    // Copies the response without its redirection: some hosts redirect page.html to page, and browsers refuse to open redirected
    // responses from a cache.
    return new Response(file);
}
async function cacheAllFiles() {
    const cache = await caches.open('cricket-files');
    for (const name of [PageFile, ...Files]) {
        const before = hashInName(name) && await cache.match(name);
        if (before && await isIntact(name, before)) continue;
        const file = await download(name, hashInName(name) ? 'default' : 'no-cache').catch(() => download(name, 'reload'));
        await cache.put(name, file).catch(problem => {
            // The phone's storage may be full; without cached sounds the game still starts, but is silent when offline.
            if (!name.startsWith('sounds-')) throw problem;
        });
    }
    // server.txt has the game server's address. The page always requests it from the host, and uses the cached one only if it knows no earlier address.
    const server = await fetch('server.txt', {cache: 'no-store'});
    if (server.status >= 500) throw new Error('The host does not tell at which server one plays');
    await cache.put('server.txt', new Response(server.ok ? await server.blob() : ''));
    await cache.put('newest', await cache.match(PageFile));
}

self.addEventListener('install', event => event.waitUntil(cacheAllFiles()));
self.addEventListener('message', event => event.waitUntil(cacheAllFiles())); // the page sends a message if it finds the cache empty
self.addEventListener('activate', event => event.waitUntil((async () => {
    const cache = await caches.open('cricket-files'), wanted = ['newest', 'server.txt', PageFile, ...Files].map(name => FolderUrl + name);
    for (const {url} of await cache.keys()) {
        const isOurs = url.slice(0, url.lastIndexOf('/') + 1) === FolderUrl; // other versions may be installed in other folders
        if (isOurs && !wanted.includes(url)) await cache.delete(url);
    }
})()));
self.addEventListener('fetch', event => {
    const address = event.request.url.split('?')[0], name = address.slice(FolderUrl.length);
    if (event.request.method !== 'GET' || !address.startsWith(FolderUrl)) return;
    const file = event.request.mode === 'navigate' && ['', 'index.html'].includes(name) ? 'newest' : Files.includes(name) ? name : null;
    if (file) event.respondWith(caches.open('cricket-files').then(cache => cache.match(file)).then(reply => reply ?? fetch(event.request)));
});

'use strict';
// The service worker: starts the page without a network. Each version of it lists the files that belong together. A new version is cached
// beside the old one, and is used from the next start on, once all its files are there.
const Page = /*page*/null, Files = /*names*/null, folder = new URL('.', location.href).href;
const hashOf = name => /-([0-9a-f]{12})\./.exec(name)?.[1];

// Checks a file against the hash in its name: while a host is being updated, it may send another file or half of one without an error. Some
// hosts change the page itself (they insert or compress lines), so it is recognised by its last line.
async function isIntact(name, file) {
    if (name === Page) return (await file.text()).includes(`<template>${Page}`);
    const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()));
    return hashOf(name) === [...digest.subarray(0, 6)].map(byte => byte.toString(16).padStart(2, '0')).join('');
}
async function download(name, cache) {
    const reply = await fetch(name, {cache}), file = await reply.blob();
    if (!reply.ok || (hashOf(name) && !await isIntact(name, file))) throw new Error(name + ' does not come');
    return new Response(file); // a new Response, as some hosts redirect page.html to page, and browsers refuse redirected responses for a navigation
}
async function cacheAll() {
    const cache = await caches.open('cricket-files');
    for (const name of [Page, ...Files]) {
        const before = hashOf(name) && await cache.match(name);
        if (before && await isIntact(name, before)) continue;
        const file = await download(name, hashOf(name) ? 'default' : 'no-cache').catch(() => download(name, 'reload'));
        await cache.put(name, file).catch(problem => {
            if (!name.startsWith('sounds-')) throw problem; // the phone may be full: then the game is silent without a network
        });
    }
    // The page requests this file itself, and reads it here if it has never had an answer.
    const server = await fetch('server.txt', {cache: 'no-store'});
    if (server.status >= 500) throw new Error('The host does not tell at which server one plays');
    await cache.put('server.txt', new Response(server.ok ? await server.blob() : ''));
    await cache.put('newest', await cache.match(Page));
}

self.addEventListener('install', event => event.waitUntil(cacheAll()));
self.addEventListener('message', event => event.waitUntil(cacheAll())); // the page has found that the cache is empty
self.addEventListener('activate', event => event.waitUntil((async () => {
    const cache = await caches.open('cricket-files'), wanted = ['newest', 'server.txt', Page, ...Files].map(name => folder + name);
    for (const {url} of await cache.keys()) {
        const isOurs = url.slice(0, url.lastIndexOf('/') + 1) === folder; // other versions may be installed in other folders
        if (isOurs && !wanted.includes(url)) await cache.delete(url);
    }
})()));
self.addEventListener('fetch', event => {
    const address = event.request.url.split('?')[0], name = address.slice(folder.length);
    if (event.request.method !== 'GET' || !address.startsWith(folder)) return;
    const file = event.request.mode === 'navigate' && ['', 'index.html'].includes(name) ? 'newest' : Files.includes(name) ? name : null;
    if (file) event.respondWith(caches.open('cricket-files').then(cache => cache.match(file)).then(reply => reply ?? fetch(event.request)));
});

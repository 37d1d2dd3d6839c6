'use strict';
// Begins the page without a network. Each version of it names the files that belong together. A new one is laid beside the old
// one, and once all its files are there the page begins with it the next time.
const Page = /*page*/null, Files = /*names*/null, folder = new URL('.', location.href).href;
const digitsOf = name => /-([0-9a-f]{12})\./.exec(name)?.[1];

// Most names tell what is in the file. A host that is still being filled may send another page in its place, or half of it, and
// call that fine. Into the page itself some hosts put lines of their own, others squeeze it, so it is known by its last words.
async function isTrue(name, file) {
    if (name === Page) return (await file.text()).includes(`<template>${Page}`);
    const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()));
    return digitsOf(name) === [...digest.subarray(0, 6)].map(byte => byte.toString(16).padStart(2, '0')).join('');
}
async function bring(name, cache) {
    const reply = await fetch(name, {cache}), file = await reply.blob();
    if (!reply.ok || (digitsOf(name) && !await isTrue(name, file))) throw new Error(name + ' does not come');
    return new Response(file); // some hosts lead from page.html to page, and no page may begin with a reply that was led
}
async function keepAll() {
    const kept = await caches.open('cricket-files');
    for (const name of [Page, ...Files]) {
        const before = digitsOf(name) && await kept.match(name);
        if (before && await isTrue(name, before)) continue;
        const file = await bring(name, digitsOf(name) ? 'default' : 'no-cache').catch(() => bring(name, 'reload'));
        await kept.put(name, file).catch(problem => {
            if (!name.startsWith('sounds-')) throw problem; // for which a phone may lack the room: without a network the game is silent then
        });
    }
    // The page asks for this one itself, and looks here if it has never had an answer.
    const server = await fetch('server.txt', {cache: 'no-store'});
    if (server.status >= 500) throw new Error('The host does not tell at which server one plays');
    await kept.put('server.txt', new Response(server.ok ? await server.blob() : ''));
    await kept.put('newest', await kept.match(Page));
}

self.addEventListener('install', event => event.waitUntil(keepAll()));
self.addEventListener('message', event => event.waitUntil(keepAll())); // the page has found that they are gone
self.addEventListener('activate', event => event.waitUntil((async () => {
    const kept = await caches.open('cricket-files'), wanted = ['newest', 'server.txt', Page, ...Files].map(name => folder + name);
    for (const {url} of await kept.keys()) {
        const isOurs = url.slice(0, url.lastIndexOf('/') + 1) === folder; // other folders may have versions of their own
        if (isOurs && !wanted.includes(url)) await kept.delete(url);
    }
})()));
self.addEventListener('fetch', event => {
    const address = event.request.url.split('?')[0], name = address.slice(folder.length);
    if (event.request.method !== 'GET' || !address.startsWith(folder)) return;
    const file = event.request.mode === 'navigate' && ['', 'index.html'].includes(name) ? 'newest' : Files.includes(name) ? name : null;
    if (file) event.respondWith(caches.open('cricket-files').then(kept => kept.match(file)).then(reply => reply ?? fetch(event.request)));
});

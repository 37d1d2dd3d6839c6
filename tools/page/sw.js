'use strict';
// Begins the page without a network. Each version of it names the files that belong together. A new one is laid beside the old
// one, and once all its files are there the page begins with it the next time.
const Page = /*page*/null, Files = /*names*/null;

self.addEventListener('install', event => event.waitUntil((async () => {
    const kept = await caches.open('cricket-files');
    for (const name of [Page, ...Files]) {
        if (await kept.match(name)) continue;
        const reply = await fetch(name);
        if (!reply.ok) throw new Error(name + ' does not come');
        await kept.put(name, reply);
    }
    await kept.put('newest', await kept.match(Page));
})()));
self.addEventListener('activate', event => event.waitUntil((async () => {
    const kept = await caches.open('cricket-files'), wanted = ['newest', Page, ...Files].map(name => new URL(name, location.href).href);
    for (const {url} of await kept.keys()) if (!wanted.includes(url)) await kept.delete(url);
})()));
self.addEventListener('fetch', event => {
    const address = new URL(event.request.url), folder = new URL('.', location.href), name = address.href.split('?')[0].slice(folder.href.length);
    if (event.request.method !== 'GET' || !address.href.startsWith(folder.href)) return;
    const file = event.request.mode === 'navigate' && ['', 'index.html'].includes(name) ? 'newest' : Files.includes(name) ? name : null;
    if (file) event.respondWith(caches.open('cricket-files').then(kept => kept.match(file)).then(reply => reply ?? fetch(event.request)));
});

// Lets the page start at once, and without a network. Each version of it is kept whole; the next one takes over at a start,
// when all of it is there. The game itself keeps its program and its content. `pack` writes Version and Files above this.
const Kept = `page ${Version}`

async function keep() {
    const copy = await caches.open(Kept)
    await copy.addAll(Files.map(name => new Request(name, {cache: 'no-cache'})))
}
async function dropOthers() {
    for (const name of await caches.keys()) if (name.startsWith('page ') && name !== Kept) await caches.delete(name)
}
async function answer(request, name) {
    const copy = await caches.open(Kept)
    return (await copy.match(name)) ?? fetch(request)
}

addEventListener('install', event => event.waitUntil(keep()))
addEventListener('activate', event => event.waitUntil(dropOthers()))
addEventListener('message', () => skipWaiting())
addEventListener('fetch', event => {
    const name = event.request.url.replace(registration.scope, '').replace(/[?#].*/, '') || './'
    if (Files.includes(name)) event.respondWith(answer(event.request, name))
})

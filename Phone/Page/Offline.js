// Lets the page start without a network. The game puts what it has loaded into the same copy; here is the rest of the page.
const Page = ['./', 'Page.css', 'Page.js', 'Game.js', 'Content.js', 'Files.js', 'Graphics.js', 'Network.js', 'Storage.js', 'Sound.js',
    'App.webmanifest', 'Icon.png', 'Content.json']

addEventListener('install', event => {
    skipWaiting()
    event.waitUntil(caches.open('game').then(copy => copy.addAll(Page)))
})
addEventListener('activate', event => event.waitUntil(clients.claim()))

// Files with a digest in their name never change. The others are asked for anew, and a newer Content.json tells what of
// the copy is out of date.
async function answer(request) {
    const copy = await caches.open('game'), kept = await copy.match(request, {ignoreSearch: true})
    if (kept && /-[0-9a-f]{8}\./.test(request.url)) return kept
    try {
        const fresh = await fetch(request)
        if (fresh.ok && !/-[0-9a-f]{8}\./.test(request.url)) await copy.put(request.url.replace(/[?#].*/, ''), fresh.clone())
        return fresh
    } catch (error) {
        if (kept) return kept
        throw error
    }
}
addEventListener('fetch', event => {
    const url = new URL(event.request.url)
    if (event.request.method === 'GET' && url.origin === location.origin) event.respondWith(answer(event.request))
})

// The game itself, in a thread beside the page: only there may a file be on the disk before a call returns.
import {Content} from './Content.js'
import {Files} from './Files.js'
import {graphics} from './Graphics.js'
import {network} from './Network.js'
import {Storage} from './Storage.js'
import {language} from './Texts.js'
import {prepareUnpacking, unpack} from './Unpack.js'

const tell = (what, ...values) => postMessage([what, ...values])
const FewestStartFrames = 2, MostStartFrames = 4
const SoundAhead = 0.08  // seconds; a longer frame is heard

let game, facts, sound
let isHidden = false, latestScreen
let isMetered = false, goOn  // with what has yet to arrive
let slept = 0, wallClock  // the clock of the pictures may stand still while the phone sleeps

const memory = () => game.memory
const text = (at, size) => new TextDecoder().decode(text.bytes(at, size))
text.bytes = (at, size) => new Uint8Array(game.memory.buffer, at, size).slice()
// A copy in the game's memory, as two arguments; the game frees it.
function give(content) {
    const bytes = typeof content === 'string' ? new TextEncoder().encode(content) : content
    const at = game.room(bytes.length)
    new Uint8Array(game.memory.buffer, at, bytes.length).set(bytes)
    return [at, bytes.length]
}

const StallSeconds = 20, LongestPause = 30

async function fetchParts(name, progress) {
    const stop = new AbortController()
    let stalled, received = 0
    const alive = () => {
        clearTimeout(stalled)
        stalled = setTimeout(() => stop.abort(), StallSeconds * 1000)
    }
    try {
        alive()
        const answer = await fetch(name, {signal: stop.signal, cache: /-\w{8}\./.test(name) ? 'default' : 'no-cache'})
        if (answer.status === 404) throw Object.assign(new Error(`${name} is gone`), {name: 'Outdated'})
        if (!answer.ok) throw new Error(`${name} can't be had: ${answer.status}`)
        const parts = []
        for (const reader = answer.body.getReader(); ; ) {
            const {done, value} = await reader.read()
            if (done) return new Blob(parts)
            alive()
            parts.push(value)
            received += value.length
            progress?.(value.length)
        }
    } catch (error) {
        progress?.(-received)
        throw error
    } finally {
        clearTimeout(stalled)
    }
}
// A weak network is asked again after growing pauses, and at once when it's back or the player wants it.
async function fetchNew(name, progress) {
    for (let pause = 1; ; pause = Math.min(pause * 2, LongestPause)) {
        try {
            return await fetchParts(name, progress)
        } catch (error) {
            if (error.name === 'Outdated') throw error
            console.warn(`${name}: ${error.message}`)
        }
        await new Promise(done => {
            setTimeout(done, pause * 1000)
            addEventListener('online', done, {once: true})
        })
    }
}

// For files with a digest in their names, which never change: once loaded, the browser's copy serves.
async function take(name, progress) {
    const copy = facts.keepsCopy && (await caches.open('game')), kept = copy && (await copy.match(name))
    if (kept) return kept
    const whole = await fetchNew(name, progress)
    // Without room for a copy it's played from the network.
    if (copy) await copy.put(name, new Response(whole)).catch(error => console.warn(error.message))
    return (copy && (await copy.match(name))) || new Response(whole)
}
async function keepCopy(name, bytes) {
    if (facts.keepsCopy) await (await caches.open('game')).put(name, new Response(bytes)).catch(error => console.warn(error.message))
}
// The player is told what he waits for when it takes long.
async function needed(coming) {
    tell('waits')
    return coming.finally(() => tell('goesOn'))
}

async function keptNames() {
    const kept = facts.keepsCopy ? await (await caches.open('game')).keys() : []
    return new Set(kept.map(({url}) => url.replace(/.*\//, '')))
}
// What an older version of the game has left there
async function tidyCopy(index) {
    const copy = await caches.open('game'), wanted = new Set([index.program.name, ...index.packs.map(pack => pack.name)])
    for (const {url} of await copy.keys()) if (!wanted.has(url.replace(/.*\//, ''))) await copy.delete(url)
}

// Who offers the page may offer to play online with it. If he doesn't answer now, the game tries again while it runs.
async function findServices() {
    const home = facts.isApp && (await fetch('Home'))  // the application's knows where it came from
    const places = (!home ? 'online' : home.ok ? await home.text() : '').split('\n').filter(Boolean).map(place => new URL(place, location.href).href)
    const answering = places.map(async place => ({place, code: (await fetch(place, {signal: AbortSignal.timeout(1500)})).status}))
    const {place, code} = await Promise.any(answering).catch(() => ({place: places[0]}))
    return place && code !== 404 ? ['--setting', `LocalGameServer=${place}`] : []
}

async function start({canvas, screen, ...given}) {
    facts = given
    const services = findServices()
    const [list] = await needed(Promise.all([
        fetchNew('Content.packed').then(file => file.arrayBuffer()),
        fetchNew('Unpack.wasm').then(file => file.arrayBuffer()).then(prepareUnpacking),
    ]))
    const index = JSON.parse(new TextDecoder().decode(unpack(list)))
    const size = index.program.size + index.packs[0].size
    let received = 0
    const progress = more => {
        received += more
        if (more > 0) tell('loading', Math.min(received / size, 1))
    }
    const content = new Content(index, take, keepCopy, tell)
    const storage = Storage.open()
    let comesBack = false  // after a visit in which he has played
    const [program] = await needed(Promise.all([
        take(index.program.name, progress).then(answer => answer.arrayBuffer()).then(unpack).then(WebAssembly.compile),
        content.fetchPack(0, progress),
        // The game can't wait for what it reads, and without a network only these copies are there.
        keptNames().then(kept => {
            // A first visit leaves little more than the first packs; one in which he has played, all that was near.
            const near = index.packs.filter(pack => !pack.place && !pack.isOnRequest)
            comesBack = kept.size > (near.filter(pack => pack.isFirst).length + near.length) / 2 + 1
            return Promise.all(index.packs.map(({name}, number) => number && kept.has(name) && content.fetchPack(number)))
        }),
    ]))
    const files = new Files(content, await storage)
    const gl = canvas.getContext('webgl2', {alpha: false, antialias: false, depth: false, stencil: true, powerPreference: 'high-performance'})
    if (!gl) throw new Error('This browser has no WebGL 2.')
    // A phone takes the pictures' memory away while another application needs it.
    canvas.addEventListener('webglcontextlost', event => event.preventDefault())
    canvas.addEventListener('webglcontextrestored', () => game?.picturesLost())

    let hasEnded = false
    const page = {
        ...network(() => game, text, give),
        networkKind: () => (!navigator.onLine ? 0 : navigator.connection?.type === 'cellular' ? 1 : 2),
        minutesFromUtc: seconds => -new Date(seconds * 1000).getTimezoneOffset(),
        openAddress: (at, size) => tell('openAddress', text(at, size)),
        share: (at, size, pictureAt, pictureSize) => {
            const picture = files.files.get(text(pictureAt, pictureSize).slice(1))
            tell('share', text(at, size), picture?.bytes.slice(0, picture.size))
        },
        keepAwake: awake => tell('keepAwake', !!awake),
        vibrate: () => tell('vibrate'),
        remind: (at, size) => tell('remind', text(at, size)),
        showKeyboard: (...field) => tell('showKeyboard', field),
        hideKeyboard: () => tell('hideKeyboard'),
        copyText: (at, size) => tell('copyText', text(at, size)),
        quit: () => ((hasEnded = true), tell('quit')),
        fail: (at, size) => {
            throw new Error(text(at, size))
        },
    }
    const instance = await WebAssembly.instantiate(program, {
        wasi_snapshot_preview1: files.calls(memory, bytes => {
            crypto.getRandomValues(bytes)
        }, Object.entries(facts.environment).map(([name, value]) => `${name}=${value}`)),
        env: graphics(gl, memory, string => give(string + '\0')[0]),
        page,
    })
    game = instance.exports
    Object.assign(self, {game, gl, content, give})  // for the browser's console
    game._initialize()
    messages.screen = screen => resize(canvas, screen)
    messages.screen(latestScreen ?? screen)
    game.start(...give(['game', ...(await services), ...facts.arguments].join('\0') + '\0'))

    // The start screen stands after a frame that needed nothing new. There it waits for what the game needs in any case:
    // whoever reads that before it has arrived holds up everything.
    let frames = 0, stands = false, isWaiting = true
    const draw = now => {
        if (hasEnded) return
        requestAnimationFrame(draw)
        if (isHidden || gl.isContextLost() || (isWaiting && stands)) return
        const known = content.wasRead.size
        game.frame((now + slept) / 1000)
        if (sound) feed()
        if (frames++ === 0) tell('started')
        if (stands || frames < FewestStartFrames || (frames < MostStartFrames && content.wasRead.size > known)) return
        stands = true
        content.startsWith = content.wasRead.size
    }
    requestAnimationFrame(draw)
    if (isHidden) game.paused(true)
    try {
        const coming = [1, content.packOfLanguage(language)].filter(number => number >= 0 && !content.packs[number])
        const whole = coming.reduce((sum, number) => sum + index.packs[number].size, 0)
        let arrived = 0
        const arrives = more => {
            arrived += more
            if (more > 0) tell('arrives', Math.min(arrived / whole, 1))
        }
        await needed(Promise.all(coming.map(number => content.fetchPack(number, arrives)))).finally(() => (isWaiting = false))
        // What lies far ahead waits until the player is near, or plays another day; and where each megabyte costs, until he is there.
        const isWanted = ({isFirst, place}) => isFirst || (!isMetered && (!place || comesBack || content.places.has(place)))
        let rest = content.fetchRest(isWanted)
        goOn = () => (rest = rest.then(() => content.fetchRest(isWanted)).catch(error => console.warn(error.message)))
        content.arrivedSomewhere = goOn
        await rest
        if (facts.keepsCopy) await tidyCopy(index)
        tell('complete')
    } catch (error) {
        console.warn(error.message)  // the next start goes on with it
    }
}

function resize(canvas, {width, height, safe}) {
    canvas.width = width  // which clears it; the game then paints all of it
    canvas.height = height
    game.screen(width, height, ...safe)
}

// The loudspeaker tells how much it has played.
function feed() {
    const wanted = Math.floor((sound.played + SoundAhead * sound.rate - sound.sent) / 128) * 128
    if (wanted <= 0) return
    const count = Math.min(wanted, sound.rate / 4)
    const at = game.sound(count, sound.rate)
    const stereo = new Float32Array(game.memory.buffer, at, count * 2).slice()
    sound.port.postMessage(stereo, [stereo.buffer])
    sound.sent += count
}

const messages = {
    start: given => start(given).catch(error => tell('failed', error.name, error.message)),
    screen: screen => (latestScreen = screen),
    touch: touches => touches.forEach(touch => game?.touch(...touch)),
    key: (key, text) => game?.key(key, ...give(text)),
    hidden: hidden => {
        const difference = Date.now() - performance.now()
        if (hidden) wallClock = difference
        else if (isHidden) slept += Math.max(difference - wallClock, 0)
        isHidden = hidden
        game?.paused(hidden)
    },
    metered: metered => {
        isMetered = metered
        goOn?.()
    },
    again: () => dispatchEvent(new Event('online')),
    focused: focused => game?.focused(focused),
    sound: (port, rate) => {
        sound = {port, rate, played: 0, sent: 0}
        port.onmessage = ({data}) => {
            sound.played = data
            sound.sent = Math.max(sound.sent, data)
        }
    },
}
onmessage = ({data: [what, ...values]}) => messages[what](...values)

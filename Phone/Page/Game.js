// The game itself, in a thread beside the page: only there may a file be on the disk before a call returns.
import {Content} from './Content.js'
import {Files} from './Files.js'
import {graphics} from './Graphics.js'
import {network} from './Network.js'
import {Storage} from './Storage.js'
import {prepareUnpacking, unpack} from './Unpack.js'

const tell = (what, ...values) => postMessage([what, ...values])
const FewestStartFrames = 2, MostStartFrames = 4
const SoundAhead = 0.08  // seconds; a longer frame is heard

let game, facts, sound
let isHidden = false, latestScreen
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

async function fetchNew(name) {
    const answer = await fetch(name)
    if (!answer.ok) throw new Error(`${name} can't be had: ${answer.status}`)
    return answer
}
// For files with a digest in their names, which never change: once loaded, the browser's copy serves.
async function take(name, progress) {
    const copy = facts.keepsCopy && (await caches.open('game')), kept = copy && (await copy.match(name))
    if (kept) return kept
    const answer = await fetchNew(name)
    const parts = []
    for (const reader = answer.body.getReader(); ; ) {
        const {done, value} = await reader.read()
        if (done) break
        parts.push(value)
        progress?.(value.length)
    }
    const whole = new Blob(parts)
    // Without room for a copy it's played from the network.
    if (copy) await copy.put(name, new Response(whole)).catch(error => console.warn(error.message))
    return (copy && (await copy.match(name))) || new Response(whole)
}

// What an older version of the game has left there
async function tidyCopy(index) {
    const copy = await caches.open('game'), wanted = new Set([index.program.name, ...index.packs.map(pack => pack.name)])
    for (const {url} of await copy.keys()) if (!wanted.has(url.replace(/.*\//, ''))) await copy.delete(url)
}

async function start({canvas, screen, ...given}) {
    facts = given
    const [index] = await Promise.all([fetchNew('Content.json').then(answer => answer.json()), prepareUnpacking()])
    const needed = index.program.size + index.packs[0].size
    let received = 0
    const progress = size => tell('loading', Math.min((received += size) / needed, 1))
    const content = new Content(index, take)
    const [program, storage] = await Promise.all([
        take(index.program.name, progress).then(answer => answer.arrayBuffer()).then(unpack).then(WebAssembly.compile),
        Storage.open(),
        content.fetchPack(0, progress),
    ])
    const files = new Files(content, storage)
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
    Object.assign(self, {game, gl, content})  // for the browser's console
    game._initialize()
    messages.screen = screen => resize(canvas, screen)
    messages.screen(latestScreen ?? screen)
    game.start(...give(['game', ...facts.arguments].join('\0') + '\0'))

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
        await content.fetchPack(1).finally(() => (isWaiting = false))
        await content.fetchRest()
        if (facts.keepsCopy) await tidyCopy(index)
        tell('complete')
    } catch (error) {
        console.warn(error.message)  // the next start goes on with it
    }
}

function resize(canvas, {width, height, safe}) {
    canvas.width = width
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

// The game itself, in a thread beside the page: only there may a file be on the disk before a call returns.
import {Content} from './Content.js'
import {Files} from './Files.js'
import {graphics} from './Graphics.js'
import {network} from './Network.js'
import {Storage} from './Storage.js'

const tell = (what, ...values) => postMessage([what, ...values])
const SoundAhead = 0.08  // seconds; a longer frame is heard

let game, facts, sound
let isHidden = false, latestScreen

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

// A file with a digest in its name never changes, so the browser's own copy of the page serves; that is also where it
// goes. The others come anew if there is a network.
async function take(name, progress) {
    const copy = facts.keepsCopy && (await caches.open('game')), kept = copy && (await copy.match(name))
    if (kept && name !== 'Content.json') return kept
    let answer
    try {
        answer = await fetch(name)
        if (!answer.ok) throw new Error(`${name} can't be had: ${answer.status}`)
    } catch (error) {
        if (kept) return kept
        throw error
    }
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
    return new Response(whole)
}

// What an older version of the game has left there
async function tidyCopy(index) {
    const copy = await caches.open('game'), wanted = new Set([index.program.name, ...index.packs.map(pack => pack.name)])
    for (const {url} of await copy.keys()) {
        const name = url.replace(/.*\//, '')
        if (/-[0-9a-f]{8}\./.test(name) && !wanted.has(name)) await copy.delete(url)
    }
}

async function start({canvas, screen, ...given}) {
    facts = given
    const index = await (await take('Content.json')).json()
    const needed = index.program.size + index.packs[0].size
    let received = 0
    const progress = size => tell('loading', Math.min((received += size) / needed, 1))
    const content = new Content(index, take)
    const [program, storage] = await Promise.all([
        take(index.program.name, progress).then(answer =>
            WebAssembly.compileStreaming(new Response(answer.body.pipeThrough(new DecompressionStream('gzip')),
                {headers: {'Content-Type': 'application/wasm'}}))),
        Storage.open(),
        content.fetchPack(0, progress),
    ])
    const files = new Files(content, storage)
    const gl = canvas.getContext('webgl2', {alpha: false, antialias: false, depth: false, stencil: true, powerPreference: 'high-performance'})
    if (!gl) throw new Error('This browser has no WebGL 2.')

    let hasEnded = false
    const page = {
        ...network(() => game, text, give),
        networkKind: () => (!navigator.onLine ? 0 : navigator.connection?.type === 'cellular' ? 1 : 2),
        minutesFromUtc: seconds => -new Date(seconds * 1000).getTimezoneOffset(),
        openAddress: (at, size) => tell('openAddress', text(at, size)),
        keepAwake: awake => tell('keepAwake', !!awake),
        vibrate: () => tell('vibrate'),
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
    game._initialize()
    messages.screen = screen => resize(canvas, screen)
    messages.screen(latestScreen ?? screen)
    game.start(...give(['game', ...facts.arguments].join('\0') + '\0'))

    let frames = 0
    const draw = now => {
        if (hasEnded) return
        requestAnimationFrame(draw)
        if (isHidden) return
        game.frame(now / 1000)
        if (sound) feed()
        if (frames++ === 0) tell('started')
    }
    requestAnimationFrame(draw)
    if (isHidden) game.paused(true)
    try {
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

const questions = {
    whereToTouch: () => {
        const [x, y] = new Float32Array(game.memory.buffer, game.whereToTouch(), 2)
        return x < 0 ? null : [x, y]
    },
    howFar: () => {
        const at = game.howFar(), bytes = new Uint8Array(game.memory.buffer, at, 400)
        return new TextDecoder().decode(bytes.slice(0, bytes.indexOf(0)))
    },
}

const messages = {
    start: given => start(given).catch(error => tell('failed', error.name, error.message)),
    screen: screen => (latestScreen = screen),
    touch: touches => touches.forEach(touch => game?.touch(...touch)),
    key: (key, text) => game?.key(key, ...give(text)),
    hidden: hidden => {
        isHidden = hidden
        game?.paused(hidden)
    },
    focused: focused => game?.focused(focused),
    ask: question => tell('answer', questions[question]()),
    sound: (port, rate) => {
        sound = {port, rate, played: 0, sent: 0}
        port.onmessage = ({data}) => {
            sound.played = data
            sound.sent = Math.max(sound.sent, data)
        }
    },
}
onmessage = ({data: [what, ...values]}) => messages[what](...values)

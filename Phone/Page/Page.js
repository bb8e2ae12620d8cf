// What the page does for the game: it shows the picture, and passes fingers, keys and sound on. The game runs in Game.js.
import {texts} from './Texts.js'

const element = id => document.getElementById(id)
const [stage, picture, keyboard, cover] = ['stage', 'picture', 'keyboard', 'cover'].map(element)
const isApp = location.hostname === 'game.localhost'  // the installed application answers from its own package
const isThisComputer = ['localhost', '127.0.0.1'].includes(location.hostname)
const hasFingers = matchMedia('(pointer: coarse)').matches

const game = new Worker('Game.js', {type: 'module'})
const tell = (what, ...values) => game.postMessage([what, ...values])

// The picture lies on its side where the screen can't be turned.
let isTurned = false, lift = 0
function fitScreen() {
    const width = innerWidth, height = innerHeight, ratio = devicePixelRatio
    isTurned = hasFingers && height > width
    const [across, down] = isTurned ? [height, width] : [width, height]
    Object.assign(stage.style, {
        width: `${across}px`, height: `${down}px`,
        transform: isTurned ? `translateX(${width}px) rotate(90deg)` : `translateY(${-lift}px)`,
    })
    const edges = getComputedStyle(element('safe'))
    const [top, right, bottom, left] = ['Top', 'Right', 'Bottom', 'Left'].map(side => parseFloat(edges[`padding${side}`]) * ratio)
    return {
        width: Math.round(across * ratio), height: Math.round(down * ratio),
        safe: isTurned ? [top, right, bottom, left] : [left, top, right, bottom],
    }
}

// Fingers, and the mouse while its button is held
const fingers = []  // the place in this list is the finger's number
const Phases = {pointerdown: 0, pointermove: 1, pointerup: 2, pointercancel: 3}
function point(event) {
    const phase = Phases[event.type]
    let finger = fingers.indexOf(event.pointerId)
    if (phase === 0) {
        if (!cover.classList.contains('gone')) return
        if (event.button !== 0 || finger >= 0) return
        finger = fingers.indexOf(undefined)
        if (finger < 0) finger = fingers.length
        fingers[finger] = event.pointerId
    } else if (finger < 0) return
    const steps = (phase === 1 && event.getCoalescedEvents?.()) || [event]
    const {clientX: x, clientY: y} = steps.at(-1) ?? event
    const [across, down] = isTurned ? [y, innerWidth - x] : [x, y + lift]
    tell('touch', [[finger, phase, across * devicePixelRatio, down * devicePixelRatio]])
    if (phase >= 2) fingers[finger] = undefined
    if (phase === 2) firstTouch()
}
for (const type in Phases) addEventListener(type, point)
for (const type of ['contextmenu', 'touchmove', 'gesturestart', 'dblclick', 'wheel'])
    addEventListener(type, event => event.preventDefault(), {passive: false})

// Keys, by their place in the game's own list
const Keys = {Escape: 1, Enter: 2, Tab: 3, Backspace: 4, Delete: 5, ArrowLeft: 6, ArrowRight: 7, ArrowUp: 8, ArrowDown: 9, Home: 10, End: 11}
const Shortcuts = {a: 12, c: 13, x: 14}
const key = (name, text = '') => tell('key', typeof name === 'number' ? name : Keys[name], text)
addEventListener('keydown', event => {
    if (event.isComposing || event.key === 'Unidentified') return
    const shortcut = (event.ctrlKey || event.metaKey) && Shortcuts[event.key]
    if (document.activeElement === keyboard && (event.key === 'Backspace' || event.key.length === 1) && !shortcut) return
    if (!shortcut && !Keys[event.key]) return
    event.preventDefault()
    key(shortcut || event.key)
})
addEventListener('paste', event => {
    event.preventDefault()
    key(15, event.clipboardData.getData('text'))
})

// A phone's keyboard corrects whole words. What has changed in this field since the last look is what was typed.
const Before = '········', typed = () => [...keyboard.value]
let shown = [...Before], field
keyboard.addEventListener('input', () => {
    const now = typed()
    let same = 0
    while (same < now.length && now[same] === shown[same]) ++same
    for (let i = same; i < shown.length; ++i) key('Backspace')
    if (same < now.length) key(0, now.slice(same).join(''))
    shown = now
    if (now.length < Before.length / 2 || now.length > 200) beginTyping()
})
function beginTyping() {
    keyboard.value = Before
    shown = [...Before]
    keyboard.setSelectionRange(Before.length, Before.length)
}
// The field that is being written in stays above the keyboard.
function liftField() {
    const bottom = field ? (field[1] + field[3]) / devicePixelRatio + 8 : 0
    lift = Math.max(0, bottom - visualViewport.height)
    fitScreen()
}
visualViewport?.addEventListener('resize', liftField)

// What browsers allow only once the player has touched the page
let loudspeaker
async function firstTouch() {
    if (field) keyboard.focus()
    if (hasFingers && !isApp && !document.fullscreenElement && !matchMedia('(display-mode: fullscreen)').matches)
        document.documentElement.requestFullscreen?.({navigationUI: 'hide'}).then(() => screen.orientation.lock('landscape')).catch(() => {})
    if (loudspeaker) return loudspeaker.state === 'suspended' && !document.hidden && loudspeaker.resume()
    loudspeaker = new AudioContext({latencyHint: 'interactive'})
    loudspeaker.resume()
    await loudspeaker.audioWorklet.addModule('Sound.js')
    const speaker = new AudioWorkletNode(loudspeaker, 'speaker', {numberOfInputs: 0, outputChannelCount: [2]})
    speaker.connect(loudspeaker.destination)
    const {port1, port2} = new MessageChannel()
    speaker.port.postMessage(port1, [port1])
    game.postMessage(['sound', port2, loudspeaker.sampleRate], [port2])
}

// The back key: a browser goes back in its history, or leaves the full screen.
history.pushState(null, '')
addEventListener('popstate', () => {
    history.pushState(null, '')
    key('Escape')
})
// Whoever goes to another application leaves it, too, and hasn't pressed anything when he comes back.
let wasAway = false
document.addEventListener('fullscreenchange', () => {
    if (!document.fullscreenElement && !document.hidden && !wasAway) key('Escape')
    wasAway = false
})
window.goBack = () => key('Escape')  // for the installed application

document.addEventListener('visibilitychange', () => {
    if (document.hidden) wasAway = true
    else setTimeout(() => (wasAway = false), 1000)
    tell('hidden', document.hidden)
    document.hidden ? loudspeaker?.suspend() : loudspeaker?.resume()
    if (!document.hidden) keepAwake(wantsLight)
})
addEventListener('blur', () => tell('focused', false))
addEventListener('focus', () => tell('focused', true))
const screenChanged = () => tell('screen', fitScreen())
addEventListener('resize', screenChanged)
// A notch changes sides without a change of size, and a bar may come and go.
screen.orientation?.addEventListener('change', () => requestAnimationFrame(screenChanged))
new ResizeObserver(screenChanged).observe(element('safe'), {box: 'border-box'})

let wantsLight = false, light
async function keepAwake(wanted) {
    wantsLight = wanted
    if (!wanted) light = light?.release()
    else if (!document.hidden) light = await navigator.wakeLock?.request('screen').catch(() => undefined)
}

function show(text, offersMore, then = () => location.reload()) {
    cover.classList.remove('gone')
    element('message').textContent = text
    element('arrived').hidden = !!offersMore
    element('again').hidden = !offersMore
    element('again').textContent = offersMore ?? ''
    element('again').onclick = then
}

// What the game needs and doesn't get is asked for again all the time. The player sees that it comes, and hears of the network
// when nothing does. What the game waits for without a pause arrives as a whole: that may take as long as in a slow network.
const PatienceSeconds = 4, SlowNetwork = 100_000  // bytes a second
let patience
function waitForContent(size = 0) {
    clearTimeout(patience)
    if (!hasFailed()) patience = setTimeout(tellOfNetwork, (PatienceSeconds + size / SlowNetwork) * 1000)
}
function tellOfNetwork() {
    const isFirstVisit = !document.body.dataset.state && !navigator.onLine
    show(isFirstVisit ? texts.noNetwork : texts.weakNetwork, texts.again, () => {
        tell('again')
        show('')
        waitForContent()
    })
}
const hasFailed = () => document.body.dataset.state === 'failed'

// The application takes it in an address, which must not become too long.
async function asJpeg(photo) {
    const picture = await createImageBitmap(photo), canvas = document.createElement('canvas')
    Object.assign(canvas, {width: picture.width, height: picture.height}).getContext('2d').drawImage(picture, 0, 0)
    return canvas.toDataURL('image/jpeg', 0.9).split(',')[1]
}

const answers = {
    loading: share => {
        element('arrived').value = share
        if (hasFailed()) return
        if (!element('again').hidden) show('')
        waitForContent()
    },
    waits: size => {
        element('coming').removeAttribute('value')
        element('coming').classList.add('shown')
        waitForContent(size)
    },
    arrives: share => {
        element('coming').value = share
        if (hasFailed()) return
        if (document.body.dataset.state) cover.classList.add('gone')
        waitForContent()
    },
    goesOn: () => {
        clearTimeout(patience)
        element('coming').classList.remove('shown')
        if (hasFailed()) return
        if (document.body.dataset.state) cover.classList.add('gone')
        else show('')
    },
    started: () => {
        document.body.dataset.state = 'playing'
        cover.classList.add('gone')
    },
    complete: () => (document.body.dataset.state = 'complete'),
    failed: async (name, message) => {
        if (hasFailed()) return
        document.body.dataset.state = 'failed'
        clearTimeout(patience)
        console.error(message)
        show(texts[name] ?? `${texts.trouble} (${message})`, texts.again)
        if (name === 'Outdated' && (await isNewerThere(true))) location.reload()
    },
    quit: () => {
        if (isApp) return (location.href = 'https://game.localhost/quit')
        show(texts.goodbye, texts.play)
        if (document.fullscreenElement) document.exitFullscreen()
    },
    // Where it can't be passed on, the player keeps a photo and finds a text in the clipboard.
    share: async (words, bytes) => {
        const photo = bytes && new File([bytes], 'Gastrolume.png', {type: 'image/png'})
        if (isApp) return fetch(`share?${encodeURIComponent(photo ? `${words}\t${await asJpeg(photo)}` : words)}`)
        const given = photo ? {files: [photo]} : {text: words}
        if (navigator.canShare?.(given)) return navigator.share(given).catch(error => console.warn(error.message))
        if (!photo) return answers.copyText(words)
        const address = URL.createObjectURL(photo)
        Object.assign(document.createElement('a'), {href: address, download: photo.name}).click()
        setTimeout(() => URL.revokeObjectURL(address), 60000)
    },
    openAddress: address => /^(https?|mailto):/.test(address) && window.open(address, '_blank', 'noopener'),
    keepAwake,
    remind: lines => isApp && fetch(`remind?${encodeURIComponent(lines)}`),  // a page can't wake anybody
    vibrate: () => navigator.vibrate?.(50),
    copyText: text => navigator.clipboard?.writeText(text).catch(() => {}),
    showKeyboard: place => {
        const [isForDigits] = place.splice(4)
        field = place
        keyboard.inputMode = isForDigits ? 'numeric' : 'text'
        beginTyping()
        keyboard.focus({preventScroll: true})
        liftField()
    },
    hideKeyboard: () => {
        field = undefined
        keyboard.blur()
        liftField()
    },
}
game.onmessage = ({data: [what, ...values]}) => answers[what](...values)
game.onerror = event => answers.failed('', event.message ?? 'no reason is known')

// A newer page that has arrived since the last start takes over before anything begins.
async function isNewerThere(looksNow) {
    const {serviceWorker} = navigator
    const known = await serviceWorker?.register('Offline.js').catch(error => console.warn(error.message))
    if (looksNow) {
        await known?.update().catch(error => console.warn(error.message))
        const coming = known?.installing
        if (coming) await new Promise(done => (coming.onstatechange = done))
    }
    if (!known?.waiting) return false
    const takesOver = new Promise(done => serviceWorker.addEventListener('controllerchange', done, {once: true}))
    known.waiting.postMessage('')
    await takesOver
    return true
}

// Where each megabyte may cost
function tellOfCosts() {
    const {saveData, type} = navigator.connection ?? {}
    tell('metered', !isApp && (!!saveData || type === 'cellular'))
}
navigator.connection?.addEventListener('change', tellOfCosts)

async function start() {
    const keepsCopy = !isApp && 'serviceWorker' in navigator && 'caches' in window
    if (keepsCopy && (await isNewerThere())) return location.reload()
    navigator.storage?.persist?.()
    const inviter = /^\?label=([0-9a-f]+)$/.exec(location.search)?.[1]
    tellOfCosts()
    const canvas = picture.transferControlToOffscreen()
    game.postMessage(['start', {
        canvas, screen: fitScreen(), keepsCopy, isApp,
        arguments: inviter ? ['--setting', `InstallReferrer=${inviter}`]
            : isThisComputer && location.search ? location.search.slice(1).split('&').map(decodeURIComponent) : [],
        environment: {
            SHARES: isApp || navigator.canShare?.({text: ' '}) ? 'yes' : '',
            PLATFORM: isApp ? 'Android' : 'Web',
            SYSTEM: navigator.userAgentData?.platform ?? navigator.platform,
            CULTURE: navigator.language,
            TIME_ZONE: Intl.DateTimeFormat().resolvedOptions().timeZone,
            CORES: navigator.hardwareConcurrency ?? 8,
            MEMORY: (navigator.deviceMemory ?? 8) * 1000,
        },
    }], [canvas])
}
start().catch(error => answers.failed(error.name, error.message))

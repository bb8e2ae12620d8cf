// The delivered content. It lies in packs, in the order in which a first play needs it: `Content.packed` tells which part of
// which file is where. Packs arrive while the game runs; one that is read before that is fetched while everybody waits.
import {unpack} from './Unpack.js'

const LongestRest = 2  // seconds
// Holds this thread, which can't await anything while the game reads, without keeping the processor busy.
const bell = new Int32Array(new WebAssembly.Memory({initial: 1, maximum: 1, shared: true}).buffer)
const rest = seconds => Atomics.wait(bell, 0, 0, seconds * 1000)

export class Content {
    packs = []
    wasRead = new Set()  // tells what the packs should begin with
    places = new Set()  // that lay far ahead, until something there was read

    constructor(index, take, keepCopy, tell) {
        this.take = take
        this.keepCopy = keepCopy
        this.tell = tell
        this.names = index.packs
        this.files = new Map(Object.entries(index.files))
    }

    // Each comes from the browser's own copy if there is one.
    async fetchPack(number, progress) {
        if (this.packs[number]) return
        const {name} = this.names[number]
        const answer = await this.take(name, progress)
        if (name.endsWith('.packed')) this.keep(number, await answer.arrayBuffer())
        else this.packs[number] ??= await answer.blob()  // which stays on the disk
    }
    // Only those of the start are made small: to unpack takes time.
    keep(number, bytes) {
        return (this.packs[number] ??= this.names[number].name.endsWith('.packed') ? unpack(bytes) : new Uint8Array(bytes))
    }
    packOfLanguage(language) {
        return this.names.findIndex(pack => pack.language === language)
    }
    async fetchRest(isWanted) {
        for (let number = 0; number < this.names.length; ++number)
            if (!this.names[number].isOnRequest && isWanted(this.names[number])) await this.fetchPack(number)
    }
    fetchNow(number) {
        const {name, language, place, isOnRequest} = this.names[number], request = new XMLHttpRequest()
        request.open('GET', name, false)
        request.responseType = 'arraybuffer'
        request.timeout = 60000
        request.send()
        if (request.status === 404) this.tell('failed', 'Outdated', `${name} is gone`)
        if (request.status !== 200) throw new Error(`a part of the game can't be had: ${request.status}`)
        console.log(`Had to wait for ${name}`)
        // The next start may have no network. What the game downloads by itself it also keeps.
        if (language || !isOnRequest) this.keepCopy(name, request.response)
        if (place && !this.places.has(place)) {
            this.places.add(place)
            setTimeout(() => this.arrivedSomewhere?.())
        }
        return this.keep(number, request.response)
    }
    // Half a kitchen is worse than waiting: the game stands still until it has this.
    fetchNeeded(number) {
        this.tell('waits', this.names[number].size)
        for (let pause = 0.25, isFirst = true; ; pause = Math.min(pause * 2, LongestRest), isFirst = false) {
            try {
                const bytes = this.fetchNow(number)
                this.tell('goesOn')
                return bytes
            } catch (error) {
                console.warn(error.message)
                if (isFirst) this.tell('waits')
            }
            rest(pause)
        }
    }

    // A file's parts: where it begins in the file, its size, the pack, and where it begins there.
    read(path, at, into) {
        const {parts} = this.files.get(path)
        let low = 0
        for (let high = parts.length - 1; low < high; ) {
            const middle = (low + high + 1) >> 1
            if (parts[middle][0] <= at) low = middle
            else high = middle - 1
        }
        for (let done = 0; done < into.length; ++low) {
            const [start, size, pack, place] = parts[low]
            const skipped = at + done - start, count = Math.min(size - skipped, into.length - done)
            // What the game downloads by itself may fail; it then tells so.
            const bytes = this.packs[pack] ?? (path.startsWith('Content/') ? this.fetchNeeded(pack) : this.fetchNow(pack)), from = place + skipped
            if (bytes instanceof Blob) into.set(new Uint8Array(new FileReaderSync().readAsArrayBuffer(bytes.slice(from, from + count))), done)
            else into.set(bytes.subarray(from, from + count), done)
            done += count
            this.wasRead.add(`${path} ${start}`)
        }
    }
}

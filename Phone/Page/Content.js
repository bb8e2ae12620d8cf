// The delivered content. It lies in packs, in the order in which a first play needs it: `Content.json` tells which part of
// which file is where. Packs arrive while the game runs; one that is read before that is fetched while everybody waits.
import {unpack} from './Unpack.js'

export class Content {
    packs = []
    wasRead = new Set()  // tells what the packs should begin with

    constructor(index, take) {
        this.take = take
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
    async fetchRest() {
        for (let number = 0; number < this.names.length; ++number)
            if (!this.names[number].isOnRequest) await this.fetchPack(number)
    }
    fetchNow(number) {
        const request = new XMLHttpRequest()
        request.open('GET', this.names[number].name, false)
        request.responseType = 'arraybuffer'
        request.send()
        if (request.status !== 200) throw new Error(`a part of the game can't be had: ${request.status}`)
        console.log(`Had to wait for ${this.names[number].name}`)
        return this.keep(number, request.response)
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
            const bytes = this.packs[pack] ?? this.fetchNow(pack), from = place + skipped
            if (bytes instanceof Blob) into.set(new Uint8Array(new FileReaderSync().readAsArrayBuffer(bytes.slice(from, from + count))), done)
            else into.set(bytes.subarray(from, from + count), done)
            done += count
            this.wasRead.add(`${path} ${start}`)
        }
    }
}

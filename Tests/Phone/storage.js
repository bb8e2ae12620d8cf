// Runs in a page that has the game's scripts beside it. A phone may lose its power at any byte that is being written: what
// was called kept is there at the next start, and the change that was cut off is there whole or not at all.
class Journal {
    bytes = new Uint8Array(0)
    room = Infinity
    constructor(tell = () => {}) {
        this.tell = tell
    }
    getSize = () => this.bytes.length
    flush() {}
    read(into, {at}) {
        const part = this.bytes.subarray(at, at + into.length)
        into.set(part)
        return part.length
    }
    write(from, {at}) {
        if (at + from.length > this.room) throw new Error('full')
        this.tell({at, bytes: from.slice()})
        if (at + from.length > this.bytes.length) this.truncate(at + from.length, false)
        this.bytes.set(from, at)
        return from.length
    }
    truncate(size, isTold = true) {
        if (!this.room) throw new Error('full')
        if (isTold) this.tell({size})
        const bytes = new Uint8Array(size)
        bytes.set(this.bytes.subarray(0, size))
        this.bytes = bytes
    }
}

export async function testStorage() {
    const {Storage} = await import('/Storage.js')
    const open = journals => {
        const storage = new Storage()
        storage.journals = journals
        storage.load()
        return storage
    }
    const seen = files => JSON.stringify([...files].map(([path, bytes]) => [path, new TextDecoder().decode(bytes)]).sort())
    const bytes = text => new TextEncoder().encode(text)
    const check = (isRight, what) => {
        if (!isRight) throw new Error(what)
    }

    const writes = []
    const storage = open([0, 1].map(journal => new Journal(change => writes.push({journal, ...change}))))
    const moments = [{writes: writes.length, files: seen(storage.files)}]
    const changes = [
        () => storage.put('data/Save', bytes('one')),
        () => storage.put('data/Save.new', bytes('zwei ü')),
        () => storage.rename('data/Save.new', 'data/Save'),
        () => storage.put('data/photo', bytes('x'.repeat(300))),
        () => storage.remove('data/photo'),
        () => (storage.tidy(0), true),
        () => storage.put('data/Save', bytes('three')),
        () => (storage.tidy(0), true),
        () => storage.put('data/other', bytes('')),
    ]
    for (const change of changes) {
        check(change(), 'a change was refused')
        moments.push({writes: writes.length, files: seen(storage.files)})
    }
    let starts = 0
    for (let count = moments[0].writes; count <= writes.length; ++count) {
        const before = moments.findLast(moment => moment.writes <= count), after = moments[moments.indexOf(before) + 1] ?? before
        const size = writes[count]?.bytes?.length ?? 0
        for (const [cut, isLong] of Array.from({length: size + 1}, (_, cut) => [[cut, false], [cut, true]]).flat()) {
            const journals = [new Journal(), new Journal()]
            const apply = ({journal, at, bytes, size}) => (bytes ? journals[journal].write(bytes, {at}) : journals[journal].truncate(size))
            writes.slice(0, count).forEach(apply)
            // The file may have grown already, with zeros where the rest should be.
            const written = new Uint8Array(isLong ? size : cut)
            written.set(writes[count]?.bytes?.subarray(0, cut) ?? [])
            if (written.length) apply({...writes[count], bytes: written})
            const found = seen(open(journals).files)
            check(found === before.files || found === after.files, `write ${count} cut after ${cut} bytes: ${found} instead of ${before.files}`)
            ++starts
        }
    }

    const small = [new Journal(), new Journal()]
    for (const journal of small) journal.room = 400
    const full = open(small)
    check(full.put('data/Save', bytes('a'.repeat(150))) && full.put('data/Save', bytes('b'.repeat(150))), 'there was room')
    check(full.put('data/Save', bytes('c'.repeat(150))), 'what is out of date makes room')
    check(!full.put('data/large', bytes('d'.repeat(300))), 'a full storage is told')
    check(full.put('data/tiny', bytes('e')), 'and takes what fits')
    for (const journal of small) journal.room = 0
    check(!full.put('data/Save', bytes('f')), 'no room at all is told, too')
    for (const journal of small) journal.room = 400
    check(seen(open(small).files) === seen(full.files) && full.files.size === 2, 'a refused file leaves nothing')
    return starts
}

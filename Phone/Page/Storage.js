// What must outlive the page: a journal of files in the browser's own storage. A change is on the disk when the call
// returns, so the browser may be killed at any moment; a record that was cut off is as if it had never begun. When most
// of the journal is out of date, the files are written to a second one, which takes over once it is complete.
const Names = ['Saves-0', 'Saves-1'], Head = 16, Mark = 0x53415645
const Put = 1, Rename = 2, Remove = 3

function checksum(bytes) {
    let a = 1, b = 0
    for (let at = 0; at < bytes.length; ) {
        for (const end = Math.min(at + 3800, bytes.length); at < end; ++at) b += a += bytes[at]
        a %= 65521
        b %= 65521
    }
    return ((b << 16) | a) >>> 0
}

// size, checksum, kind, size of the path, path, content
function record(kind, path, content) {
    const name = new TextEncoder().encode(path)
    const bytes = new Uint8Array(16 + name.length + content.length), view = new DataView(bytes.buffer)
    view.setUint32(0, bytes.length)
    view.setUint32(8, kind)
    view.setUint32(12, name.length)
    bytes.set(name, 16)
    bytes.set(content, 16 + name.length)
    view.setUint32(4, checksum(bytes.subarray(8)))
    return bytes
}

export class Storage {
    files = new Map()
    current = 0
    end = Head

    static async open(wait = 5000) {
        const storage = new Storage()
        const folder = await navigator.storage.getDirectory()
        for (const name of Names) {
            const file = await folder.getFileHandle(name, {create: true})
            // A page that was closed just now lets go of its files a moment later.
            for (const start = Date.now(); ; await new Promise(done => setTimeout(done, 100))) {
                try {
                    ;(storage.journals ??= []).push(await file.createSyncAccessHandle())
                    break
                } catch (error) {
                    if (Date.now() - start > wait) throw error
                }
            }
        }
        storage.load()
        return storage
    }

    load() {
        const ages = this.journals.map(journal => {
            const view = new DataView(new ArrayBuffer(Head))
            const isWhole = journal.read(new Uint8Array(view.buffer), {at: 0}) === Head && view.getUint32(0) === Mark
            return isWhole ? view.getUint32(4) : 0
        })
        this.age = Math.max(...ages)
        this.current = ages.indexOf(this.age)
        if (this.age === 0) return this.beginJournal(0)
        const journal = this.journals[this.current]
        const bytes = new Uint8Array(journal.getSize()), view = new DataView(bytes.buffer)
        journal.read(bytes, {at: 0})
        this.end = Head
        while (this.end + 16 <= bytes.length) {
            const size = view.getUint32(this.end), whole = bytes.subarray(this.end, this.end + size)
            if (size < 16 || whole.length < size || checksum(whole.subarray(8)) !== view.getUint32(this.end + 4)) break
            const nameSize = view.getUint32(this.end + 12)
            const path = new TextDecoder().decode(whole.subarray(16, 16 + nameSize)), content = whole.slice(16 + nameSize)
            this.apply(view.getUint32(this.end + 8), path, content)
            this.end += size
        }
        this.cut(journal, this.end)
    }

    apply(kind, path, content) {
        if (kind === Put) this.files.set(path, content)
        if (kind === Remove) this.files.delete(path)
        if (kind !== Rename) return
        this.files.set(new TextDecoder().decode(content), this.files.get(path))
        this.files.delete(path)
    }

    write(journal, at, bytes) {
        try {
            if (journal.write(bytes, {at}) === bytes.length) return journal.flush(), true
        } catch (error) {
            console.warn(`The storage takes no more: ${error.message}`)
        }
        this.cut(journal, at)
        return false
    }
    // A full storage may refuse even this.
    cut(journal, size) {
        try {
            journal.truncate(size)
            return true
        } catch {
            return false
        }
    }
    add(kind, path, content) {
        const bytes = record(kind, path, content)
        if (!this.write(this.journals[this.current], this.end, bytes)) {
            if (!this.tidy(0) || !this.write(this.journals[this.current], this.end, bytes)) return false
        }
        this.end += bytes.length
        this.apply(kind, path, content)
        this.tidy(8 << 20)
        return true
    }
    put = (path, bytes) => this.add(Put, path, bytes.slice())
    remove = path => !this.files.has(path) || this.add(Remove, path, new Uint8Array(0))
    rename = (from, to) => this.add(Rename, from, new TextEncoder().encode(to))

    // False when there was nothing to gain, or no room to do it.
    tidy(allowed) {
        let used = Head
        for (const [path, bytes] of this.files) used += bytes.length + path.length + 16
        if (this.end - used <= Math.max(allowed, used * (allowed ? 1 : 0))) return false
        return this.beginJournal(1 - this.current)
    }
    beginJournal(number) {
        const journal = this.journals[number]
        if (!this.cut(journal, 0)) return false  // what is out of date could be taken for new
        let end = Head
        for (const [path, content] of this.files) {
            const bytes = record(Put, path, content)
            if (!this.write(journal, end, bytes)) return this.cut(journal, 0), false
            end += bytes.length
        }
        const head = new DataView(new ArrayBuffer(Head))
        head.setUint32(0, Mark)
        head.setUint32(4, this.age + 1)
        if (!this.write(journal, 0, new Uint8Array(head.buffer))) return false
        this.age += 1
        this.current = number
        this.end = end
        return true
    }
}

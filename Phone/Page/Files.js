// The file system that the game sees. Everything is in the memory; what lies below /data is also written to the browser's
// storage whenever the game flushes, closes, renames or deletes a file, before the call returns. Delivered content comes
// in packs, and those that haven't arrived when they are read are fetched on the spot.
const Errors = {exists: 20, invalid: 28, isFolder: 31, absent: 44, full: 51, noFolder: 54, notEmpty: 55, bad: 8, denied: 2, failed: 29}
const Kinds = {folder: 3, file: 4}

export class Files {
    constructor(content, storage) {
        this.content = content
        this.storage = storage
        this.folders = new Set(['', 'data', 'temporary', 'Content', 'ContentServer'])
        this.files = new Map()
        for (const [path, {size}] of content.files) this.files.set(path, {size, isContent: true, path})
        for (const [path, bytes] of storage.files) {
            this.addFolders(path)
            this.files.set(path, {size: bytes.length, bytes, isSaved: true})
        }
        this.open = new Map([[3, {path: '', isFolder: true}]])
        this.nextNumber = 4
    }

    addFolders(path) {
        for (let at = path.indexOf('/'); at >= 0; at = path.indexOf('/', at + 1)) this.folders.add(path.slice(0, at))
    }
    isLasting(path) {
        return path.startsWith('data/')
    }
    // True when the storage has it; false when it's full, and then everything is as before.
    keep(path, file) {
        if (!this.isLasting(path) || file.isSaved) return true
        return (file.isSaved = this.storage.put(path, file.bytes.subarray(0, file.size)))
    }
    read(file, at, into) {
        const size = Math.max(0, Math.min(into.length, file.size - at))
        if (file.isContent) this.content.read(file.path, at, into.subarray(0, size))
        else into.set(file.bytes.subarray(at, at + size))
        return size
    }
    write(file, at, from) {
        const end = at + from.length
        if (end > file.bytes.length) {
            const larger = new Uint8Array(Math.max(end, file.bytes.length * 2, 1024))
            larger.set(file.bytes.subarray(0, file.size))
            file.bytes = larger
        }
        file.bytes.set(from, at)
        file.size = Math.max(file.size, end)
        file.isSaved = false
    }

    // The system calls, as WebAssembly's programs expect them.
    calls(memory, random, environment) {
        const view = () => new DataView(memory().buffer)
        const bytes = (at, size) => new Uint8Array(memory().buffer, at, size)
        const pathOf = (folder, at, size) => {
            const parts = []
            const text = new TextDecoder().decode(bytes(at, size).slice())
            for (const part of `${this.open.get(folder)?.path ?? ''}/${text}`.split('/')) {
                if (part === '..') parts.pop()
                else if (part && part !== '.') parts.push(part)
            }
            return parts.join('/')
        }
        const vectors = function* (at, count) {
            for (let i = 0; i < count; ++i)
                yield bytes(view().getUint32(at + i * 8, true), view().getUint32(at + i * 8 + 4, true))
        }
        const set64 = (at, value) => view().setBigUint64(at, BigInt(Math.floor(value)), true)
        const facts = (to, file, path) => {
            bytes(to, 64).fill(0)
            view().setUint32(to + 8, [...path].reduce((sum, c) => (sum * 31 + c.charCodeAt(0)) | 0, 7) >>> 0, true)
            view().setUint8(to + 16, file ? Kinds.file : Kinds.folder)
            set64(to + 24, 1)
            set64(to + 32, file?.size ?? 0)
            return 0
        }
        const texts = list => ({
            sizes: (count, size) => {
                view().setUint32(count, list.length, true)
                view().setUint32(size, list.reduce((sum, text) => sum + new TextEncoder().encode(text).length + 1, 0), true)
                return 0
            },
            get: (pointers, to) => {
                list.forEach((text, i) => {
                    const encoded = new TextEncoder().encode(text + '\0')
                    view().setUint32(pointers + i * 4, to, true)
                    bytes(to, encoded.length).set(encoded)
                    to += encoded.length
                })
                return 0
            },
        })
        const lines = {1: '', 2: ''}
        const print = (stream, from) => {
            const all = (lines[stream] + new TextDecoder().decode(from.slice())).split('\n')
            lines[stream] = all.pop()
            for (const line of all) console[stream === 2 ? 'warn' : 'log'](line)
        }
        // A part that has yet to come may not come now.
        const readAt = (open, from, count, at, to) => {
            let got = 0
            try {
                for (const part of vectors(from, count)) {
                    const size = this.read(open.file, at + got, part)
                    got += size
                    if (size < part.length) break
                }
            } catch (error) {
                console.warn(error.message)
                return Errors.failed
            }
            view().setUint32(to, got, true)
            return 0
        }
        const known = (number, then) => (this.open.has(number) ? then(this.open.get(number)) : Errors.bad)
        const args = texts([]), environ = texts(environment)

        const calls = {
            args_sizes_get: args.sizes, args_get: args.get, environ_sizes_get: environ.sizes, environ_get: environ.get,
            clock_res_get: (clock, to) => (set64(to, 1000), 0),
            clock_time_get: (clock, precision, to) =>
                (set64(to, (clock === 0 ? Date.now() : performance.now()) * 1e6), 0),
            random_get: (to, size) => (random(bytes(to, size)), 0),
            proc_exit: code => {
                throw new Error(`the game has ended with code ${code}`)
            },
            sched_yield: () => 0,
            poll_oneoff: () => Errors.invalid,

            fd_prestat_get: (number, to) => (number === 3 ? (view().setUint32(to, 0, true), view().setUint32(to + 4, 1, true), 0) : Errors.bad),
            fd_prestat_dir_name: (number, to) => ((bytes(to, 1)[0] = 47), 0),
            fd_fdstat_get: (number, to) => {
                const isStream = number < 3, isFolder = this.open.get(number)?.isFolder
                if (!isStream && !this.open.has(number)) return Errors.bad
                bytes(to, 24).fill(0)
                view().setUint8(to, isStream ? 2 : isFolder ? Kinds.folder : Kinds.file)
                view().setUint16(to + 2, this.open.get(number)?.isAppended ? 1 : 0, true)
                view().setBigUint64(to + 8, isStream ? 0x40n : ~0n & 0xffffffffffffffffn, true)
                view().setBigUint64(to + 16, 0xffffffffffffffffn, true)
                return 0
            },
            fd_fdstat_set_flags: () => 0,
            fd_advise: () => 0,
            fd_filestat_get: (number, to) => known(number, open => facts(to, open.file, open.path)),
            fd_filestat_set_size: (number, size) =>
                known(number, open => {
                    if (open.file.isContent) return Errors.denied
                    const before = open.file.size
                    open.file.size = 0
                    open.file.isSaved = false
                    if (Number(size)) this.write(open.file, 0, open.file.bytes.slice(0, Math.min(before, Number(size))))
                    if (open.file.size < size) this.write(open.file, open.file.size, new Uint8Array(Number(size) - open.file.size))
                    return 0
                }),
            fd_read: (number, from, count, to) =>
                known(number, open => {
                    if (open.isFolder) return Errors.isFolder
                    const error = readAt(open, from, count, open.at, to)
                    if (!error) open.at += view().getUint32(to, true)
                    return error
                }),
            fd_pread: (number, from, count, at, to) =>
                known(number, open => readAt(open, from, count, Number(at), to)),
            fd_write: (number, from, count, to) => {
                let sum = 0
                for (const part of vectors(from, count)) {
                    if (number < 3) print(number, part)
                    else {
                        const open = this.open.get(number)
                        if (!open?.file || open.file.isContent) return Errors.bad
                        if (open.isAppended) open.at = open.file.size
                        this.write(open.file, open.at, part)
                        open.at += part.length
                    }
                    sum += part.length
                }
                view().setUint32(to, sum, true)
                return 0
            },
            fd_seek: (number, offset, from, to) =>
                known(number, open => {
                    open.at = Number(offset) + [0, open.at, open.file?.size ?? 0][from]
                    set64(to, open.at)
                    return 0
                }),
            fd_tell: (number, to) => known(number, open => (set64(to, open.at), 0)),
            fd_sync: number =>
                known(number, open => (open.isFolder || open.file.isContent || this.keep(open.path, open.file) ? 0 : Errors.full)),
            fd_close: number =>
                known(number, open => {
                    this.open.delete(number)
                    const isThere = open.file && this.files.get(open.path) === open.file && !open.file.isContent
                    return !isThere || this.keep(open.path, open.file) ? 0 : Errors.full
                }),
            fd_readdir: (number, to, room, cookie, used) =>
                known(number, open => {
                    const start = open.path ? open.path + '/' : ''
                    const inside = path => path !== open.path && path.startsWith(start) && !path.slice(start.length).includes('/')
                    if (cookie === 0n || !open.list)
                        open.list = [...[...this.folders].filter(inside).map(path => [path, Kinds.folder]),
                            ...[...this.files.keys()].filter(inside).map(path => [path, Kinds.file])]
                    let at = 0
                    for (let i = Number(cookie); i < open.list.length && at < room; ++i) {
                        const name = new TextEncoder().encode(open.list[i][0].slice(start.length))
                        const entry = new DataView(new ArrayBuffer(24 + name.length))
                        entry.setBigUint64(0, BigInt(i + 1), true)
                        entry.setUint32(16, name.length, true)
                        entry.setUint8(20, open.list[i][1])
                        const whole = new Uint8Array(entry.buffer)
                        whole.set(name, 24)
                        bytes(to + at, Math.min(whole.length, room - at)).set(whole.subarray(0, room - at))
                        at += Math.min(whole.length, room - at)
                    }
                    view().setUint32(used, at, true)
                    return 0
                }),

            path_filestat_get: (folder, flags, at, size, to) => {
                const path = pathOf(folder, at, size)
                const file = this.files.get(path)
                return file || this.folders.has(path) ? facts(to, file, path) : Errors.absent
            },
            path_open: (folder, lookup, at, size, create, rights, inherited, flags, to) => {
                const path = pathOf(folder, at, size)
                const isFolder = this.folders.has(path), parent = path.slice(0, Math.max(path.lastIndexOf('/'), 0))
                let file = this.files.get(path)
                if (file && create & 2) return Errors.noFolder
                if (!file && !isFolder) {
                    if (!(create & 1)) return Errors.absent
                    if (!this.folders.has(parent)) return Errors.absent
                    this.files.set(path, (file = {size: 0, bytes: new Uint8Array(0)}))
                } else if (create & 4) return Errors.exists
                if (file && create & 8) {
                    if (file.isContent) return Errors.denied
                    file.size = 0
                    file.isSaved = false
                }
                this.open.set(this.nextNumber, {path, file, isFolder, at: 0, isAppended: flags & 1})
                view().setUint32(to, this.nextNumber++, true)
                return 0
            },
            path_create_directory: (folder, at, size) => {
                const path = pathOf(folder, at, size)
                if (this.folders.has(path) || this.files.has(path)) return Errors.exists
                this.folders.add(path)
                return 0
            },
            path_remove_directory: (folder, at, size) => {
                const path = pathOf(folder, at, size)
                if (!this.folders.has(path)) return Errors.absent
                if ([...this.files.keys(), ...this.folders].some(each => each.startsWith(path + '/'))) return Errors.notEmpty
                this.folders.delete(path)
                return 0
            },
            path_unlink_file: (folder, at, size) => {
                const path = pathOf(folder, at, size)
                const file = this.files.get(path)
                if (!file) return this.folders.has(path) ? Errors.isFolder : Errors.absent
                if (file.isContent) return Errors.denied
                this.files.delete(path)
                if (this.isLasting(path)) this.storage.remove(path)
                return 0
            },
            path_rename: (folder, at, size, newFolder, newAt, newSize) => {
                const from = pathOf(folder, at, size), to = pathOf(newFolder, newAt, newSize)
                const file = this.files.get(from)
                if (!file) return this.folders.has(from) ? Errors.invalid : Errors.absent
                if (from === to) return 0
                if (this.isLasting(from) && this.isLasting(to)) {
                    if (!this.keep(from, file) || !this.storage.rename(from, to)) return Errors.full
                } else if (this.isLasting(to)) {
                    file.isSaved = false
                    if (!this.keep(to, file)) return Errors.full
                } else if (this.isLasting(from)) this.storage.remove(from)
                this.files.delete(from)
                this.files.set(to, file)
                for (const open of this.open.values()) if (open.file === file) open.path = to
                return 0
            },
        }
        // Links, times and the like exist on no page.
        return new Proxy(calls, {get: (_, name) => calls[name] ?? (() => Errors.invalid)})
    }
}

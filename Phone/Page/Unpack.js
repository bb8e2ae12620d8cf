// Opens what `pack` has made small; see Unpack.c. The first four bytes tell the size.
let program

export async function prepareUnpacking(bytes) {
    program = await WebAssembly.compile(bytes)
}

export function unpack(packed) {
    const {exports} = new WebAssembly.Instance(program)
    const size = new DataView(packed).getUint32(0, true), from = exports.__heap_base.value, to = from + packed.byteLength
    exports.memory.grow(Math.ceil((to + size) / 65536))
    new Uint8Array(exports.memory.buffer).set(new Uint8Array(packed, 4), from)
    if (!exports.unpack(from, packed.byteLength - 4, to, size)) throw new Error('a part of the game is damaged')
    return new Uint8Array(exports.memory.buffer, to, size).slice()
}

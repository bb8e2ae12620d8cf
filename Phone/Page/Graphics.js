// OpenGL ES 3 as the game calls it, on the browser's WebGL 2, which has the same functions. Things that the game knows by
// number stand in one list.
export function graphics(gl, memory, keep) {
    const things = [null], free = []
    const add = thing => {
        const name = free.pop() ?? things.length
        things[name] = thing
        return name
    }
    const bytes = (at, size) => new Uint8Array(memory().buffer, at, size)
    const numbers = (at, count) => new Uint32Array(memory().buffer, at, count)
    const text = (at, size) => new TextDecoder().decode(bytes(at, size ?? bytes(at).indexOf(0)).slice())
    const make = create => (count, names) => {
        for (let i = 0; i < count; ++i) numbers(names, count)[i] = add(create.call(gl))
    }
    const drop = remove => (count, names) => {
        for (const name of numbers(names, count)) {
            if (!name || !things[name]) continue
            remove.call(gl, things[name])
            things[name] = null
            free.push(name)
        }
    }
    const of = bind => (kind, name) => bind.call(gl, kind, things[name])
    const pixels = (at, width, height, format, type) => {
        if (!at) return null
        const row = gl.getParameter(gl.UNPACK_ROW_LENGTH) || width
        const count = (height - 1) * row + width
        if (type === gl.UNSIGNED_SHORT_5_6_5) return new Uint16Array(memory().buffer, at, count)
        return bytes(at, count * (format === gl.RED ? 1 : 4))
    }
    const strings = {}

    const own = {
        glGenTextures: make(gl.createTexture), glDeleteTextures: drop(gl.deleteTexture),
        glGenBuffers: make(gl.createBuffer), glDeleteBuffers: drop(gl.deleteBuffer),
        glGenFramebuffers: make(gl.createFramebuffer), glDeleteFramebuffers: drop(gl.deleteFramebuffer),
        glGenRenderbuffers: make(gl.createRenderbuffer), glDeleteRenderbuffers: drop(gl.deleteRenderbuffer),
        glGenVertexArrays: make(gl.createVertexArray), glDeleteVertexArrays: drop(gl.deleteVertexArray),
        glBindTexture: of(gl.bindTexture), glBindBuffer: of(gl.bindBuffer), glBindFramebuffer: of(gl.bindFramebuffer),
        glBindRenderbuffer: of(gl.bindRenderbuffer), glBindVertexArray: name => gl.bindVertexArray(things[name]),
        glFramebufferTexture2D: (target, place, kind, name, level) =>
            gl.framebufferTexture2D(target, place, kind, things[name], level),
        glFramebufferRenderbuffer: (target, place, kind, name) =>
            gl.framebufferRenderbuffer(target, place, kind, things[name]),

        glBufferData: (target, size, at, use) => gl.bufferData(target, at ? bytes(at, size) : size, use),
        glBufferSubData: (target, offset, size, at) => gl.bufferSubData(target, offset, bytes(at, size)),
        glTexImage2D: (target, level, inside, width, height, border, format, type, at) =>
            gl.texImage2D(target, level, inside, width, height, border, format, type, pixels(at, width, height, format, type)),
        glTexSubImage2D: (target, level, x, y, width, height, format, type, at) =>
            gl.texSubImage2D(target, level, x, y, width, height, format, type, pixels(at, width, height, format, type)),
        glReadPixels: (x, y, width, height, format, type, at) =>
            gl.readPixels(x, y, width, height, format, type, bytes(at, width * height * 4)),
        glVertexAttribPointer: (place, size, type, isShare, stride, offset) =>
            gl.vertexAttribPointer(place, size, type, !!isShare, stride, offset),
        glClearBufferfv: (buffer, number, at) => gl.clearBufferfv(buffer, number, new Float32Array(memory().buffer, at, 4)),
        glColorMask: (...colors) => gl.colorMask(...colors.map(Boolean)),

        glCreateShader: kind => add(gl.createShader(kind)),
        glCreateProgram: () => add(gl.createProgram()),
        glDeleteShader: name => gl.deleteShader(things[name]),
        glDeleteProgram: name => gl.deleteProgram(things[name]),
        glShaderSource: (name, count, texts) =>
            gl.shaderSource(things[name], [...numbers(texts, count)].map(at => text(at)).join('')),
        glReleaseShaderCompiler: () => {},  // the browser does it
        glCompileShader: name => gl.compileShader(things[name]),
        glAttachShader: (program, shader) => gl.attachShader(things[program], things[shader]),
        glBindAttribLocation: (program, place, name) => gl.bindAttribLocation(things[program], place, text(name)),
        glLinkProgram: name => gl.linkProgram(things[name]),
        glUseProgram: name => gl.useProgram(things[name]),
        glGetShaderiv: (name, what, to) => (numbers(to, 1)[0] = gl.getShaderParameter(things[name], what)),
        glGetProgramiv: (name, what, to) => (numbers(to, 1)[0] = gl.getProgramParameter(things[name], what)),
        glGetShaderInfoLog: (name, room, size, to) => write(gl.getShaderInfoLog(things[name]), room, size, to),
        glGetProgramInfoLog: (name, room, size, to) => write(gl.getProgramInfoLog(things[name]), room, size, to),
        glGetUniformLocation: (program, name) => {
            const place = gl.getUniformLocation(things[program], text(name))
            return place ? add(place) : -1
        },
        glUniform1i: (place, a) => place >= 0 && gl.uniform1i(things[place], a),
        glUniform1f: (place, a) => place >= 0 && gl.uniform1f(things[place], a),
        glUniform2f: (place, a, b) => place >= 0 && gl.uniform2f(things[place], a, b),
        glUniform3f: (place, a, b, c) => place >= 0 && gl.uniform3f(things[place], a, b, c),
        glUniform4f: (place, a, b, c, d) => place >= 0 && gl.uniform4f(things[place], a, b, c, d),
        glGetIntegerv: (what, to) => (numbers(to, 1)[0] = gl.getParameter(what)),
        glGetString: what => (strings[what] ??= keep(String(gl.getParameter(what)))),
    }
    function write(message, room, size, to) {
        const written = new TextEncoder().encode(message ?? '').subarray(0, room - 1)
        bytes(to, room).set(written)
        bytes(to, room)[written.length] = 0
        if (size) numbers(size, 1)[0] = written.length
    }
    // Whatever is left takes plain numbers: glEnable is gl.enable.
    return new Proxy(own, {
        get: (_, name) => own[name] ?? gl[name[2].toLowerCase() + name.slice(3)]?.bind(gl),
    })
}

// Requests and lasting lines to servers, carried out by the browser.
export function network(game, text, give) {
    const requests = new Map(), sockets = new Map()

    async function send(id, method, url, headers, body, secondsLimit, stallLimit, largest) {
        const stop = new AbortController()
        requests.set(id, stop)
        let reason = 'the server did not answer in time', code = 0, content = new Uint8Array(0), stalled
        const over = secondsLimit && setTimeout(() => stop.abort(), secondsLimit * 1000)
        const alive = () => {
            clearTimeout(stalled)
            if (stallLimit) stalled = setTimeout(() => stop.abort(), stallLimit * 1000)
        }
        try {
            alive()
            const answer = await fetch(url, {
                method, headers, body: body.length ? body : undefined, signal: stop.signal, credentials: 'omit',
                cache: 'no-store', redirect: method === 'GET' ? 'follow' : 'error',  // what is told to one server is for no other
            })
            if (answer.redirected && !answer.url.startsWith('https:')) throw new Error('only https leads to another computer')
            const expected = Number(answer.headers.get('Content-Length') ?? 0), parts = []
            let received = 0
            for (const reader = answer.body?.getReader(); reader; ) {
                const {done, value} = await reader.read()
                if (done) break
                alive()
                parts.push(value)
                received += value.length
                if (largest && received > largest) throw new Error('the answer is too large')
                if (requests.has(id)) game().progressed(id, received, Math.max(expected, received))
            }
            content = new Uint8Array(await new Blob(parts).arrayBuffer())
            code = answer.status
            reason = ''
        } catch (error) {
            if (!stop.signal.aborted) reason = error.message
        }
        clearTimeout(over)
        clearTimeout(stalled)
        if (requests.delete(id)) game().answered(id, code, ...give(content), ...give(reason))
    }

    return {
        sendRequest: (id, method, methodSize, url, urlSize, headers, headersSize, body, bodySize, ...limits) => {
            const pairs = text(headers, headersSize).split('\n').filter(Boolean)
                .map(line => [line.slice(0, line.indexOf(':')), line.slice(line.indexOf(':') + 1).trim()])
            send(id, text(method, methodSize), text(url, urlSize), pairs, text.bytes(body, bodySize), ...limits)
        },
        cancelRequest: id => {
            requests.get(id)?.abort()
            requests.delete(id)
        },
        openSocket: (id, url, size) => {
            const socket = new WebSocket(text(url, size))
            socket.binaryType = 'arraybuffer'
            let wasOpen = false
            socket.onopen = () => ((wasOpen = true), game().socketOpened(id))
            socket.onmessage = ({data}) =>
                game().socketReceived(id, ...give(typeof data === 'string' ? data : new Uint8Array(data)))
            socket.onclose = ({wasClean}) => {
                sockets.delete(id)
                game().socketEnded(id, ...give(wasClean ? '' : wasOpen ? 'the server has hung up' : "the server doesn't answer"))
            }
            sockets.set(id, socket)
        },
        sendSocket: (id, at, size) => sockets.get(id)?.send(text.bytes(at, size)),
        closeSocket: id => sockets.get(id)?.close(),
    }
}

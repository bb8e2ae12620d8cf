// Plays what the game has mixed, on the browser's thread for sound. Silence bridges a frame that took too long.
class Speaker extends AudioWorkletProcessor {
    parts = []
    at = 0
    played = 0

    constructor() {
        super()
        this.port.onmessage = ({data}) => {
            data.onmessage = ({data: part}) => this.parts.push(part)
            this.game = data
        }
    }
    process(inputs, [[left, right]]) {
        for (let i = 0; i < left.length; ++i) {
            const part = this.parts[0]
            if (!part) break
            left[i] = part[this.at++]
            right[i] = part[this.at++]
            if (this.at >= part.length) {
                this.parts.shift()
                this.at = 0
            }
        }
        this.played += left.length
        if (this.played % 1024 === 0) this.game?.postMessage(this.played)
        return true
    }
}
registerProcessor('speaker', Speaker)

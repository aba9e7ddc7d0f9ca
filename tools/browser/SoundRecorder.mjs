// Records what a web page plays, on the browser's own audio thread.

/** Runs in the page: every connection to the speakers gets a second one, to the recorder. */
function tapSpeakers() {
    const processor = `registerProcessor("recorder", class extends AudioWorkletProcessor {
        process([[left, right]]) {
            this.port.postMessage([currentFrame, left?.slice(), right?.slice()]);
            return true;
        }
    });`;
    let blocks = [];
    const {connect} = AudioNode.prototype;
    AudioNode.prototype.connect = function(target, ...rest) {
        if (target === this.context.destination)
            this.context.audioWorklet.addModule(URL.createObjectURL(new Blob([processor], {type: "text/javascript"})))
                .then(() => {
                    const recorder = new AudioWorkletNode(this.context, "recorder", {numberOfOutputs: 0});
                    recorder.port.onmessage = ({data}) => blocks.push(data);
                    connect.call(this, recorder);
                });
        return connect.call(this, target, ...rest);
    };

    const toText = samples => {
        const bytes = new Uint8Array(samples.buffer);
        let text = "";
        for (let i = 0; i < bytes.length; i += 30000)
            text += btoa(String.fromCharCode(...bytes.subarray(i, i + 30000)));
        return text;
    };
    window.takeRecording = () => {
        const first = blocks[0]?.[0] ?? 0;
        const samples = new Float32Array(2 * (blocks.length ? blocks.at(-1)[0] + 128 - first : 0));
        for (const [frame, left, right = left] of blocks)
            left?.forEach((sample, i) => samples.set([sample, right[i]], 2 * (frame - first + i)));
        blocks = [];
        return toText(samples);
    };
    window.decodeSound = async address => {
        const file = await (await fetch(address)).arrayBuffer();
        const sound = await new OfflineAudioContext(1, 1, 44100).decodeAudioData(file);
        return toText(sound.getChannelData(0));
    };
}

const fromText = text => new Float32Array(new Uint8Array(Buffer.from(text, "base64")).buffer);

/** Call it before the page opens. */
export async function recordSound(page) {
    await page.send("Page.setBypassCSP", {enabled: true});
    await page.send("Page.addScriptToEvaluateOnNewDocument", {source: `(${tapSpeakers})()`});
}

/** Returns what the page has played since the last call, as interleaved stereo at its own sample rate. */
export async function takeRecording(page) {
    return fromText(await page.evaluate("takeRecording()"));
}

/** Returns the left channel of a sound file at 44100 Hz. */
export async function decodeSound(page, address) {
    return fromText(await page.evaluate(`decodeSound(${JSON.stringify(address)})`));
}

// Decodes images and animations in workers of the page. The game takes the answers in the order of the files. Until then, they
// stay outside of its memory.

const imageDecoder = {
    workers: [],

    start() {
        if (imageDecoder.workers.length > 0)
            return; // the page has already started them
        Object.assign(imageDecoder, {answers: [], hasFailed: false});
        const fail = () => imageDecoder.hasFailed = true;
        try {
            for (const unanswered of [[], []]) {
                const worker = new Worker(Module.locateFile("decoder.js"));
                worker.onmessage = ({data}) => Object.assign(unanswered.shift(), data);
                worker.onerror = fail; // the page may forbid workers
                imageDecoder.workers.push({worker, unanswered});
            }
        } catch { // which Safari reports like this
            fail();
        }
    },

    stop() {
        for (const {worker} of imageDecoder.workers.splice(0))
            worker.terminate(); // it won't answer what it still has
        imageDecoder.answers = [];
    },

    decode(file) {
        const answer = {}; // until the worker fills it
        const {worker, unanswered} = imageDecoder.workers.reduce((one, other) =>
            one.unanswered.length <= other.unanswered.length ? one : other);
        worker.postMessage(file, [file.buffer]);
        unanswered.push(answer);
        imageDecoder.answers.push(answer);
    },

    /** Writes the sizes of the first answer to the game's memory. Returns whether it has arrived. */
    readSizes(place) {
        const first = imageDecoder.answers[0];
        if (!first?.pixels)
            return false;
        HEAP32.set([first.width, first.height, first.source.length, first.rest.length], place / 4);
        return true;
    },

    /** Copies rows of the first answer's image into the texture that is bound. */
    upload(first, count, width) {
        GLctx.texSubImage3D(GLctx.TEXTURE_2D_ARRAY, 0, 0, first, 0, width, count, 1, GLctx.RGBA, GLctx.UNSIGNED_BYTE,
            imageDecoder.answers[0].pixels, 4 * width * first);
    },

    /** Copies the first answer to the game's memory and removes it. The image has no place if it has been uploaded. */
    take(image, source, rest) {
        const answer = imageDecoder.answers.shift();
        if (image)
            HEAPU8.set(answer.pixels, image);
        HEAPU8.set(answer.source, source);
        HEAPU8.set(answer.rest, rest);
    },

    /** In the worker: calls a function with the place and size of each file that arrives. */
    serve(decode) {
        onmessage = ({data}) => {
            const file = _malloc(data.length);
            HEAPU8.set(data, file);
            decode(file, data.length);
            _free(file);
        };
    },

    /** In the worker */
    answer(width, height, pixels, source, rest) {
        postMessage({width, height, pixels, source, rest}, [pixels.buffer, source.buffer, rest.buffer]);
    },
};

// Decodes images and animations in a worker of the page. The answers come in the order of the files, and stay outside of the
// game's memory until it takes them.

const imageDecoder = {
    start() {
        const worker = new Worker(Module.locateFile("decoder.js"));
        Object.assign(imageDecoder, {worker, answers: [], hasFailed: false});
        worker.onmessage = ({data}) => imageDecoder.answers.push(data);
        worker.onerror = () => imageDecoder.hasFailed = true; // the page may forbid workers
    },

    stop() {
        imageDecoder.worker.terminate(); // it won't answer what it still has
        imageDecoder.answers = [];
    },

    decode(file) {
        imageDecoder.worker.postMessage(file, [file.buffer]);
    },

    /** Writes the sizes of the first answer to the game's memory. Returns whether there is one. */
    readSizes(place) {
        const first = imageDecoder.answers[0];
        if (first)
            HEAP32.set([first.width, first.height, first.source.length, first.rest.length], place / 4);
        return Boolean(first);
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

// Calls the main loop while the browser displays no frames, and measures the canvas for it.

const mainLoop = {
    /** Calls a function, which returns after how many milliseconds to call it again. */
    startTimer(tick, argument) {
        // Browsers call the timers of a hidden page only once a second, and later once a minute, but not those of its workers.
        const callWithoutWorker = () => setInterval(() => callUserCallback(() => tick(argument)), 1000);
        try {
            const worker = new Worker("timer.js");
            worker.onmessage = () => callUserCallback(() => worker.postMessage(tick(argument)));
            worker.onerror = callWithoutWorker; // the page may forbid workers
            worker.postMessage(0);
        } catch { // which Safari reports like this
            callWithoutWorker();
        }
    },

    /** Returns the canvas's height or width. Browsers round the position of its edges, not its size. */
    canvasPixels(vertical) {
        const {left, right, top, bottom} = Module.canvas.getBoundingClientRect();
        const [first, last] = vertical ? [top, bottom] : [left, right];
        return Math.round(last * devicePixelRatio) - Math.round(first * devicePixelRatio);
    },
};

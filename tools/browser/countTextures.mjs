// Measures the memory of the web page's textures.

/** Runs in the page before its own scripts: adds up the sizes of the textures. */
export function countTextures() {
    const context = WebGL2RenderingContext.prototype;
    const sizes = new Map(), bound = new WeakMap();
    const replace = (name, extra) => {
        const original = context[name];
        context[name] = function (...parameters) {
            extra(this, ...parameters);
            return original.apply(this, parameters);
        };
    };
    replace("bindTexture", (gl, target, texture) => bound.set(gl, texture));
    replace("deleteTexture", (gl, texture) => sizes.delete(texture));
    const setSize = (gl, target, levels, format, width, height, layers = 1) =>
        sizes.set(bound.get(gl), 4 * width * height * layers);
    replace("texStorage3D", setSize);
    replace("texImage2D", (...parameters) => setSize(...parameters.slice(0, 6)));
    window.textureBytes = () => [...sizes.values()].reduce((sum, size) => sum + size, 0);
}

#include "runtime/device/Window.h"
#include "runtime/display/Image.h"
#include "runtime/display/Stage.h"
#include "runtime/drawing/GlRenderer.h"

#include <SDL.h>
#include <benchmark/benchmark.h>

namespace {

constexpr int quads = 3000, textures = 16;
constexpr int width = 1280, height = 720, side = 48;

// Measures only our own work: the driver accepts the calls but draws nothing.
const int noopDriver = setenv("GALLIUM_NOOP", "1", 0);

Bitmap plate(int index)
{
    return {side, side, Color(0x102030 * (index + 1) & 0xffffff)};
}

/// A quad's position in a frame, shared by both benchmarks.
struct Motion {
    double x, y, rotation, alpha;

    Motion(int quad, int frame)
        : x((quad * 37 + frame * 3) % width)
        , y((quad * 91 + frame * 2) % height)
        , rotation(0.01 * (quad + frame))
        , alpha(0.5 + quad % 5 * 0.1)
    {
    }
};

void reportQuads(benchmark::State& state)
{
    state.counters["us_per_1000_quads"] = benchmark::Counter(
        quads / 1000.0 * 1e-6, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

void displayTree(benchmark::State& state)
{
    Window window("benchmark", width, height, true);
    GlRenderer renderer;
    auto stage = make<Stage>(width, height);
    stage->setWindowSize(width, height);
    std::vector<Texture> plates;
    for (int i = 0; i < textures; ++i)
        plates.emplace_back(plate(i));
    std::vector<Image*> images;
    View* group = nullptr;
    for (int i = 0; i < quads; ++i) {
        if (i % 25 == 0)
            group = stage->addChild(make<View>());
        images.push_back(group->addChild(make<Image>(plates[std::size_t(i / 3 % textures)])));
        images.back()->setPivot(side / 2.0, side / 2.0);
    }
    DrawList list;
    int frame = 0;
    for (auto _ : state) {
        state.PauseTiming();
        ++frame;
        for (int i = 0; i < quads; ++i) {
            const Motion now(i, frame);
            images[std::size_t(i)]->setPosition(now.x, now.y);
            images[std::size_t(i)]->setRotation(now.rotation);
            images[std::size_t(i)]->setAlpha(now.alpha);
        }
        state.ResumeTiming();
        stage->render(list);
        renderer.load();
        renderer.draw(list, width, height);
    }
    reportQuads(state);
    stage->destroy();
}

BENCHMARK(displayTree);

/// Draws the same scene with SDL. The vertices are computed here, and every three quads share a texture and a call.
void sdlRenderGeometry(benchmark::State& state)
{
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("benchmark", 0, 0, width, height, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    std::vector<SDL_Texture*> plates;
    for (int i = 0; i < textures; ++i) {
        plates.push_back(
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, side, side));
        SDL_UpdateTexture(plates.back(), nullptr, plate(i).pixels.data(), side * 4);
        SDL_SetTextureBlendMode(plates.back(), SDL_BLENDMODE_BLEND);
    }
    std::vector<int> indices;
    for (int quad = 0; quad < quads; ++quad)
        for (int corner : {0, 1, 2, 2, 1, 3})
            indices.push_back(quad * 4 + corner);
    std::vector<Motion> motions;
    std::vector<SDL_Vertex> vertices;
    int frame = 0;
    for (auto _ : state) {
        state.PauseTiming();
        ++frame;
        motions.clear();
        for (int i = 0; i < quads; ++i)
            motions.emplace_back(i, frame);
        state.ResumeTiming();
        vertices.clear();
        for (const Motion& now : motions) {
            const auto cosine = float(std::cos(now.rotation)), sine = float(std::sin(now.rotation));
            for (int corner = 0; corner < 4; ++corner) {
                const float u = float(corner % 2), v = float(corner / 2);
                const float x = (u - 0.5f) * side, y = (v - 0.5f) * side;
                vertices.push_back(
                    {{float(now.x) + cosine * x - sine * y, float(now.y) + sine * x + cosine * y},
                        {255, 255, 255, Uint8(now.alpha * 255)}, {u, v}});
            }
        }
        SDL_RenderClear(renderer);
        for (int first = 0; first < quads; first += 3)
            SDL_RenderGeometry(renderer, plates[std::size_t(first / 3 % textures)],
                &vertices[std::size_t(first) * 4], 12, indices.data(), 18);
        SDL_RenderPresent(renderer);
    }
    reportQuads(state);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_Quit();
}

BENCHMARK(sdlRenderGeometry);

}

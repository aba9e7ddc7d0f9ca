#include "gallery/GalleryPage.h"
#include "runtime/clips/ClipReader.h"
#include "runtime/display/Quad.h"
#include "runtime/storage/files.h"

#include <numbers>

namespace {

/// Returns an animation of a cat, clipped by a moving round mask. In front of the cat is an empty layer for a label.
Ref<Timeline> maskedCat(const ClipBundle& bundle)
{
    Bitmap disc(90, 90);
    for (int y = 0; y < 90; ++y)
        for (int x = 0; x < 90; ++x)
            if (std::hypot(x - 44.5, y - 44.5) < 44)
                std::fill_n(disc.at(x, y), 4, 255);
    auto timeline = make<Timeline>();
    timeline->parts = {{"plate", Texture::filled(110, 110, 0x9a4bb0)},
        {"cat", {}, bundle.timeline("cat_wave")}, {"hole", Texture(std::move(disc)), nullptr, true},
        {"lid", Texture::filled(110, 6, 0xffb61f)}};
    for (int frame = 0; frame < 60; ++frame) {
        const double x = 10 + 25 * std::sin(frame * std::numbers::pi / 30);
        timeline->frames.push_back(
            {{Timeline::Instance{0}, Timeline::Instance{1, {0.34, 0, 0, 0.34, 0, 0}, 1, 2},
                 Timeline::Instance{2, {1, 0, 0, 1, x, 10}}, Timeline::Instance{3, {1, 0, 0, 1, 0, 92}}},
                {}});
    }
    timeline->insertLayer("sign", "lid");
    return timeline;
}

const GalleryPage page{"clips", [](GallerySheet& sheet) {
    double x = 40, y = 50;
    Ref<Timeline> masked;
    for (const char* file : {"pack_base", "pack_common"}) {
        const std::string path = programFolder() + "pack/720/animations/" + file + ".zip";
        const auto bundle = ClipReader(readFile(path), path).makeBundle();
        if (!masked)
            masked = maskedCat(*bundle);
        for (const auto& [name, timeline] : bundle->timelines()) {
            const Rect& bounds = timeline->bounds;
            const double scale = std::min(1.0, 110 / std::max(bounds.width, bounds.height));
            sheet.caption(name, x, y - 12)->setScale(0.7);
            addAt(&sheet, make<Quad>(bounds.width * scale, bounds.height * scale, 0xe4d8f0), x, y);
            Clip* clip = addClipAt(&sheet, timeline, x - bounds.x * scale, y - bounds.y * scale);
            clip->setScale(scale);
            x += 124;
            if (x > 1180) {
                x = 40;
                y += 136;
            }
        }
    }
    sheet.caption("mask and layer", x, y - 12)->setScale(0.7);
    Clip* clip = addClipAt(&sheet, masked, x, y);
    addTextAt(clip->part("sign"), "PEEK", {.font = "Walrus Bold", .size = 30}, 55, 92);
}};

}

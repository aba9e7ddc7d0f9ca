#include "gallery/GalleryPage.h"
#include "runtime/clips/ClipReader.h"
#include "runtime/display/Quad.h"
#include "runtime/storage/files.h"

static const GalleryPage page{"clips", [](GallerySheet& sheet) {
    double x = 40, y = 50;
    for (const char* file : {"pack_base", "pack_common"}) {
        const std::string path = programFolder() + "pack/720/animations/" + file + ".zip";
        const auto bundle = ClipReader(readFile(path), path).makeBundle();
        for (const auto& [name, timeline] : bundle->timelines()) {
            const Rect& bounds = timeline->bounds;
            const double scale = std::min(1.0, 110 / std::max(bounds.width, bounds.height));
            sheet.caption(name, x, y - 12)->setScale(0.7);
            place(&sheet, make<Quad>(bounds.width * scale, bounds.height * scale, 0xe4d8f0), x, y);
            Clip* clip = placeClip(&sheet, timeline, x - bounds.x * scale, y - bounds.y * scale);
            clip->setScale(scale);
            x += 124;
            if (x > 1180) {
                x = 40;
                y += 136;
            }
        }
    }
}};

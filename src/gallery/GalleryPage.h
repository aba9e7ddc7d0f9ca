// A page of the gallery: one part of the runtime or one kind of widget, in all its states side by side.
//
// Each page is a source file of its own in this folder, and needs no mention anywhere else:
//     static const GalleryPage page{"labels", [](GallerySheet& sheet) {
//         sheet.caption("shrinks to fit", 100, 60);
//         place(&sheet, make<Label>(...), 100, 80);
//     }};
#pragma once
#include "gallery/GallerySheet.h"

struct GalleryPage {
    using Fill = void (*)(GallerySheet& sheet);

    /// `game` lays it out on the game's own stage, which is as wide as the device makes it. The others are 1280 x 720
    /// at least.
    enum class Stage { sheet, game };

    GalleryPage(std::string_view name, Fill fill, Stage stage = Stage::sheet);
    GalleryPage(const GalleryPage&) = delete;

    /// Sorted by name.
    static std::vector<const GalleryPage*> all();

    const std::string_view name;
    const Fill fill;
    const Stage stage;
};

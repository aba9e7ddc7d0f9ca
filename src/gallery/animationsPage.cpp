#include "gallery/GalleryPage.h"
#include "gallery/Rows.h"
#include "game/assets/AnimationContainer.h"

namespace {

AnimationContainer* addCat(Rows& rows, const std::string& name, int passes)
{
    auto cat = make<AnimationContainer>(MovieClipAsset::PackBase());
    cat->playTimeline("cat_wave", false, false, 30, passes);
    cat->setScale(0.7);
    return rows.add(std::move(cat), name);
}

/// Shows the events dispatched after each pass.
void addPasses(Rows& rows)
{
    AnimationContainer* cat = addCat(rows, "three times", 3);
    auto* log = rows.add(make<Label>("", TextFormat{.size = 24, .color = 0x5b4a70}, 150, 150), "its events");
    const auto print = [log](const char* text) { log->setText(log->text() + text + "\n"); };
    cat->dispatchOnCompleteTimeline = true;
    cat->addEventListener(AnimationContainer::EVENT_COMPLETE_TIMELINE, {log, [print] { print("pass"); }});
    cat->addEventListener(View::COMPLETE, {log, [print] { print("complete"); }});
}

const GalleryPage page{"animations", [](GallerySheet& sheet) {
    Rows rows(sheet, 300);
    addCat(rows, "endless loop", 0);
    addCat(rows, "reversed", 0)->setReverse(true);
    addCat(rows, "stopped on frame 40", 0)->goToAndStop(40);
    addPasses(rows);
    addCat(rows, "frames 20 to 40 repeat 5 times", 1)->cycle("gallery", 20, 40, 5, true);
}};

}

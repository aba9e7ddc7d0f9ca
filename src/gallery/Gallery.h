// Shows one gallery page at a time; the arrow keys switch pages.
#pragma once
#include "gallery/GalleryPage.h"
#include "runtime/display/Stage.h"

/// Fills the window.
class Gallery : public View {
public:
    /// Throws std::runtime_error for an unknown page.
    void show(std::string_view name);
    /// Moves forward by `count` pages, or back if it is negative. Wraps around at the ends.
    void turnPages(int count);

protected:
    void stageChanged(bool shown) override;

private:
    void onKey(const Key& key);
    void fitStage();
    void showCurrent();

    std::vector<const GalleryPage*> pages_ = GalleryPage::all();
    std::size_t current_ = 0;
};

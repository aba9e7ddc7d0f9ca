// Leafs through the pages, one at a time.
#pragma once
#include "gallery/GalleryPage.h"

class Gallery : public View {
public:
    Gallery(double width, double height);

    /// Throws std::runtime_error when there is no such page.
    void show(std::string_view name);
    void leaf(int pages);

private:
    void showCurrent();

    std::vector<const GalleryPage*> pages_ = GalleryPage::all();
    std::size_t current_ = 0;
    double width_, height_;
    Ref<GallerySheet> sheet_;
    Ref<Label> title_;
};

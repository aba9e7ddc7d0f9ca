#include "gallery/GalleryPage.h"

namespace {

std::vector<const GalleryPage*>& registered()
{
    static std::vector<const GalleryPage*> pages;
    return pages;
}

}

GalleryPage::GalleryPage(std::string_view name, Fill fill, Stage stage) : name(name), fill(fill), stage(stage)
{
    registered().push_back(this);
}

std::vector<const GalleryPage*> GalleryPage::all()
{
    auto pages = registered();
    std::ranges::sort(pages, {}, &GalleryPage::name);
    return pages;
}

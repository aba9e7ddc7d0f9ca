#include "game/assets/BitmapFontAsset.h"

#include "game/assets/loaders/ImageAssetLoader.h"
#include "game/assets/loaders/XMLAssetLoader.h"
#include "runtime/core/shared.h"
#include "runtime/text/BitmapFont.h"
#include "runtime/text/FontBook.h"

namespace {

struct NamedFonts : Object {
    Ref<BitmapFontAsset> sharkLatin = make<BitmapFontAsset>("SharkLatin");
};

}

BitmapFontAsset* BitmapFontAsset::SharkLatin()
{
    return shared<NamedFonts>()->sharkLatin;
}

BitmapFontAsset::BitmapFontAsset(const std::string& name, bool isRemovable)
    : AssetBase(name, "fonts/" + name + ".png", isRemovable)
{
}

BitmapFontAsset::~BitmapFontAsset()
{
    if (loaded())
        FontBook::shared().removeBitmapFont(fontName_);
}

void BitmapFontAsset::startLoading()
{
    sheetLoader_ = make<ImageAssetLoader>(uri());
    descriptionLoader_ = make<XMLAssetLoader>("fonts/" + name() + ".fnt", "font");
    startLoader(sheetLoader_);
    startLoader(descriptionLoader_);
}

void BitmapFontAsset::build()
{
    const Texture letters(std::move(std::exchange(sheetLoader_, nullptr)->content().bitmapData));
    const auto description = std::exchange(descriptionLoader_, nullptr);
    const auto font = make<BitmapFont>(description->content().xml, letters, name());
    fontName_ = font->name();
    FontBook::shared().addBitmapFont(fontName_, font);
}

void BitmapFontAsset::purge()
{
    if (loaded())
        FontBook::shared().removeBitmapFont(fontName_);
    AssetBase::purge();
}

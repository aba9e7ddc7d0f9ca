// A bitmap font asset. Text fields can use the font by name once it is loaded.
#pragma once
#include "game/assets/loading/AssetBase.h"

class ImageAssetLoader;
class XMLAssetLoader;

class BitmapFontAsset : public AssetBase {
public:
    /// The font "SharkLatin", which is loaded at startup.
    static BitmapFontAsset* SharkLatin();

    /// `name` is the file name without extension. A removable font may be freed when the next screen
    /// doesn't need it.
    explicit BitmapFontAsset(const std::string& name, bool isRemovable = true);
    ~BitmapFontAsset() override;

    void purge() override;

private:
    void startLoading() override;
    void build() override;

    Ref<ImageAssetLoader> sheetLoader_;
    Ref<XMLAssetLoader> descriptionLoader_;
    std::string fontName_; // from the font's descriptor
};

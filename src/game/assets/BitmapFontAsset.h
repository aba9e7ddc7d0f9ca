// A font whose letters are pictures. Texts can name it once it is loaded.
#pragma once
#include "game/assets/loading/AssetBase.h"

class ImageAssetLoader;
class XMLAssetLoader;

class BitmapFontAsset : public AssetBase {
public:
    static BitmapFontAsset* SharkLatin();

    /// By the name of its files, without ending
    explicit BitmapFontAsset(const std::string& name, bool isRemovable = true);
    ~BitmapFontAsset() override;

    void purge() override;

private:
    void startLoading() override;
    void build() override;

    Ref<ImageAssetLoader> sheetLoader_;
    Ref<XMLAssetLoader> descriptionLoader_;
    std::string fontName_; // as its description has it
};

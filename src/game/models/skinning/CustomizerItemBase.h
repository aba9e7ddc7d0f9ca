// A customizer: a collectable cosmetic item that is a dauber, a card skin or a caller's voice.
#pragma once
#include "game/models/collections/ICardData.h"
#include "runtime/core/EventDispatcher.h"

class ImageAsset;

class CustomizerItemBase : public EventDispatcher, public ICardData {
public:
    /// Dispatched when a dauber has loaded its textures or a voice its sounds. Card skins don't dispatch it.
    static constexpr EventType<> EVENT_RESOURCES_LOADED{"EVENT_RESOURCES_LOADED"};

    /// Creates a placeholder for an empty slot of an inventory page.
    CustomizerItemBase() = default;

    /// `Record` is CustomDaubIcon, CustomCard or CustomVoiceOver.
    template <class Record>
    CustomizerItemBase(protocol::CustomizationType type, const Record& record)
        : id_(int(record.id()))
        , uid_(record.uid())
        , name_(record.name())
        , rarity_(record.rarity())
        , type_(type)
        , order_(int(record.order()))
        , weight_(record.weight())
        , sourceAssetPath_(record.imageurl())
    {
        if constexpr (requires { record.setid(); })
            setID_ = int(record.setid());
        else
            setID_ = 0;
        if constexpr (requires { record.set_price(); })
            setPrice_ = std::int32_t(record.set_price());
    }

    /// Creates the built-in item of a type, which every player owns.
    template <class Item = CustomizerItemBase>
    static Ref<Item> createDefault(
        protocol::CustomizationType type, std::string name, std::string sourceAssetPath)
    {
        auto item = make<Item>();
        item->becomeDefault(type, std::move(name), std::move(sourceAssetPath));
        return item;
    }

    int id() const override { return id_; }
    /// Unique across all types, unlike id(). Empty for the built-in items.
    const std::string& uid() const { return uid_; }
    const std::string& name() const override { return name_; }
    int rarity() const override { return rarity_; }
    int type() const override { return type_; }
    /// The inventory sorts the owned items by this number.
    int order() const { return order_; }
    /// The item's weight in random drops.
    double weight() const { return weight_; }
    /// For analytics: "customDauber", "customCardSkin", "customCallerPack" or "unknown".
    const char* getTypeStringID() const;
    /// For display: "Custom Dauber", "Card Skin", "Caller Pack" or "unknown".
    const char* getTypeLabel() const;
    /// The name of the item's image, without folder or extension.
    const std::string& sourceAssetPath() const { return sourceAssetPath_; }
    /// The image, which may still have to be loaded.
    ImageAsset* uiAsset();
    /// The id of the set that the item belongs to. Voices (0) and built-in items (-1) belong to no set.
    int setID() const override { return setID_; }
    /// The cash price of buying this item to complete its set.
    std::int32_t setPrice() const { return setPrice_; }
    bool defaultItem() const override { return defaultItem_; }

    int quantity() const override { return quantity_; }
    void setQuantity(int quantity) override { quantity_ = quantity; }
    double dustGain() const override;
    /// Whether this is a placeholder that says "coming soon", for an item that does not exist yet.
    bool comingSoon() const override { return comingSoon_; }
    void setComingSoon(bool comingSoon) override { comingSoon_ = comingSoon; }
    bool awaitBurn() const override { return awaitBurn_; }
    void setAwaitBurn(bool await) override { awaitBurn_ = await; }

protected:
    /// Daubers and voices store the callback that was passed to their load() function here.
    void setOnLoadComplete(const Callback<>& callback) { onLoadComplete_ = callback; }
    /// Daubers and voices call this when load() has succeeded. Calls and clears the callback, then dispatches
    /// EVENT_RESOURCES_LOADED.
    void callOnLoadComplete();

private:
    void becomeDefault(protocol::CustomizationType type, std::string name, std::string sourceAssetPath);

    int id_ = -1;
    std::string uid_;
    std::string name_;
    int rarity_ = 0;
    int type_ = 0;
    int order_ = 0;
    double weight_ = 0;
    std::string sourceAssetPath_;
    Ref<ImageAsset> uiAsset_;
    int setID_ = -1;
    std::int32_t setPrice_ = 0;
    int quantity_ = 0;
    bool defaultItem_ = false;
    bool comingSoon_ = false;
    bool awaitBurn_ = false;
    Callback<> onLoadComplete_;
};

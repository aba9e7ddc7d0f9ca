// A chest: in one of the player's four slots, or about to be opened.
#pragma once
#include "game/models/chests/ChestPowerupPack.h"

class CollectionItem;
class CustomizerItemBase;

/// Cash, power-ups, a card of a collection, or a look or voice.
using ChestPrize = std::variant<protocol::CommodityItemMessage, ChestPowerupPack, Ref<CollectionItem>,
    Ref<CustomizerItemBase>>;

/// All times are whole seconds of the server's time.
class ChestData : public Object {
public:
    /// What a chest of the game's own making holds, whatever its seed.
    struct Contents {
        std::vector<std::uint32_t> cashCards;
        std::vector<std::int32_t> collectionCards; // their rarities, from 1 to 3
        std::vector<ChestPowerupPack> powerUpsPacks;
        std::vector<Ref<CustomizerItemBase>> customizers;
    };

    /// An empty slot.
    explicit ChestData(std::int32_t index = 0) : index_(index) { }

    /// Returns a free-standing chest of a protocol::ChestType, with a random seed.
    static Ref<ChestData> create(std::int32_t type);
    /// Returns a gold, silver, bronze or super chest with equal odds.
    static Ref<ChestData> debugGetRandom();

    std::int32_t index() const { return index_; }
    /// A protocol::ChestType; NONE for an empty slot.
    std::int32_t type() const { return type_; }
    void setType(std::int32_t type);
    /// What is in it follows from type and seed.
    std::int32_t seed() const { return seed_; }
    void setSeed(std::int32_t seed) { seed_ = seed; }

    // Slots open by themselves once their time is up.

    /// When unlocking began; 0 while it has not, 1 for a chest that is ready at once.
    std::int64_t openTimestamp() const { return openTimestamp_; }
    void setOpenTimestamp(std::int64_t time) { openTimestamp_ = time; }
    std::int32_t openTimeout() const { return openTimeout_; }
    std::int32_t remainTime() const;
    bool isReadyToOpen() const;
    void forceReady() { openTimestamp_ = 1; }
    /// In cash, with so much time left; 0 stands for the whole time.
    std::int32_t getPrice(std::int32_t remainTime = 0) const;
    std::int32_t getCurrentOpenPrice() const { return getPrice(remainTime()); }

    /// Just won; the lobby has not yet dropped it into its slot.
    bool isNew() const { return isNew_; }
    void setIsNew(bool isNew) { isNew_ = isNew; }
    /// The lobby drops it in.
    bool isTakeOuting() const { return isTakeOuting_; }
    void setIsTakeOuting(bool taking) { isTakeOuting_ = taking; }

    /// Empty until updatePrize(), but for chests that were filled by hand.
    const std::vector<ChestPrize>& prizes() const { return prizes_; }
    void updatePrize();
    std::vector<ChestPrize> getRewards() const;

    void clean(bool makeReady = false);
    Ref<ChestData> clone() const;
    void deserialize(const protocol::ChestSlotMessage& message);
    void deserializeWinChest(const protocol::ChestWinMessage& message);
    void fillChestSlotMessage(protocol::ChestSlotMessage& message) const;
    void fillChest(
        std::int32_t type, bool isNew, std::int32_t seed, std::int64_t openTimestamp, Contents contents = {});
    /// The store's present to every player.
    void fillFreePremiumChest();

    // How it looks

    bool isSuperTypeAssets() const { return type_ == protocol::SUPER || type_ == protocol::PREMIUM; }
    const char* title() const;
    const char* openAnimationTimeline() const;
    /// Frames of that timeline
    std::span<const int> openAnimationParams() const;
    /// Seconds that the opening takes longer
    double openAnimationDelayShift() const { return isSuperTypeAssets() ? 1.9 : 0; }
    // Layout units, in a slot and on the way into it
    double chestIconShiftY() const;
    double dropChestIconShiftY() const;

private:
    /// The arguments of the last fillChest() call.
    struct FixedContents {
        std::int32_t type;
        bool isNew;
        std::int32_t seed;
        std::int64_t openTimestamp;
        Contents contents;
    };

    void fillPrizes();

    std::int32_t index_;
    std::int32_t type_ = protocol::NONE;
    std::int32_t seed_ = 0;
    std::int64_t openTimestamp_ = 0;
    std::int32_t openTimeout_ = 0;
    bool isNew_ = false;
    bool isTakeOuting_ = false;
    std::vector<ChestPrize> prizes_;
    std::optional<FixedContents> fixed_;
};

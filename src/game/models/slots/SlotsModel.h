// The slot machine: the free spins that the player has for it.
#pragma once
#include "game/models/powerups/Minigame.h"
#include "runtime/core/EventDispatcher.h"

class SlotsModel : public EventDispatcher {
public:
    static constexpr EventType<> CHANGE{"change"};

    using Account = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    /// Each sign-in begins without the spins of the last one.
    void deserializeStaticData(const protocol::StaticDataMessage&) { bonusSpinsAccount_.clear(); }
    void deserializeBonusSpins(const Account& account);
    void fillPlayerMessage(protocol::PlayerMessage& message) const;

    // Bonus spins are kept on the server.

    const std::vector<Minigame>& bonusSpinsAccount() const { return bonusSpinsAccount_; }
    std::int32_t totalBonusSpins() const;
    void addBonusSpin(const Minigame& drop);

    /// Won at the machine, and gone when it closes.
    std::int32_t freeSpins() const { return freeSpins_; }
    void setFreeSpins(std::int32_t count) { freeSpins_ = count; }
    /// The player's first spins, in which the machine leads him.
    std::int32_t tutorSpinCount() const { return tutorSpinCount_; }
    bool hasAnyFreeSpins() const { return freeSpins_ > 0 || totalBonusSpins() > 0; }

private:
    std::vector<Minigame> bonusSpinsAccount_;
    std::int32_t freeSpins_ = 0;
    std::int32_t tutorSpinCount_ = 0;
};

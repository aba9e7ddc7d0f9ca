/*
 * Turns entries of a weight table into prizes and credits them to the player.
 * minigameFromWeightTable() yields a type and a quantity, and routeMinigameDrop() later picks the
 * scratch card or slots model by that type. The display name and the stake come from the type
 * alone, and nothing is stored here.
 */
#include "game/models/powerups/Minigame.h"

#include "game/GameManager.h"
#include "game/logging/sosTrace.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/models/slots/SlotsModel.h"

Minigame Minigame::minigameFromWeightTable(const std::string& entry)
{
    const std::vector<std::string> parts = split(entry, ':');
    if (parts.size() < 2) {
        sosTrace("Could not parse minigame drop entry", SOSLog::ERROR);
        // The default members apply here, so a malformed entry becomes one SPIN_5 spin.
        return {};
    }
    constexpr std::array<std::string_view, 6> keys{
        "scratchLow", "scratchHigh", "spin5", "spin10", "spin25", "spin50"};
    const auto found = std::ranges::find(keys, parts[0]);
    // The index is added to SCRATCH_LOW, so the keys must follow the protocol's values in order
    // and without gaps: "spin25" has index 4 and becomes SCRATCH_LOW + 4. An unknown name becomes
    // SPIN_5 but keeps its quantity.
    const auto type = found == keys.end() ? protocol::SPIN_5 : protocol::SCRATCH_LOW + (found - keys.begin());
    return {std::int32_t(type), toInt32(toNumber(parts[1]))};
}

void Minigame::routeMinigameDrop(const Minigame& drop)
{
    switch (drop.type) {
    case protocol::SCRATCH_LOW:
        gameManager()->scratchCardModel()->addBonusScratch(ScratchCardModel::X20_CARD_TYPE, drop.quantity);
        break;
    case protocol::SCRATCH_HIGH:
        gameManager()->scratchCardModel()->addBonusScratch(ScratchCardModel::X50_CARD_TYPE, drop.quantity);
        break;
    case protocol::SPIN_5:
    case protocol::SPIN_10:
    case protocol::SPIN_25:
    case protocol::SPIN_50:
        gameManager()->slotsModel()->addBonusSpin(drop);
        break;
    default:
        break;
    }
}

std::string Minigame::getDropString(std::int32_t type)
{
    if (type == protocol::SCRATCH_LOW || type == protocol::SCRATCH_HIGH)
        return "Scratch card";
    // The range test needs the protocol's spin types to be consecutive.
    if (type >= protocol::SPIN_5 && type <= protocol::SPIN_50)
        return "Free spin";
    sosTrace("Could not find text for minigame type " + std::to_string(type), SOSLog::ERROR);
    return "MINI-GAME";
}

std::int32_t Minigame::getBet() const
{
    switch (type) {
    case protocol::SPIN_10:
        return 10;
    case protocol::SPIN_25:
        return 25;
    case protocol::SPIN_50:
        return 50;
    default:
        return 5;
    }
}

std::string Minigame::toString() const
{
    return "[Minigame type=" + std::to_string(type) + " quantity=" + std::to_string(quantity) + "]";
}

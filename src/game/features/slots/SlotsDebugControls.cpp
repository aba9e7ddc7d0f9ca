/*
 * Fills a column of small buttons and shows or hides it when the corner quad is touched. The spin
 * buttons come from a table: a tap builds a SpinResult from its row and the current bet and hands
 * it to the dialog's debugSpin. The others add a random bonus spin to the model or send sample
 * lines to the indicator. Buttons stack in the order in which they are added.
 */
#include "game/features/slots/SlotsDebugControls.h"

#include "game/features/slots/SlotMachineIndicator.h"
#include "game/features/slots/SlotsDialog.h"
#include "game/features/slots/slotsLayout.h"
#include "game/models/slots/SlotsModel.h"
#include "game/ui/widgets/XButton.h"

namespace {

using Type = SlotMachineRewardType;

constexpr Point COLUMN{990, 20};
constexpr int BUTTON_WIDTH = 300, BUTTON_HEIGHT = 62;
constexpr double BUTTON_SCALE = 0.5;

/// The quantity won: the usual one for the current bet, the one without the bet's multiplier, or 1.
enum class Prize { atStake, atNoStake, one };

struct ForcedSpin {
    const char* label;
    const char* rewardType;
    Prize prize;
    // Used by the rows that name no pattern of their own.
    std::string_view pattern = SpinPattern::SIMPLE;
};

constexpr std::array forcedSpins{
    ForcedSpin{"loose simple", Type::NO_WIN, Prize::atNoStake},
    ForcedSpin{"win free spins", Type::FREE_SPINS, Prize::atStake, SpinPattern::TWISTING},
    ForcedSpin{"win cash 1", Type::CASH_1, Prize::atNoStake},
    ForcedSpin{"win cash 2", Type::CASH_2, Prize::atNoStake},
    ForcedSpin{"win packs", Type::PACKS, Prize::atNoStake},
    ForcedSpin{"win sacks", Type::SACKS, Prize::atNoStake},
    ForcedSpin{"win cases", Type::CASES, Prize::atStake},
    ForcedSpin{"win safe", Type::VAULTS, Prize::atNoStake, SpinPattern::TWISTING},
    ForcedSpin{"win dust", Type::DUST, Prize::atStake},
    ForcedSpin{"win instabingo", Type::INSTABINGO, Prize::atStake},
    ForcedSpin{"win triple daub", Type::THREE_DAUBS, Prize::atStake},
    ForcedSpin{"win gold chest", Type::GOLD_CHEST, Prize::one},
    ForcedSpin{"win super chest", Type::SUPER_CHEST, Prize::one, SpinPattern::TWISTING},
};

Ref<SpinResult> resultOf(const ForcedSpin& spin, std::int32_t stake)
{
    // At a bet of 50, dust asks for stake 50 and cash 1 for stake 0. Prize::one also looks the
    // item up with stake 0, and its quantity is then overwritten.
    const Ref<CommodityItem> item = gameManager()->slotsModel()->getCommodityItemByTypeAndStake(
        spin.rewardType, spin.prize == Prize::atStake ? stake : 0);
    if (spin.prize == Prize::one)
        item->quantity = 1;
    auto result = make<SpinResult>();
    result->reward = SlotMachineReward::create(spin.rewardType, item);
    result->spinPattern = spin.pattern;
    return result;
}

void addRandomBonusSpin()
{
    // Both ends count, hence the + 1. The sum below relies on the constants from SPIN_5 to SPIN_50
    // having consecutive values.
    const int kinds = protocol::SPIN_50 - protocol::SPIN_5 + 1;
    gameManager()->slotsModel()->addBonusSpin({protocol::SPIN_5 + randomIndex(kinds), 1});
}

}

SlotsDebugControls::SlotsDebugControls(SlotsDialog* dialog, SlotMachineIndicator* indicator)
    : toggle_(make<Quad>(100 * pxScale(), 100 * pxScale()))
{
    addChild(toggle_)->setAlpha(0);
    // Reacts to the start of a touch alone, so its later phases don't toggle the column back.
    toggle_->addEventListener(TOUCH, {this, [this](const Touch& touch) {
        if (touch.phase == TouchPhase::began)
            column_->setVisible(!column_->visible());
    }});
    place(addChild(column_), COLUMN);
    column_->setVisible(false);
    addSpinButtons(dialog);
    addButton("add powerup minigame", {this, [] { addRandomBonusSpin(); }});
    addTextButtons(indicator);
}

void SlotsDebugControls::resize(const Rect& stageArea)
{
    // Follows the stage corner, while the column keeps its fixed place.
    toggle_->setPosition(stageArea.x, stageArea.y);
}

void SlotsDebugControls::addSpinButtons(SlotsDialog* dialog)
{
    // The row is copied into the callback, but the bet is read at the tap, so a bet changed in the
    // meantime counts.
    for (const ForcedSpin& spin : forcedSpins)
        addButton(
            spin.label, {dialog, [dialog, spin] { dialog->debugSpin(resultOf(spin, dialog->bet()).get()); }});
}

void SlotsDebugControls::addTextButtons(SlotMachineIndicator* indicator)
{
    const double size = indicator->defaultTextSize;
    const LedText::Line win{"WIN: 15 DUST", SlotMachineIndicator::COLOR_GREEN, size};
    const LedText::Line dust{"DUST: 240", SlotMachineIndicator::COLOR_PURPLE, size};
    const LedText::Line cash{"CASH: $1244", SlotMachineIndicator::COLOR_PURPLE, size};
    // Builds a callback that owns its lines. It works on a copy at each tap, so the idle message
    // is appended once per showing and does not pile up.
    const auto sequence = [indicator](std::vector<LedText::Line> lines, double delay, bool endsIdle) {
        return Callback<>{indicator, [=] {
            std::vector<LedText::Line> all = lines;
            if (endsIdle)
                all.push_back({SlotMachineIndicator::defaultMessage, indicator->defaultColor,
                    indicator->defaultTextSize});
            indicator->showTextSequence(std::move(all), delay, 1, 0.35);
        }};
    };
    addButton("tween text 1", sequence({win, dust}, 0, true));
    addButton("tween text 2", {indicator, [indicator] { indicator->showCashMegaWin(125, 1244); }});
    addButton("tween text 3", sequence({cash}, 0, true));
    // No idle line follows here, so the dust text is the last one sent.
    addButton("tween text 4", sequence({win, dust}, 2, false));
    for (const char* unused : {"tween text 5", "tween text 6", "tween text 7"})
        addButton(unused, {});
}

void SlotsDebugControls::addButton(std::string label, Callback<> action)
{
    XButtonStyle style = XButtonStyle::getStyle(AtlasAsset::CommonAtlas, "buttons/gray_base");
    style.width = BUTTON_WIDTH;
    style.height = BUTTON_HEIGHT;
    style.textFieldStyle = XTextFieldStyle::getWalrus(24, BLACK);
    // Counts the buttons before this one is added: the third finds two and lands at 2 * 62 * 0.5 =
    // 62 design pixels.
    const double y = double(column_->children().size()) * BUTTON_HEIGHT * BUTTON_SCALE * pxScale();
    XButton* button = column_->addChild(make<XButton>(style, std::move(label)));
    button->setScale(BUTTON_SCALE);
    button->setY(y);
    button->addEventListener(TRIGGERED, {this, [action] { action(); }});
}

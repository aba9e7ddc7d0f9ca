#include "game/features/devtools/ServiceDialog.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/audio/SoundManager.h"
#include "game/core/StringUtils.h"
#include "game/features/devtools/DeviceFrame.h"
#include "game/features/devtools/QuestServiceDialog.h"
#include "game/features/devtools/ScreenRatioHelper.h"
#include "game/features/devtools/ServicePanel.h"
#include "game/features/devtools/particles/DauberParticlesServiceDialog.h"
#include "game/features/devtools/serviceActions.h"
#include "game/features/lobby/CashBonusProgress.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/features/round/GameScreen.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/round/hud/BallsBar.h"
#include "game/features/round/hud/InfoDisplay.h"
#include "game/features/round/hud/Minimap.h"
#include "game/features/slots/SlotsDialog.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/logging/NativeStageRedErrorPlate.h"
#include "game/models/CardGrid.h"
#include "game/models/GameHintsManager.h"
#include "game/models/Player.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/models/offers/OfferManager.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/slots/SlotsModel.h"
#include "game/net/ConnectionManager.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/random.h"
#include "runtime/device/Statistics.h"
#include "runtime/display/Stage.h"

using namespace serviceActions;

namespace {

constexpr double PICKER_WIDTH = 380, SLIDER_WIDTH = 200;

constexpr const char* SKIP_FIRST_LEVEL = "Tutor skip first level";
constexpr const char* INCREASE_ROUND = "Tutor increase round ({0})";
constexpr const char* SKIP_ALL = "Tutor skip all";
constexpr const char* SKIP_SLOTS_TUTOR = "Skip slots tutor ({0})";

struct AligningType {
    std::string_view type;
    const char* name;
};

constexpr std::array ALIGNING_TYPES{AligningType{LayoutHelper::ALIGNING_TYPE_AUTO, "auto"},
    AligningType{LayoutHelper::ALIGNING_TYPE_MOBILE, "mobile"},
    AligningType{LayoutHelper::ALIGNING_TYPE_TABLET, "tablet"}};

Resettable<std::size_t> alignIndex{0};

std::function<void()> fakeRound(bool showReadyGo, std::uint32_t cards, std::uint32_t balls)
{
    return [=] {
        if (GameScreen* screen = playableGameScreen())
            screen->debugShowGame(showReadyGo, cards, balls);
    };
}

std::function<void()> fakeResults(bool win)
{
    return [win] {
        if (GameScreen* screen = playableGameScreen())
            screen->debugShowResults(win);
    };
}

std::string screenFacts()
{
    const LayoutHelper* layout = layoutHelper();
    std::array<char, 80> text;
    std::snprintf(text.data(), text.size(), "%.1f\", %.0f*%.0f, ASSET %s", layout->screenDiagonalInches(),
        layout->realScreenWidth(), layout->realScreenHeight(), layout->isBigAssetMode() ? "BIG" : "SMALL");
    return text.data();
}

void enableDebugGestures()
{
    Minimap::DEBUG_TAKE_POWERUP_BY_CLICK = true;
    BallsBar::DEBUG_TAKE_BALL_NUMBER_BY_CLICK = true;
    InfoDisplay::DEBUG_TAKE_ANYTHING_BY_CLICK = true;
    QuestModel::DEBUG_MODE = true;
    CashBonusProgress::DEBUG_MODE = true;
    SlotsDialog::DEBUG_MODE = true;
}

std::string labelText(const std::string& label, const std::function<std::string()>& value)
{
    return value ? StringUtils::substitute(label, value()) : label;
}

}

ServiceDialog::ServiceDialog() : BaseDialog(DialogProperties::SERVICE_DIALOG) { }

ServiceDialog::~ServiceDialog() = default;

void ServiceDialog::initialize()
{
    BaseDialog::initialize();
    panel_ = addToFadeList(addChild(make<ServicePanel>()));
    if (NativeStageRedErrorPlate::isActivated())
        addButtons(
            {{"Appear error plate", [] { NativeStageRedErrorPlate::appear(30); }, CLOSES | WITHOUT_PLAYER}});
    if (Player::current()) {
        addTutorialControls();
        addRoundControls();
        addOfferPicker("no debug offer", forceOffer, true);
        addOfferPicker("offer info", showOfferInfo, false);
        addChestControls();
    }
    panel_->addDivider();
    addScreenControls();
    panel_->addDivider();
    addPlayerControls();
    addFeatureControls();
    panel_->addDivider();
    addVolumeSliders();
    addButtons({
        {"SHOW TOURNAMENT END DIALOG", [] { delayShowTourneyEnd(1000); }},
        {"SHOW COLLECTION COMPLETED DIALOG", showCollectionCompleted},
        {"SEND EMPTY CRASH LOG: ",
            [] { gameManager()->connectionManager()->sendClientMessage("debug empty crash log"); },
            WITHOUT_PLAYER},
    });
    enableDebugGestures();
}

void ServiceDialog::addTutorialControls()
{
    const auto skipFirstLevel = [this] {
        skipTutorFirstLevel();
        removeButtons({SKIP_FIRST_LEVEL});
    };
    const auto increaseRound = [this] {
        tutorIncreaseRound();
        removeButtons({SKIP_FIRST_LEVEL});
        if (Player::current()->gamesCount() > TutorialManager::TUTORIAL_GAMES_COUNT)
            removeButtons({SKIP_ALL});
    };
    const auto skipAll = [this] {
        skipTutor();
        removeButtons({SKIP_FIRST_LEVEL, INCREASE_ROUND, SKIP_ALL});
    };
    SlotsModel* slots = gameManager()->slotsModel();
    const auto skipSlotsTutor = [this, slots] {
        slots->skipTutor();
        removeButtons({SKIP_SLOTS_TUTOR});
    };

    const TutorialManager* tutorial = gameManager()->tutorialManager();
    if (!tutorial->tutorialFirstLevelPassed())
        addButtons({{SKIP_FIRST_LEVEL, skipFirstLevel}});
    if (!tutorial->allStepsIsDone())
        addButtons({
            {INCREASE_ROUND, increaseRound, 0,
                [] { return std::to_string(Player::current()->gamesCount()); }},
            {SKIP_ALL, skipAll},
        });
    if (slots->tutorSpinCount() <= TutorialManager::SLOT_MACHINE_TUTOR_MAX_SPIN_COUNT)
        addButtons({{SKIP_SLOTS_TUTOR, skipSlotsTutor, 0,
            [slots] { return std::to_string(slots->tutorSpinCount()); }}});
}

void ServiceDialog::addRoundControls()
{
    addButtons({
        {"fake round 1 card", fakeRound(randomDouble() < 0.5, 1, 3), CLOSES},
        {"fake round 2 card", fakeRound(true, 2, 0), CLOSES},
        {"fake round 3 card", fakeRound(true, 3, 16), CLOSES},
        {"fake round 4 card", fakeRound(true, 4, 7), CLOSES},
        {"show results win", fakeResults(true), CLOSES},
        {"show results lose", fakeResults(false), CLOSES},
    });
}

void ServiceDialog::addOfferPicker(const std::string& head, void (*action)(OfferItem*), bool forces)
{
    OfferManager* offers = gameManager()->offerManager();
    std::vector<ServicePanel::PickerItem> items;
    int selected = 0;
    for (const OfferManager::DebugEntry& entry : offers->debugGetActiveOffers(head)) {
        const Ref<OfferItem> offer = entry.offer;
        if (forces && offer.get() == offers->debugOffer())
            selected = int(items.size());
        const auto select = [=, this] {
            if (offer && Player::current()) {
                close();
                action(offer);
            } else if (forces) {
                offers->setDebugOffer(nullptr);
            }
        };
        using enum ServicePanel::RowState;
        const ServicePanel::RowState state = !offer ? none
            : offer->isDebug                        ? debug
            : offer->enabled                        ? enabled
                                                    : disabled;
        items.push_back({entry.text, state, {this, select}});
    }
    panel_->addDropdownList(PICKER_WIDTH, items, selected);
}

void ServiceDialog::addChestControls()
{
    addButtons({
        {"chest Bronze", [] { createChest(protocol::BRONZE); }},
        {"chest Silver", [] { createChest(protocol::SILVER); }},
        {"chest Gold", [] { createChest(protocol::GOLD); }},
        {"chest Super", [] { createChest(protocol::SUPER); }},
        {"Free Premium", openFreeChest, CLOSES},
    });
}

void ServiceDialog::addScreenControls()
{
    addButtons({
        {"show FPS", [] { Statistics::toggle(gameManager()->stage()); }, WITHOUT_PLAYER},
        {"Screen Ratios", ScreenRatioHelper::toggleSwitch, CLOSES | WITHOUT_PLAYER},
        {"X", switchIPhoneXBackground, WITHOUT_PLAYER},
        {"Align: {0}", [this] { setNextAligningType(); }, 0, [] { return ALIGNING_TYPES[alignIndex].name; }},
    });
    panel_->addLabel(screenFacts());
    addButtons({
        {"Send log", sendLog, CLOSES | WITHOUT_PLAYER},
        {"Reset player", clearProfile, CLOSES},
    });
}

void ServiceDialog::addPlayerControls()
{
    const auto openQuests = [this] {
        DialogsManager::addDialog(make<QuestServiceDialog>());
        close();
    };
    PowerupModel* powerups = gameManager()->powerupModel();
    addButtons({
        {"Quests", openQuests},
        {"coins +1000", [] { addCoins(1000); }},
        {"coins -100", [] { addCoins(-100); }},
        {"coins -10", [] { addCoins(-10); }},
        {"dust +30", [] { addDust(30); }},
        {"dust -30", [] { addDust(-30); }},
        {"skins all", [] { gameManager()->skinningData()->debugAddRandomCustomizers(true, true); }},
        {"skins random", [] { gameManager()->skinningData()->debugAddRandomCustomizers(); }},
        {"Add energy (1)", [] { changePowerups(1); }},
        {"Clear energy ({0})",
            [heldAtOpening = powerups->powerupsTotal()] { changePowerups(-heldAtOpening); }, 0,
            [powerups] { return std::to_string(powerups->powerupsTotal()); }},
        {"Add daub hints (1)", [] { changeDaubHints(1); }},
        {"Clear daub hints ({0})", [] { changeDaubHints(INT32_MIN); }, 0,
            [] { return std::to_string(gameManager()->gameHintsManager()->purchasedDaubHint()); }},
    });
}

void ServiceDialog::addFeatureControls()
{
    if (Constants::isLocalBuild())
        addButtons({{"Switch mute sound", [] { SoundManager::instance()->switchMuteSoundOnLocal(); },
            CLOSES | WITHOUT_PLAYER}});
    addButtons({
        {"Add debug friends", addDebugFriends},
        {"Add 1 gift", [] { addDebugGifts(1); }},
    });
    const auto giftsTimeout = std::int32_t(gameManager()->giftsModel()->timeToWaitForNextGift() / 1000);
    panel_->addLabel(
        "gifts timeout: " + StringUtils::formatTime(giftsTimeout, "{1}:{2}:{3}", true, true, true));

    const auto addLevel = [this] {
        increaseLevel();
        levelIncreased_ = true;
    };
    SlotsModel* slots = gameManager()->slotsModel();
    addButtons({
        {"Add level ({0})", addLevel, 0, [] { return std::to_string(Player::current()->xpLevel()); }},
        {"Add ltv ({0})", increaseLtv, 0, [] { return std::to_string(Player::current()->lifetimeValue()); }},
        {"free spins enabled: {0}", [slots] { slots->debugDisableFreeSpins = !slots->debugDisableFreeSpins; },
            0, [slots] { return slots->debugDisableFreeSpins ? "false" : "true"; }},
        {"slots add zero stake", [slots] { slots->addDebugZeroStake(); }},
        {"Dauber constructor", [] { DialogsManager::addDialog(make<DauberParticlesServiceDialog>(), true); },
            CLOSES},
        {"Color Quest", [] { QuestsScreen::DEBUG_COLORIZE_QUESTS = true; }, CLOSES},
    });
}

void ServiceDialog::addVolumeSliders()
{
    const auto add = [this](const char* caption, double volume, auto setVolume, Callback<> preview = {}) {
        panel_->addSlider(caption, SLIDER_WIDTH, {0, 100, 1}, 100 * volume,
            {this, [setVolume](double value) { setVolume(value / 100); }}, preview);
    };
    SoundManager* sounds = SoundManager::instance();
    add("main", SoundManager::BACKGROUND_VOLUME,
        [sounds](double volume) { sounds->setSoundtrackVolume(volume, 1); });
    if (Player::current()) {
        SkinningData* skinning = gameManager()->skinningData();
        const std::string voice = skinning->voiceover()->assetName();
        add("voice", skinning->getVoiceoverVolume(voice), [skinning, voice](double volume) {
            skinning->voiceoversVolume()[voice] = volume;
        }, {sounds, [sounds] { sounds->playBallNumber(std::max(1, randomIndex(CardGrid::LAST_BALL))); }});
    }
    add("sounds", SoundManager::SOUNDS_VOLUME, [](double volume) { SoundManager::SOUNDS_VOLUME = volume; },
        {sounds, &SoundManager::playButton});
}

void ServiceDialog::addButtons(std::initializer_list<ButtonSpec> buttons)
{
    for (const ButtonSpec& spec : buttons)
        if (Player::current() || spec.flags & WITHOUT_PLAYER)
            buttons_.emplace_back(spec,
                panel_->addButton(labelText(spec.label, spec.value), {this, [this, spec] { press(spec); }}));
}

void ServiceDialog::press(const ButtonSpec& spec)
{
    // The connection may have been lost since the dialog was built.
    if (!Player::current() && !(spec.flags & WITHOUT_PLAYER))
        return;
    if (spec.flags & CLOSES)
        removeDialog();
    spec.action();
    for (const auto& [each, button] : buttons_)
        if (each.value && Player::current())
            button->setText(labelText(each.label, each.value));
}

// Leaves gaps, so that no other button moves under the player's finger.
void ServiceDialog::removeButtons(std::initializer_list<std::string_view> labels)
{
    for (const auto& [spec, button] : buttons_)
        if (std::ranges::count(labels, spec.label))
            button->removeFromParent();
}

void ServiceDialog::setNextAligningType()
{
    alignIndex = (alignIndex + 1) % ALIGNING_TYPES.size();
    layoutHelper()->setAligningType(ALIGNING_TYPES[alignIndex].type);
    const Stage* stage = gameManager()->stage();
    layoutHelper()->initScreen(stage->screenWidth(), stage->screenHeight());
    gameManager()->skinningData()->refreshLayoutType();
    if (const GameScreen* screen = playableGameScreen(); screen && screen->gameUI()->gameCardsView())
        screen->gameUI()->gameCardsView()->refreshSkinTextures();
    invalidate(SIZE);
    if (Game* game = Game::current())
        game->callResize();
}

void ServiceDialog::resize()
{
    BaseDialog::resize();
    panel_->fit(*this, background()->y() + background()->height());
}

void ServiceDialog::close()
{
    BaseDialog::close();
    make<UpdateLobbyBarsTrueValue>(0.5)->execute();
    if (std::exchange(levelIncreased_, false))
        refreshLobby();
}

void ServiceDialog::switchIPhoneXBackground()
{
    shared<DeviceFrame>()->next();
}

bool ServiceDialog::isDebugIPhoneXFrame()
{
    return shared<DeviceFrame>()->notch() != LayoutHelper::Notch::none;
}

bool ServiceDialog::isIPhoneXOrientationRight()
{
    return shared<DeviceFrame>()->notch() == LayoutHelper::Notch::right;
}

bool ServiceDialog::isIPhoneXOrientationLeft()
{
    return shared<DeviceFrame>()->notch() == LayoutHelper::Notch::left;
}

void ServiceDialog::debugSetPlayerStartPack()
{
    if (Player::current())
        setPlayerStartPack();
}

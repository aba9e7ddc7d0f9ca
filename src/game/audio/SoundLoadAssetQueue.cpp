/*
 * Sorts the sound effects into groups by the part of the game that plays them, and builds load
 * lists from these groups. The static functions return lists for a whole session stage, while the
 * prioritize functions pass a single group to loadNext() shortly before it is needed. A list keeps
 * the order of its groups, so their order in each call matters.
 */
#include "game/audio/SoundLoadAssetQueue.h"

#include "game/assets/SoundAsset.h"
#include "game/logging/sosTrace.h"

namespace {

using Sound = SoundAsset;

// The entries are functions that return an asset, not assets. They are called in assetsOf(), so
// these tables can be compile-time constants.
constexpr std::array lobbySounds{Sound::ButtonClick, Sound::CashBonus, Sound::CardsRoll, Sound::CashStore,
    Sound::ChestActivate, Sound::ChestClickHit, Sound::ChestClickWindowPopUp, Sound::ChestDropV2,
    Sound::OpenChestChestOpen, Sound::OpenChestChestReopen, Sound::OpenChestCollectionCard,
    Sound::OpenChestJingleLoop, Sound::OpenChestResourcesCard, Sound::SuperChestJingleLoopV4,
    Sound::SuperChestRattleV2, Sound::CardToCollections, Sound::CardBurning, Sound::QuestComplete,
    Sound::PowerUpStore, Sound::SfxButton, Sound::SfxMark};

// A group of its own, although it is part of the first session list, so that
// prioritizeCardBuySounds() can request it without the larger groups.
constexpr std::array cardBuySounds{
    Sound::CardShowV2, Sound::CardShutter, Sound::CardsBoostX2, Sound::CardsBoostX3, Sound::CardsBoostX5};

// Covers the round and its results, so prioritizeRoundSounds() requests both together.
constexpr std::array roundSounds{Sound::CatMoto, Sound::CatMotoNoMeow, Sound::MarksFly_01, Sound::MarksFly_02,
    Sound::MarksFly_03, Sound::MarksFly_04, Sound::NumberMarkV3, Sound::AvatarsChangeX1,
    Sound::AvatarsChangeX2, Sound::AvatarsChangeX3, Sound::AvatarsChangeX4, Sound::AvatarsChangeX5,
    Sound::PowerUpActivateLoop, Sound::PowerUpClaimV3, Sound::PowerUpDoubleDaubV4, Sound::PowerUpDropV3,
    Sound::PowerUpFill, Sound::PowerUpReset, Sound::BadBingoClose, Sound::BadBingoOpen, Sound::BadBingoTimer,
    Sound::Bingo, Sound::X2BoostEnd, Sound::X2BoostFireLoop, Sound::X2BoostStart, Sound::RoundResultsChestsV3,
    Sound::RoundResultsLevelUpJingle, Sound::RoundResultsBingosPopup, Sound::RoundResultsCashPopup,
    Sound::RoundResultsChests, Sound::RoundResultsCount, Sound::RoundResultsLightningPopup,
    Sound::RoundResultsPopup, Sound::RoundResultsRankPointsHitV2, Sound::RoundResultsRewardsPopup,
    Sound::RoundResultsXpBar, Sound::RoundResultsXpNumbers, Sound::LeaderboardFrameHit,
    Sound::LeaderboardFrameMoveLoop, Sound::LeaderboardWindowMoveDown};

constexpr std::array scratchCardSounds{Sound::SfxScratchCardScratch, Sound::SfxScratchCardTryAgain,
    Sound::SfxScratchCardWin, Sound::SfxPlayerBingoed01};

// Includes the music of the free spins, which is therefore loaded along with the short effects of
// the slot machine.
constexpr std::array slotSounds{Sound::SlotsAppear, Sound::SlotsReelAnticipation, Sound::SlotsSimpleWin,
    Sound::SlotsSpinReel, Sound::SlotsReelSpin_01, Sound::SlotsReelSpin_02, Sound::SlotsReelSpin_03,
    Sound::SlotsReelSpin_04, Sound::SlotsReelSpin_05, Sound::SlotsReelSpin_06, Sound::SlotsReelStop_01,
    Sound::SlotsReelStop_02, Sound::SlotsReelStop_03, Sound::SlotsFireBurning, Sound::SlotsHeavensGates,
    Sound::SlotsWinCompleted, Sound::SlotsWinJingle, Sound::SlotsWinStart, Sound::SlotsBetChange,
    Sound::SlotsAngelFreeSpinsMusic, Sound::SlotsDevilFreeSpinsMusic, Sound::SlotsCatMeow_1,
    Sound::SlotsCatMeow_2};

// Spans let arrays of different lengths share one parameter type. They don't own the entries,
// which is fine here because the arrays are static.
AssetList assetsOf(std::initializer_list<std::span<const SoundAsset::Named>> groups)
{
    AssetList assets;
    for (const auto& group : groups)
        for (const SoundAsset::Named sound : group)
            assets.emplace_back(sound());
    return assets;
}

}

AssetList SoundLoadAssetQueue::getAllSoundAssets()
{
    // Must name every group. A new group belongs here and also in one of the two lists below,
    // which together make up this one.
    return assetsOf({lobbySounds, cardBuySounds, roundSounds, scratchCardSounds, slotSounds});
}

AssetList SoundLoadAssetQueue::getFirstSessionSounds()
{
    return assetsOf({lobbySounds, cardBuySounds, roundSounds});
}

AssetList SoundLoadAssetQueue::getMiniGameSounds()
{
    // The four scratch card sounds come first, followed by the 23 slot sounds, 27 in all.
    return assetsOf({scratchCardSounds, slotSounds});
}

void SoundLoadAssetQueue::prioritizeRoundSounds()
{
    sosTrace("SoundLoadAssetQueue.prioritizeRoundSounds", SOSLog::FINER);
    loadNext(assetsOf({roundSounds}));
}

void SoundLoadAssetQueue::prioritizeCardBuySounds()
{
    loadNext(assetsOf({cardBuySounds}));
}

void SoundLoadAssetQueue::prioritizeScratchCardSounds()
{
    loadNext(assetsOf({scratchCardSounds}));
}

void SoundLoadAssetQueue::prioritizeSlotMachine()
{
    loadNext(assetsOf({slotSounds}));
}

// A sound asset: an effect, loop, soundtrack or voice sample.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/sound/SoundLibrary.h"

class SoundAssetLoader;

/// A string literal usable as a template argument.
template <std::size_t size>
struct StringLiteral {
    constexpr StringLiteral(const char (&literal)[size]) { std::ranges::copy(literal, text); }

    char text[size];
};

class SoundAsset : public AssetBase {
    /// Returns the named asset, creating it on first use. `loops` selects TYPE_SFX_SOUNDTRACK instead of TYPE_SFX.
    template <StringLiteral name, bool loops = false>
    static SoundAsset* named()
    {
        return findNamed(name.text, loops ? TYPE_SFX_SOUNDTRACK : TYPE_SFX);
    }

public:
    /// A function that returns a shared sound effect.
    using Named = SoundAsset* (*)();

    // The type determines the file's folder and how play() plays it.
    /// Loops and fades in. The name is the full path.
    static constexpr std::string_view TYPE_SOUNDTRACK = "Soundtrack";
    /// Plays once.
    static constexpr std::string_view TYPE_SFX = "Sfx";
    /// An effect that loops and fades in.
    static constexpr std::string_view TYPE_SFX_SOUNDTRACK = "TYPE_SFX_SOUNDTRACK";
    /// A voice sample that plays once.
    static constexpr std::string_view TYPE_VOICEOVER = "Voiceover";

    static constexpr double DEFAULT_BUTTON_CLICK_VOLUME = 0.7;

    // Shared sound effects, used as SoundAsset::ButtonClick(). Play those called ...Loop with
    // SoundManager::playSfxLoop(), which repeats any effect, whatever its type.
    static constexpr Named SfxButton = named<"button">;
    static constexpr Named SfxMark = named<"mark">;
    static constexpr Named SfxScratchCardScratch = named<"scratch_card_scratch">;
    static constexpr Named SfxScratchCardTryAgain = named<"scratch_card_try_again">;
    static constexpr Named SfxScratchCardLogo = named<"scratch_card_logo">;
    static constexpr Named SfxScratchCardWin = named<"scratch_card_win">;
    static constexpr Named AvatarsChangeX1 = named<"avatars_change_x1">;
    static constexpr Named AvatarsChangeX2 = named<"avatars_change_x2">;
    static constexpr Named AvatarsChangeX3 = named<"avatars_change_x3">;
    static constexpr Named AvatarsChangeX4 = named<"avatars_change_x4">;
    static constexpr Named AvatarsChangeX5 = named<"avatars_change_x5">;
    static constexpr Named ButtonClick = named<"button_click">;
    static constexpr Named CardsRoll = named<"cards_roll">;
    static constexpr Named CashStore = named<"cash_store">;
    static constexpr Named ChestActivate = named<"chest_activate">;
    static constexpr Named ChestClickHit = named<"chest_click_hit">;
    static constexpr Named ChestClickWindowPopUp = named<"chest_click_window_popup">;
    static constexpr Named ChestDropV2 = named<"chest_drop_v2">;
    static constexpr Named LeaderboardFrameHit = named<"leaderboard_frame_hit">;
    static constexpr Named LeaderboardFrameMoveLoop = named<"leaderboard_frame_move_loop">;
    static constexpr Named LeaderboardWindowMoveDown = named<"leaderboard_window_move_down">;
    static constexpr Named NumberMarkV3 = named<"number_mark_v3">;
    static constexpr Named OpenChestChestOpen = named<"open_chest_chest_open">;
    static constexpr Named OpenChestChestReopen = named<"open_chest_chest_reopen">;
    static constexpr Named OpenChestCollectionCard = named<"open_chest_collection_card">;
    static constexpr Named OpenChestJingleLoop = named<"open_chest_jingle_loop", true>;
    static constexpr Named OpenChestResourcesCard = named<"open_chest_resources_card">;
    static constexpr Named PowerUpActivateLoop = named<"power_up_activate_loop">;
    static constexpr Named PowerUpClaimV3 = named<"power_up_claim_v3">;
    static constexpr Named PowerUpDoubleDaubV4 = named<"power_up_double_daub_v4">;
    static constexpr Named PowerUpDropV3 = named<"power_up_drop_v3">;
    static constexpr Named PowerUpFill = named<"power_up_fill">;
    static constexpr Named PowerUpReset = named<"power_up_reset">;
    static constexpr Named PowerUpStore = named<"power_up_store">;
    static constexpr Named RoundResultsBingosPopup = named<"round_results_bingos_popup">;
    static constexpr Named RoundResultsCashPopup = named<"round_results_cash_popup">;
    static constexpr Named RoundResultsChests = named<"round_results_chests">;
    static constexpr Named RoundResultsCount = named<"round_results_count">;
    static constexpr Named RoundResultsLightningPopup = named<"round_results_lightning_popup">;
    static constexpr Named RoundResultsPopup = named<"round_results_popup">;
    static constexpr Named RoundResultsRankPointsHitV2 = named<"round_results_rank_points_hit_v2">;
    static constexpr Named RoundResultsRewardsPopup = named<"round_results_rewards_popup">;
    static constexpr Named RoundResultsXpBar = named<"round_results_xp_bar">;
    static constexpr Named RoundResultsXpNumbers = named<"round_results_xp_numbers">;
    static constexpr Named BadBingoClose = named<"bad_bingo_close">;
    static constexpr Named BadBingoOpen = named<"bad_bingo_open">;
    static constexpr Named BadBingoTimer = named<"bad_bingo_timer">;
    static constexpr Named Bingo = named<"bingo">;
    static constexpr Named CardShowV2 = named<"card_show_v2">;
    static constexpr Named CardShutter = named<"card_shutter">;
    static constexpr Named CardToCollections = named<"card_to_collections">;
    static constexpr Named CashBonus = named<"cash_bonus">;
    static constexpr Named RoundResultsChestsV3 = named<"round_results_chests_v3">;
    static constexpr Named RoundResultsLevelUpJingle = named<"round_results_level_up_jingle">;
    static constexpr Named SuperChestJingleLoopV4 = named<"super_chest_jingle_loop_v4">;
    static constexpr Named SuperChestRattleV2 = named<"super_chest_rattle_v2">;
    static constexpr Named X2BoostEnd = named<"2x_boost_end">;
    static constexpr Named X2BoostFireLoop = named<"2x_boost_fire_loop">;
    static constexpr Named X2BoostStart = named<"2x_boost_start">;
    static constexpr Named CardBurning = named<"card_burning">;
    static constexpr Named QuestComplete = named<"quest_complete">;
    static constexpr Named CardsBoostX2 = named<"cards_boost_x2">;
    static constexpr Named CardsBoostX3 = named<"cards_boost_x3">;
    static constexpr Named CardsBoostX5 = named<"cards_boost_x5">;
    static constexpr Named CatMoto = named<"cat_moto">;
    static constexpr Named CatMotoNoMeow = named<"cat_moto_no_meow">;
    static constexpr Named MarksFly_01 = named<"marks_fly_01">;
    static constexpr Named MarksFly_02 = named<"marks_fly_02">;
    static constexpr Named MarksFly_03 = named<"marks_fly_03">;
    static constexpr Named MarksFly_04 = named<"marks_fly_04">;
    static constexpr Named SlotsAppear = named<"slots_appear">;
    static constexpr Named SlotsReelAnticipation = named<"slots_reel_anticipation">;
    static constexpr Named SlotsSimpleWin = named<"slots_simple_win">;
    static constexpr Named SlotsSpinReel = named<"slots_spin_reel">;
    static constexpr Named SlotsReelSpin_01 = named<"slots_reel_spin_01">;
    static constexpr Named SlotsReelSpin_02 = named<"slots_reel_spin_02">;
    static constexpr Named SlotsReelSpin_03 = named<"slots_reel_spin_03">;
    static constexpr Named SlotsReelSpin_04 = named<"slots_reel_spin_04">;
    static constexpr Named SlotsReelSpin_05 = named<"slots_reel_spin_05">;
    static constexpr Named SlotsReelSpin_06 = named<"slots_reel_spin_06">;
    static constexpr Named SlotsReelStop_01 = named<"slots_reel_stop_01">;
    static constexpr Named SlotsReelStop_02 = named<"slots_reel_stop_02">;
    static constexpr Named SlotsReelStop_03 = named<"slots_reel_stop_03">;
    static constexpr Named SlotsFireBurning = named<"slots_fire_burning">;
    static constexpr Named SlotsHeavensGates = named<"slots_heavens_gates">;
    static constexpr Named SlotsWinCompleted = named<"slots_win_completed">;
    static constexpr Named SlotsWinJingle = named<"slots_win_jingle">;
    static constexpr Named SlotsWinStart = named<"slots_win_start">;
    static constexpr Named SlotsBetChange = named<"slots_bet_change">;
    static constexpr Named SlotsAngelFreeSpinsMusic = named<"slots_angel_free_spins_music">;
    static constexpr Named SlotsDevilFreeSpinsMusic = named<"slots_devil_free_spins_music">;
    static constexpr Named SlotsCatMeow_1 = named<"slots_cat_meow_1">;
    static constexpr Named SlotsCatMeow_2 = named<"slots_cat_meow_2">;
    static constexpr Named SfxPlayerBingoed01 = named<"player_bingoed01">;

    SoundAsset(const std::string& name, std::string_view type);
    ~SoundAsset() override;

    /// Always calls back asynchronously.
    void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) override;
    /// Loads the sound and then calls `play`. A failure is only logged.
    void loadToPlay(const Callback<>& play);
    void purge() override;
    bool isOptional() const override { return true; }

    /// Returns the object that plays this sound, or null until loaded.
    SoundInstance* instance() const;

    /// Plays once or loops, depending on the type. If the sound is not loaded, returns null and plays it after loading.
    /// `onComplete` is called when the sound has played to its end; never for a loop. A sound that is already playing
    /// starts again. `overwrite` has no effect. `ownTimeToChange` is a loop's fade-in time in milliseconds; -1 uses the
    /// asset's default.
    SoundInstance* play(const Callback<>& onComplete = {}, bool overwrite = false, double volume = 1,
        int ownTimeToChange = -1);

    // Fade times are in milliseconds. These do nothing until the sound is loaded.
    void stop(bool immediately = false, int fadeTime = 1000);
    /// Fades to `volume`, which is not multiplied by the base volume. Playback continues even at volume 0.
    void setVolume(double volume, int fadeTime = 1000);

    /// Sets the base volume and, for a loop, the default fade-in time in milliseconds. The volume given to play() is
    /// multiplied by the base volume. Returns this asset.
    SoundAsset* setProperties(double volume, int timeToChange = 4000);

    std::string toString() const override;

private:
    static SoundAsset* findNamed(std::string_view name, std::string_view type);
    bool isLoop() const { return type_ == TYPE_SOUNDTRACK || type_ == TYPE_SFX_SOUNDTRACK; }
    void startLoading() override;
    void build() override;

    std::string type_;
    double baseVolume_ = 1;
    int timeToChange_ = 4000;
    Ref<SoundAssetLoader> loader_;
};

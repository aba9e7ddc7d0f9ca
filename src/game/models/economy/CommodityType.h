// The client's names for the commodities that can be won, bought and spent.
#pragma once

struct CommodityType {
    static constexpr const char* CASH = "cash";
    static constexpr const char* POWERUP = "powerup"; // subtype: a power-up or a rarity
    static constexpr const char* SCORE = "eventScore";
    static constexpr const char* DAUB_ALERT = "daubAlert"; // used only in analytics
    static constexpr const char* CUSTOMIZER_SET = "customizer_set"; // subtype: the set's id
    static constexpr const char* DUST = "dust";
    static constexpr const char* CHEST = "chest"; // subtype: the number of the chest's type
    static constexpr const char* COLLECTION = "collection"; // subtype: a rarity from 1 to 3, or any
    static constexpr const char* CUSTOMIZER =
        "customizer"; // subtype: a kind from 1 to 5, one item's uid, or any
    static constexpr const char* POWERUP_CARD = "powerup_card"; // subtype: a rarity
    static constexpr const char* SLOT_FREE_SPINS = "slot_free_spins";
    static constexpr const char* QUASIRANDOM_VOICEOVER = "quasirandom_voiceover";

    /// Converts a protocol commodity type to its name. Unknown types map to cash.
    static const char* getTypeByCommodityItemMessageType(int type);
};

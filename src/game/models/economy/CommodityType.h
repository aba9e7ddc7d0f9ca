// The client's names for the commodities that can be won, bought and spent. Some have subtypes, which are stored in
// CommodityItem::subType.
#pragma once

struct CommodityType {
    static constexpr const char* CASH = "cash";
    // Power-ups. Subtype: the name of one power-up, or a rarity for random power-ups of that rarity.
    static constexpr const char* POWERUP = "powerup";
    static constexpr const char* SCORE = "eventScore"; // tournament points
    static constexpr const char* DAUB_ALERT = "daubAlert"; // a daub hint; used only in analytics
    static constexpr const char* CUSTOMIZER_SET = "customizer_set"; // subtype: the set's id
    static constexpr const char* DUST = "dust";
    static constexpr const char* CHEST = "chest"; // subtype: the number of the chest's type
    // A collection card. Subtype: its rarity, 1 to 3. With any other subtype, the rarity is drawn at random.
    static constexpr const char* COLLECTION = "collection";
    // A customizer. Subtype: its uid. If the subtype is empty or the number of a protocol::CustomizationType, a
    // customizer of any type is drawn at random.
    static constexpr const char* CUSTOMIZER = "customizer";
    // Random power-ups of one rarity, shown as a card. Subtype: the rarity.
    static constexpr const char* POWERUP_CARD = "powerup_card";
    static constexpr const char* SLOT_FREE_SPINS = "slot_free_spins"; // for the slot machine
    static constexpr const char* QUASIRANDOM_VOICEOVER =
        "quasirandom_voiceover"; // a caller's voice, drawn at random

    /// Converts a protocol commodity type to its name. Unknown types map to cash.
    static const char* getTypeByCommodityItemMessageType(int type);
};

// The kinds of commodities that can be won, bought and spent. Some have subtypes, which are stored in
// CommodityItem::subType.
#pragma once

enum class CommodityType {
    CASH,
    // Power-ups. Subtype: the name of one power-up, or a rarity for random power-ups of that rarity.
    POWERUP,
    SCORE, // tournament points
    DAUB_ALERT, // a daub hint; used only in analytics
    CUSTOMIZER_SET, // subtype: the set's id
    DUST,
    CHEST, // subtype: the number of the chest's type
    // A collection card. Subtype: its rarity, 1 to 3. With any other subtype, the rarity is drawn at random.
    COLLECTION,
    // A customizer. Subtype: its uid. If the subtype is empty or the number of a protocol::CustomizationType, a
    // customizer of any type is drawn at random.
    CUSTOMIZER,
    // Random power-ups of one rarity, shown as a card. Subtype: the rarity.
    POWERUP_CARD,
    SLOT_FREE_SPINS, // for the slot machine
    QUASIRANDOM_VOICEOVER, // a caller's voice, drawn at random
    UNKNOWN, // no type, or one that this version doesn't know. Must stay last: see parseCommodityType().
};

/// Returns the name used in settings, messages and analytics, such as "customizer_set".
std::string commodityTypeName(CommodityType type);
/// Logs a warning if the name is neither known nor empty.
CommodityType parseCommodityType(std::string_view name);
/// Converts a protocol commodity type. Unknown types map to cash.
CommodityType getTypeByCommodityItemMessageType(int type);

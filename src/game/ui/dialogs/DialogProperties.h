// The frame of a dialog in a window: how wide it is, what it is called, and how it can be closed.
#pragma once
#include "game/assets/XTextFieldStyle.h"

/// Each dialog has its own copy, which it may change:
///     BaseDialog({.expectWidth = 812, .title = "FREEBIE", .bottomButtonTitle = "CLAIM!"})
struct DialogProperties {
    /// In pixels of the large pictures. 0 is as wide as the picture of the window.
    int expectWidth = 0;
    /// Empty for none, as the button's.
    std::string title = {};
    bool hasCloseButton = true;
    std::string bottomButtonTitle = {};
    bool blockerFade = true;
    bool fadeClosable = true;
    double fadeStrength = 0.8;
    /// Where the middle of the title lies, as a part of the dialog's height.
    double starTitleRelativeY = 0.06;
    /// Title, panel and buttons stand between the edges of the window rather than at fixed heights.
    bool autoCenteringContent = false;
    XTextFieldStyle starTitleTextStyle = XTextFieldStyle::getWalrus(47);

    DialogProperties& setStarTitle(
        const XTextFieldStyle& textStyle = XTextFieldStyle::getWalrus(47), double relativeY = 0.06);

    static const DialogProperties EMPTY, STUB, RECONNECT_BLANK, RECONNECT_DIALOG, RATE_US_DIALOG,
        INVITE_FRIENDS, TOURNEY_LEADERBOARD, TOURNAMENT_END, COLLECTION_PAGE_COMPLETED, SEND_GIFTS, INBOX,
        SERVICE_DIALOG, FACEBOOK_CONNECT, TRANSFER_RATE_WARNING, FREEBIES_CLAIM,
        SERVICE_DAUBER_PARTICLES_DIALOG, SERVICE_QUESTS;
};

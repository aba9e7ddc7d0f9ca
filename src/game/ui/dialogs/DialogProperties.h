// The configuration of a BaseDialog: width, title, buttons and backdrop.
#pragma once
#include "game/assets/XTextFieldStyle.h"

/// Each dialog has its own modifiable copy:
///     BaseDialog({.expectWidth = DialogProperties::STANDARD_WIDTH, .title = "FREEBIE", .bottomButtonTitle = "CLAIM!"})
struct DialogProperties {
    static constexpr int STANDARD_WIDTH = 812;

    /// The window's width in design pixels. 0 uses the width of the window texture.
    int expectWidth = 0;
    /// An empty title is omitted, and so is a bottom button with an empty title.
    std::string title = {};
    bool hasCloseButton = true;
    std::string bottomButtonTitle = {};
    bool blockerFade = true; // the backdrop (the "fade") blocks touches
    bool fadeClosable = true; // tapping the backdrop closes the dialog
    double fadeStrength = 0.8; // the backdrop's alpha
    /// The y of the title's centre, as a fraction of the dialog's height. Ignored if `autoCenteringContent` is set. The
    /// title is called "star title" because it has a star on each side.
    double starTitleRelativeY = 0.06;
    /// Centers the panel (the rectangle behind the content) in the window, and places the title above the panel and the
    /// bottom button below it. If not set, the position of each is a fraction of the dialog's height.
    bool autoCenteringContent = false;
    XTextFieldStyle starTitleTextStyle = XTextFieldStyle::getWalrus(47);

    /// Sets the title's text style and position. Returns this object, for chaining.
    DialogProperties& setStarTitle(
        const XTextFieldStyle& textStyle = XTextFieldStyle::getWalrus(47), double relativeY = 0.06);

    // The properties of particular dialogs. EMPTY has only a close button. STUB has dummy texts. RECONNECT_BLANK is
    // RECONNECT_DIALOG without title and bottom button, for the other messages that ReconnectDialog shows.
    static const DialogProperties EMPTY, STUB, RECONNECT_BLANK, RECONNECT_DIALOG, RATE_US_DIALOG,
        INVITE_FRIENDS, TOURNEY_LEADERBOARD, TOURNAMENT_END, COLLECTION_PAGE_COMPLETED, SEND_GIFTS, INBOX,
        SERVICE_DIALOG, FACEBOOK_CONNECT, TRANSFER_RATE_WARNING, FREEBIES_CLAIM,
        SERVICE_DAUBER_PARTICLES_DIALOG, SERVICE_QUESTS;
};

// Identifies the current platform and provides its services.
#pragma once

class IFacebookManager;
class IInterceptor;
class IStore;

struct PlatformServices {
    using Platform = protocol::SignInMessage::Platform;

    /// The interface to the device, or to the web page that embeds the game.
    static IInterceptor* interceptor();
    static IFacebookManager* facebookManager();
    static IStore* store();

    static bool isAndroid();
    static bool isIOS();
    /// Whether this is the desktop simulator of a mobile device. False in all our editions.
    static bool isSimulator();
    /// Returns FACEBOOK for the `canvas` and the `standalone` edition.
    static Platform platform();
    /// Whether this is the `canvas` or the `standalone` edition.
    static bool isCanvas() { return platform() == protocol::SignInMessage::FACEBOOK; }
    static bool isMobile() { return !isCanvas(); }
    /// Whether the player can play as a guest. False only for the `canvas` edition, where the player is already logged
    /// in to the social network.
    static bool supportsGuests();

    /// Returns 12 for iOS 12.1.4, or 0 if the version is unknown. Call it only on iOS.
    static int getIOSMajorVersion();
};

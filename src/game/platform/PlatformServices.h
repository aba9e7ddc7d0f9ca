// Which platform the game runs on, and who speaks to it there.
#pragma once

class IFacebookManager;
class IInterceptor;
class IStore;

struct PlatformServices {
    using Platform = protocol::SignInMessage::Platform;

    static IInterceptor* interceptor();
    static IFacebookManager* facebookManager();
    static IStore* store();

    static bool isAndroid();
    static bool isIOS();
    /// The simulator that developers use on their desktops.
    static bool isSimulator();
    /// Web pages and desktops count as FACEBOOK.
    static Platform platform();
    static bool isCanvas() { return platform() == protocol::SignInMessage::FACEBOOK; }
    static bool isMobile() { return !isCanvas(); }
    /// Whether a player may stay a guest of this device. A web page has logged him in.
    static bool keepsGuests();

    /// 12 for iOS 12.1.4; 0 when the system names no version.
    static int getIOSMajorVersion();
};

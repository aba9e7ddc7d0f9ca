// The interface that DialogsManager queries whenever a dialog opens, closes or is resized.
#pragma once

class IDialog {
public:
    static constexpr std::string_view ALIGN_CENTER = "center";

    virtual ~IDialog() = default;

    // The "fade" is the black backdrop directly below the top dialog.
    /// The backdrop's alpha; 0 or less disables it.
    virtual double fadeStrength() const { return 0; }
    /// Whether the backdrop blocks touches.
    virtual bool blockerFade() const { return true; }
    /// Whether tapping the backdrop closes the dialog.
    virtual bool fadeClosable() const { return false; }

    /// ALIGN_CENTER centres the dialog; with any other value it positions itself.
    virtual std::string_view align() const { return ALIGN_CENTER; }
    /// Whether the dialog scales itself, ignoring baseScale().
    virtual bool selfScaled() const { return false; }
    /// Returns the dialog's scale. The default is the scale at which an area of 1280 x 720 design pixels fits into the
    /// stage. NaN means the same on the web, but a scale of 1 on mobile devices.
    virtual double baseScale() const;

    /// Requests closing. The dialog counts as open until it leaves the stage.
    virtual void close() = 0;
};

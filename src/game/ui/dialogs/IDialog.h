// What the dialogs manager asks of a dialog. It asks again whenever something opens, closes or is resized.
#pragma once

class IDialog {
public:
    static constexpr std::string_view ALIGN_CENTER = "center";

    virtual ~IDialog() = default;

    // The black fade that lies below the topmost dialog, and above all others
    /// Its alpha; 0 and less is no fade.
    virtual double fadeStrength() const { return 0; }
    /// It keeps touches from what lies below.
    virtual bool blockerFade() const { return true; }
    /// A tap on it closes the dialog.
    virtual bool fadeClosable() const { return false; }

    /// In the middle of the stage with ALIGN_CENTER, else where the dialog puts itself.
    virtual std::string_view align() const { return ALIGN_CENTER; }
    /// Keeps its own scale, whatever baseScale() says.
    virtual bool selfScaled() const { return false; }
    /// Fits the design into the stage, unless a dialog says otherwise. Not-a-number is the layout's scaleFromEtalonMin.
    virtual double baseScale() const;

    /// A request: the dialog is open until it has left the stage.
    virtual void close() = 0;
};

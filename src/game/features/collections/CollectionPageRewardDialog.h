// Shows the trophy of a completed page, and grants its prizes when the dialog reaches the stage.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class CollectionPage;

/// Closes immediately and grants nothing if the page's prizes were already claimed.
class CollectionPageRewardDialog : public BaseDialog {
public:
    explicit CollectionPageRewardDialog(CollectionPage* collectionPage, Callback<> onDialogClose = {});
    ~CollectionPageRewardDialog() override;

    void close() override;
    void resize() override;

    /// The button below the trophy. It says SHARE if the player can share the trophy, and OK otherwise. Pressing it
    /// always closes the dialog.
    XButton* button() const { return button_; }

protected:
    void initialize() override;

private:
    void createContent();
    std::string bonusText() const;
    void createButton();
    void grantRewards();
    void shareButton_triggeredHandler();

    Ref<CollectionPage> collectionPage_;
    Callback<> onDialogClose_;
    Ref<View> content_;
    Ref<XButton> button_;
};

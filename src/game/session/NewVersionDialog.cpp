#include "game/session/NewVersionDialog.h"

#include "game/assets/MovieClipAsset.h"
#include "game/core/Settings.h"
#include "runtime/device/openAddress.h"

NewVersionDialog::NewVersionDialog(bool canSkip)
    : CatDialog({.expectWidth = DialogProperties::STANDARD_WIDTH,
                    .title = "NEW VERSION",
                    .hasCloseButton = canSkip,
                    .bottomButtonTitle = "UPDATE",
                    .fadeClosable = canSkip},
          Arrangement::apart)
{
}

void NewVersionDialog::initialize()
{
    CatDialog::initialize();
    addBackImage(0.189, 0.6, 0.08);
    fetchCat(MovieClipAsset::CatIdle(), "cat_idle", 60);
    addContent(
        makeText("NEW VERSION IS\nAVAILABLE! PRESS\n<font color=\"#5dff00\">UPDATE</font> BUTTON\nTO GET IT!",
            XTextFieldStyle::getChateaudeGarage(42), 465, 437, 10))
        ->setHtml(true);
}

void NewVersionDialog::handler_bottomButton()
{
    openAddress(Settings::instance()->appURL());
}

// No other view uses this animation.
void NewVersionDialog::removeDialog()
{
    CatDialog::removeDialog();
    MovieClipAsset::CatIdle()->purge();
}

#include "game/ui/dialogs/InfoDialog.h"

#include "game/assets/MovieClipAsset.h"

InfoDialog::InfoDialog(
    std::string title, std::string description, std::string buttonLabel, bool fadeClosable, bool closeButton)
    : CatDialog({.expectWidth = DialogProperties::STANDARD_WIDTH,
                    .title = std::move(title),
                    .hasCloseButton = closeButton,
                    .bottomButtonTitle = std::move(buttonLabel),
                    .fadeClosable = fadeClosable,
                    .autoCenteringContent = true},
          Arrangement::together)
    , description_(std::move(description))
{
}

void InfoDialog::initialize()
{
    CatDialog::initialize();
    addBackImage(0.191, 0.61, 0.12);
    addCat(MovieClipAsset::PackBase(), "cat_idle");
    addContent(makeText(description_, XTextFieldStyle::getChateaudeGarage(32), 300));
}

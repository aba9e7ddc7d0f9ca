// Test helpers that operate the service dialogs (the developer tools) through simulated key presses and taps.
#pragma once
#include "game/GameManager.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/controls/PickerList.h"
#include "runtime/controls/Scroller.h"
#include "testing/findView.h"
#include "testing/tap.h"

/// Presses Shift together with the key.
inline void pressChord(int key)
{
    gameManager()->stage()->dispatchEvent(Stage::KEY_DOWN, {key, true});
}

/// Returns the topmost dialog's button with the shortest label that starts with this text, or null.
inline Button* serviceButton(std::string_view text)
{
    Button* found = nullptr;
    if (View* dialog = DialogsManager::activeDialog())
        for (Button* button : findViews<Button>(dialog))
            if (const Label* label = button->label(); label && label->text().starts_with(text)
                && (!found || label->text().size() < found->label()->text().size()))
                found = button;
    return found;
}

/// Taps the button that serviceButton() returns, after scrolling down to it if necessary. Fails the test if there is none or
/// if another view covers it.
inline void tapServiceButton(std::string_view text)
{
    Button* button = serviceButton(text);
    ASSERT_TRUE(button) << text;
    auto* panel = findView<ScrollContainer>(DialogsManager::activeDialog());
    const Rect place = button->boundsIn(panel);
    const double bottom = panel->verticalScrollPosition() + place.y + place.height;
    panel->scrollToPosition(0, std::max(0.0, bottom - panel->bounds().height));
    panel->validate();
    const Rect area = button->boundsIn(nullptr);
    EXPECT_EQ(button->stage()->hit({area.x + area.width / 2, area.y + area.height / 2}), button) << text;
    tap(button);
}

/// Returns the topmost dialog's picker with this index, counted from 0.
inline PickerList* servicePicker(std::size_t index)
{
    return findViews<PickerList>(DialogsManager::activeDialog()).at(index);
}

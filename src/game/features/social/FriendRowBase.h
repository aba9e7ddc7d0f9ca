// A list row that shows a friend: background, avatar, first name and a label under the name.
#pragma once
#include "runtime/controls/ListItemRenderer.h"

class XImage;
class XTextField;

class FriendRowBase : public ListItemRenderer {
public:
    static constexpr double HEIGHT = 81; // the height of every row, in design pixels

    ~FriendRowBase() override;

    XTextField* nameField() const { return name_; }

protected:
    /// `width` and `height` are in stage units, so `height` is HEIGHT * pxScale(). `avatarX` and `textWidth` are in
    /// design pixels. `label` is the text under the name.
    FriendRowBase(double width, double height, double avatarX, double textWidth, const std::string& label);

    /// `inDisplayFont` must be false for a name with characters that the display font lacks. Such a name is shown in
    /// the system font.
    void showName(const std::string& firstName, bool inDisplayFont);

    XImage* avatar() const { return avatar_; }
    /// Returns the y at which the contents of a row are centred, in stage units. It is slightly less than half of
    /// HEIGHT, to allow for the background's bottom edge.
    static double middleY();

private:
    void addBackground(double width);

    Ref<XImage> avatar_;
    Ref<XTextField> name_;
};

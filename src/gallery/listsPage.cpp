#include "gallery/GalleryPage.h"
#include "gallery/textStyles.h"
#include "runtime/controls/PageIndicator.h"
#include "runtime/controls/SpinnerList.h"
#include "runtime/controls/TextRow.h"
#include "runtime/display/Quad.h"

namespace {

constexpr Rect panel{24, 24, 2, 2}; // nine-slice grid

ListCollection::Items texts(std::initializer_list<const char*> all)
{
    ListCollection::Items items;
    for (const char* text : all)
        items.push_back(make<TextItem>(text));
    return items;
}

/// A row with an avatar and a name.
class FriendRow : public ListItemRenderer {
public:
    explicit FriendRow(GallerySheet& sheet) : sheet_(&sheet) { setSizeInternal(372, 81); }

protected:
    void initialize() override
    {
        addChild(sheet_->nineSlice("store/light_purple_background", panel, 372, 81));
        avatar_ = addAt(this, make<Image>(sheet_->texture("common", "avatars/1")), 14, 9);
        avatar_->setScale(0.85);
        addAt(this, name_, 92, 0);
    }

    void draw() override
    {
        if (!isInvalid(DATA))
            return;
        const auto* item = dataAs<TextItem>();
        name_->setText(item ? item->text : "");
        avatar_->setTexture(sheet_->texture("common", "avatars/" + std::to_string(index() % 5 + 1)));
    }

private:
    Weak<GallerySheet> sheet_;
    Ref<Image> avatar_;
    Ref<Label> name_ = make<Label>("", boardText(28), 270, 81);
};

/// A row of the spinner that fades with its distance from the centre.
class SpinnerRow : public ListItemRenderer {
public:
    SpinnerRow()
    {
        setSizeInternal(340, 74);
        addChild(label_);
    }

    void scrolled() override
    {
        const double p = y() - owner()->verticalScrollPosition();
        label_->setAlpha(1 - std::min(0.65, std::abs(p - 80) / 120));
    }

protected:
    void draw() override { label_->setText(dataAs<TextItem>() ? dataAs<TextItem>()->text : ""); }

private:
    Ref<Label> label_ = make<Label>("", boardText(32), 340, 74);
};

/// A page of four cards.
class CardPage : public ListItemRenderer {
public:
    explicit CardPage(GallerySheet& sheet) : sheet_(&sheet) { }

protected:
    void draw() override
    {
        constexpr std::array images{"buy_cards/card", "dialogs/inventory_card_cover", "buy_cards/card_green"};
        if (!isInvalid(DATA))
            return;
        removeChildren();
        for (int i = 0; i < 4; ++i) {
            const char* image = images[std::size_t(i + index()) % images.size()];
            auto card = make<Image>(sheet_->texture("common", image));
            card->setHeight(180);
            card->setScaleX(card->scaleY());
            addAt(this, card, 26 + i * 184, 10);
        }
    }

private:
    Weak<GallerySheet> sheet_;
};

void addFriends(GallerySheet& sheet)
{
    sheet.caption("1,000 items in two columns; only visible rows exist", 40, 24);
    auto layout = make<Layout>(Layout::Direction::down, 2);
    layout->setGap(12);
    layout->setGapInLine(12);
    auto friends =
        make<List>(layout, [sheet = Weak<GallerySheet>(&sheet)] { return make<FriendRow>(*sheet); });
    ListCollection::Items items;
    constexpr std::array names{"ANNA", "BORIS", "CHLOE", "DMITRI", "ELENA", "FELIX", "GRACE", "HUGO", "IRIS"};
    for (std::size_t i = 0; i < 1000; ++i)
        items.push_back(make<TextItem>(names[i % names.size()] + (" " + std::to_string(i + 1))));
    friends->setSize(756, 360);
    friends->setCollection(make<ListCollection>(items));
    friends->setVerticalScrollPosition(30);
    addAt(&sheet, friends, 40, 44);
}

void addSpinner(GallerySheet& sheet)
{
    sheet.caption("SpinnerList", 860, 24);
    addAt(&sheet, sheet.nineSlice("store/dark_blue_background", panel, 360, 250), 860, 44);
    addAt(&sheet, sheet.nineSlice("store/light_blue_background", panel, 340, 74), 870, 132);
    auto layout = make<Layout>(Layout::Direction::down);
    layout->setGap(6);
    auto spinner = make<SpinnerList>(layout, [] { return make<SpinnerRow>(); });
    spinner->setSize(340, 234);
    spinner->setCollection(
        make<ListCollection>(texts({"FUNFAIR", "DEEP SEA", "WILD WEST", "SPACE", "JUNGLE"})));
    spinner->setSelectedIndex(1);
    addAt(&sheet, spinner, 870, 52);
}

void addScrollContainer(GallerySheet& sheet)
{
    sheet.caption("ScrollContainer", 860, 330);
    auto rules = make<Label>(
        "HOW TO PLAY\n\nBuy one to four cards.\nWatch the balls as they\nare called, and daub each\nnumber "
        "that you find.\nFive in a row is a bingo!\n\nDaubs charge your power-ups.\nTap the gauge to "
        "fire one,\nand see what it leaves on\nyour cards: cash, chests\nor a free bingo.",
        boardText(24), 340);
    auto container = make<ScrollContainer>(rules);
    container->setSize(340, 290);
    container->setVerticalScrollPosition(40);
    addAt(&sheet, sheet.nineSlice("store/dark_green_background", panel, 360, 310), 860, 350);
    addAt(&sheet, container, 870, 360);
}

void addPages(GallerySheet& sheet)
{
    sheet.caption("Paged list with a page indicator", 40, 430);
    auto pages = make<List>(make<Layout>(Layout::Direction::right),
        [sheet = Weak<GallerySheet>(&sheet)] { return make<CardPage>(*sheet); });
    pages->setPaged(true);
    pages->setVerticalScrolling(false);
    pages->setSize(756, 200);
    pages->setCollection(make<ListCollection>(texts({"1", "2", "3", "4", "5"})));
    addAt(&sheet, pages, 40, 446);

    const auto dot = [](double side, Color color) {
        return [side, color] { return make<Quad>(side, side, color); };
    };
    auto dots = make<PageIndicator>(dot(10, 0xb9a8d6), dot(16, 0x6c4bb0));
    dots->layout()->setGap(14);
    dots->setSize(300, 30);
    dots->setPageCount(5);
    addAt(&sheet, dots, 268, 652);
    dots->addEventListener(
        Control::CHANGE, {dots, [dots = Weak<PageIndicator>(dots), pages = Weak<List>(pages)] {
        if (pages->horizontalPageIndex() != dots->selectedIndex())
            pages->scrollToPage(dots->selectedIndex(), 0, 0.4);
    }});
    pages->addEventListener(
        Scroller::SCROLL_COMPLETE, {dots, [dots = Weak<PageIndicator>(dots), pages = Weak<List>(pages)] {
        dots->setSelectedIndex(pages->horizontalPageIndex());
    }});
}

const GalleryPage page{"lists", [](GallerySheet& sheet) {
    addFriends(sheet);
    addSpinner(sheet);
    addScrollContainer(sheet);
    addPages(sheet);
}};

}

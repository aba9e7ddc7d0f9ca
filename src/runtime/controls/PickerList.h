// A drop-down list.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/controls/List.h"
#include "runtime/controls/TextRow.h"

/// Its items are TextItems. Dispatches CHANGE for every new selection, including programmatic ones.
class PickerList : public Control {
public:
    /// The rows are usually TextRows.
    PickerList(Ref<Button> button, List::Factory row);

    /// Replaces the items and selects the first one, without dispatching CHANGE.
    void setItems(ListCollection::Items items);
    int selectedIndex() const { return selectedIndex_; }
    void setSelectedIndex(int index);
    TextItem* selectedItem() const;

    void open();
    void close();
    bool isOpen() const { return popup_; }

protected:
    void draw() override;
    void stageChanged(bool shown) override;

private:
    void placeList();

    Ref<Button> button_;
    List::Factory row_;
    Ref<ListCollection> items_ = make<ListCollection>();
    Ref<View> popup_;
    Ref<List> list_;
    int selectedIndex_ = -1;
};

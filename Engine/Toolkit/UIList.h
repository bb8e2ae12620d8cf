// Rows, columns and grids of like items. Items come from a pool of the list and go back to it, with their fields and
// listeners: whoever fills an item again sets its listeners with Set, not Add.
//
//     list->SetRenderer([this](int index, Handle<UIObject> row) { ShowMail(row, _mails[index]); });
//     list->MakeVirtual();
//     list->SetCount(_mails.size());
//
// A virtual list only keeps the items that can be seen.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

ENUM(UIListLayout, Column, Row, FlowRows,
     FlowColumns)  // flowing: rows from left to right, or columns from top to bottom
ENUM(UIListSelection, Single, Multiple, None)

class UIList : public UIComponent {
public:
    UIList();
    ~UIList() override;
    bool TakesClicks() const override { return true; }

    // Authored
    void SetLayout(UIListLayout layout);
    UIListLayout Layout() const { return _layout; }
    void SetGaps(Vec2 gaps);  // between columns (x) and lines (y)
    Vec2 Gaps() const { return _gaps; }
    void SetAlign(Vec2 share);               // of content smaller than the list: 0, 0 top left; 0.5, 0.5 centre
    void SetItemsPerLine(int count);         // of flowing lists; 0: as many as fit
    void SetStretchesItems(bool stretches);  // a column's items take the list's width, a row's its height
    void SetDefaultItem(std::string url);
    const std::string& DefaultItem() const { return _defaultItem; }
    void SetSelection(UIListSelection selection) { _selection = selection; }
    // How an item is made from its URL; the packages' way unless set.
    using Factory = std::function<Handle<UIObject>(const std::string& url)>;
    void SetFactory(Factory factory) { _factory = std::move(factory); }

    // Items of the pool. An empty URL means the default item. Absent when there is no such item.
    Handle<UIObject> TakeFromPool(std::string_view url = {});  // not yet in the list
    Handle<UIObject> AddItem(std::string_view url = {}) { return InsertItem(ChildCount(), url); }
    Handle<UIObject> InsertItem(int index, std::string_view url = {});
    void ReturnItem(UIObject& item);
    void ReturnItemAt(int index);
    void ReturnAll();
    Event<Handle<UIObject>> OnItemCreated;  // once for each object, before its first use
    Event<Handle<UIObject>> OnClickItem;    // after the item's own listeners

    // Both kinds of list. Setting the count renders at once, also when it is unchanged.
    using Renderer = std::function<void(int index, Handle<UIObject> item)>;
    using Provider = std::function<std::string(int index)>;
    void SetRenderer(Renderer renderer) { _renderer = std::move(renderer); }
    void SetProvider(Provider provider) { _provider = std::move(provider); }
    void MakeVirtual();  // the list must scroll
    int Count() const { return _isVirtual ? static_cast<int>(_rows.size()) : ChildCount(); }
    void SetCount(int count);
    void Refresh();  // renders what is visible again
    Vec2 ItemSize() const;

    // Where an item lives: its index among all items and its place among the children. The same in a plain list.
    int IndexOfItem(const UIObject& item) const;  // also of a descendant of an item; -1 when it is none
    Handle<UIObject> ItemAt(int index) const;     // none while a virtual item is out of view
    int ChildToItem(int child) const;

    int SelectedIndex() const;                        // the first one; -1: none
    void Select(int index, bool scrollToIt = false);  // in a single-selection list the others are left; -1: none
    void Unselect(int index);
    void ClearSelection();
    bool IsSelected(int index) const;

    void ScrollToItem(int index, bool animated = false, bool toStart = false);
    // Makes the list as long as its first items, all unless said otherwise, but no shorter than the minimum.
    void ResizeToFit(int count = -1, float minimum = 0);

protected:
    void SizeChanged() override;
    void LayOut() override;
    void DisposeParts() override;
    void ChildrenChanged() override {
        if (!_arranging) LayoutIsOld();
    }
    void ChildMoved() override {}  // an item that flies in keeps its place
    void Scrolled() override;
    float SnapPlace(float position, bool vertical) const override;
    void HandleClick(UIEvent& event) override;

private:
    struct Row {
        Vec2 Size;
        Vec2 Place;
        Handle<UIObject> Item;
    };
    struct Line {
        int First = 0;
        float Start = 0, End = 0;
    };
    bool IsUpright() const { return _layout == UIListLayout::Column || _layout == UIListLayout::FlowRows; }
    bool IsSingle() const { return _layout == UIListLayout::Column || _layout == UIListLayout::Row; }
    void PlaceRows();
    void PlaceRowsOnly();
    void ShowVisible(bool renderAll);
    bool ShowRow(int index, bool renderAll);
    void Render(int index, const Handle<UIObject>& item);
    void Stretch(UIObject& item) const;
    Rect View() const;
    void ShiftSelected(int from, int by);
    Handle<UIObject> Create(const std::string& url);
    void ShowSelected(int index, bool selected);
    std::string UrlOf(int index) const;

    UIListLayout _layout = UIListLayout::Column;
    UIListSelection _selection = UIListSelection::Single;
    Vec2 _gaps, _align, _itemSize;
    int _itemsPerLine = 0;
    bool _stretches = false, _isVirtual = false, _arranging = false;
    bool _isAskedAgain = false;
    std::string _defaultItem;
    Factory _factory;
    Renderer _renderer;
    Provider _provider;
    std::map<std::string, std::vector<Handle<UIObject>>, std::less<>> _pool;
    std::map<LifeId, std::string> _urls;  // which pool an item came from
    std::vector<Row> _rows;               // all items of a virtual list; what was last laid out of a plain one
    std::vector<Line> _lines;
    int _shownFrom = 0, _shownTo = 0;  // the virtual items that exist
    std::vector<int> _selected;
};

}  // namespace Engine

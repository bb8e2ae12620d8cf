/*
 * Arranges items in lines, reuses their objects through a pool kept by URL, and tracks the
 * selection by index. A plain list has all its items as children and rebuilds _rows at each
 * layout; a virtual one has a row for each item, but objects only for those from _shownFrom up to
 * _shownTo. PlaceRows turns the sizes in _rows into places and _lines, which ShowVisible searches
 * for what is in view. Renderers and scrolling can call back into the list in the middle of this,
 * so _arranging holds off nested layouts and _isAskedAgain remembers that one was wanted.
 */
#include "Engine/Toolkit/UIList.h"

#include "Engine/Core/Guard.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIScrollPane.h"

namespace Engine {

UIList::UIList() = default;
UIList::~UIList() = default;

void UIList::SetLayout(UIListLayout layout) {
    _layout = layout;
    LayoutIsOld();
}

void UIList::SetGaps(Vec2 gaps) {
    _gaps = gaps;
    LayoutIsOld();
}

void UIList::SetAlign(Vec2 share) {
    _align = share;
    LayoutIsOld();
}

void UIList::SetItemsPerLine(int count) {
    _itemsPerLine = count;
    LayoutIsOld();
}

void UIList::SetStretchesItems(bool stretches) {
    _stretches = stretches;
    LayoutIsOld();
}

// Forgets the measured size, so that ItemSize measures the new default item when it is next asked.
void UIList::SetDefaultItem(std::string url) {
    _defaultItem = std::move(url);
    _itemSize = {};
}

// The pool

Handle<UIObject> UIList::Create(const std::string& url) {
    Handle<UIObject> item = _factory ? _factory(url) : UIPackage::Create(url);
    if (!item) return nullptr;
    // Entries of objects that no longer live are dropped here, or the map would grow with each
    // item made.
    std::erase_if(_urls, [](const auto& known) { return !known.first.IsAlive(); });
    _urls[item.Life()] = url;
    // Select and HandleClick decide which buttons show as selected, so the button must not switch
    // itself. This is settled when the object is made: a later SetSelection does not change
    // existing items.
    if (auto button = item.As<UIButton>(); button && _selection != UIListSelection::None)
        button->SetChangesOnClick(false);
    OnItemCreated(item);
    return item;
}

Handle<UIObject> UIList::TakeFromPool(std::string_view url) {
    std::string key(url.empty() ? std::string_view(_defaultItem) : url);
    auto& kept = _pool[key];
    // A kept handle may have died in the pool, so dead ones are skipped until a living one turns
    // up.
    while (!kept.empty()) {
        Handle<UIObject> item = kept.back();
        kept.pop_back();
        if (!item) continue;
        // A renderer may have hidden the item in its last use. Other fields stay as they were
        // left.
        item->SetVisible(true);
        return item;
    }
    return Create(key);
}

Handle<UIObject> UIList::InsertItem(int index, std::string_view url) {
    Handle<UIObject> item = TakeFromPool(url);
    if (!item) return nullptr;
    Insert(item, index);
    // Selected indexes from here on move up: inserting at 2 turns a selection of 1 and 3 into 1
    // and 4.
    ShiftSelected(index, 1);
    return item;
}

// Takes a direct child out of the list and keeps it for its next use; anything else is ignored. An
// item that the list did not make goes by its own URL.
void UIList::ReturnItem(UIObject& item) {
    int index = IndexOf(item);
    if (index < 0) return;
    auto known = _urls.find(item);
    std::string url = known != _urls.end() ? known->second : item.Url();
    // In a virtual list the object only leaves the view while its row stays, so the selection must
    // not move.
    if (!_isVirtual) ShiftSelected(index, -1);
    if (auto* button = dynamic_cast<UIButton*>(&item); button && _selection != UIListSelection::None)
        button->SetSelected(false);
    // The handle is taken before the removal and checked after it, so an object that did not
    // survive is not put in the pool.
    Handle<UIObject> kept = &item;
    Remove(item);
    // Without a URL it is a guest, and still belongs to whoever put it here.
    if (kept && !url.empty()) _pool[url].push_back(kept);
}

void UIList::ReturnItemAt(int index) {
    if (auto item = ChildAt(index)) ReturnItem(*item);
}

void UIList::ReturnAll() {
    for (const auto& item : Children())
        if (item) ReturnItem(*item);
    if (_isVirtual) {
        _rows.clear();
        _shownFrom = _shownTo = 0;
    }
    _selected.clear();
}

// Pooled items are no longer children of the list, so they have to be disposed of here.
void UIList::DisposeParts() {
    for (auto& [url, items] : _pool)
        for (const auto& item : items)
            if (item) item->Dispose();
    _pool.clear();
    UIComponent::DisposeParts();
}

// Layout

Rect UIList::View() const {
    return Scroll() ? Scroll()->View() : Rect{0, 0, Size().X, Size().Y};
}

void UIList::Stretch(UIObject& item) const {
    if (!_stretches || !IsSingle()) return;
    Vec2 view = View().Size(), size = item.Size();
    item.SetSize(_layout == UIListLayout::Column ? Vec2{view.X, size.Y} : Vec2{size.X, view.Y}, true);
}

// Both kinds of list are lines of items, one behind the other; a column is lines of one item each.
void UIList::PlaceRows() {
    // The two helpers swap the axes, so the rest is written once: lines follow each other "along"
    // the scrolling direction, items stand "across" it.
    bool upright = IsUpright(), single = IsSingle();
    auto across = [upright](Vec2 v) { return upright ? v.X : v.Y; };
    auto along = [upright](Vec2 v) { return upright ? v.Y : v.X; };
    Vec2 view = View().Size();
    float room = across(view), gap = across(_gaps), start = 0, widest = 0;
    _lines.clear();
    for (size_t i = 0; i < _rows.size();) {
        Line line{static_cast<int>(i), start, start};
        float width = 0;
        for (int count = 0; i < _rows.size(); ++count, ++i) {
            Vec2 size = _rows[i].Size;
            if (count > 0) {
                // The first item of a line is taken without this test, so one wider than the room
                // still gets a place and the loop moves on. With room 320, gap 10 and items of
                // 100, the third ends at 320 and fits; a fourth would need 430. The half unit
                // absorbs rounding.
                if (single || (_itemsPerLine > 0 ? count >= _itemsPerLine : width + gap + across(size) > room + 0.5f))
                    break;
                width += gap;
            }
            _rows[i].Place = upright ? Vec2{width, start} : Vec2{start, width};
            width += across(size);
            line.End = std::max(line.End, start + along(size));
        }
        // In a column or row each item is aligned by itself: room 300, width 100 and a share of
        // 0.5 move it by 100.
        if (single && room > width) {
            float in = (room - width) * across(_align);
            _rows[i - 1].Place += upright ? Vec2{in, 0} : Vec2{0, in};
        }
        widest = std::max(widest, width);
        start = line.End + along(_gaps);
        _lines.push_back(line);
    }
    // Taken from the last line's end, so no gap trails behind the content.
    float length = _lines.empty() ? 0 : _lines.back().End;
    // A grid moves as a whole, so that a short last line begins under the others.
    float in = single ? 0 : std::max(0.0f, room - widest) * across(_align);
    // Only content shorter than the view moves: a view of 500, a length of 300 and a share of 0.5
    // give 100.
    float down = std::max(0.0f, along(view) - length) * along(_align);
    if (in != 0 || down != 0) {
        for (Row& row : _rows) row.Place += upright ? Vec2{in, down} : Vec2{down, in};
        for (Line& line : _lines) {
            // The lines move with their rows, or the searches in ShowVisible and SnapPlace would
            // miss by this shift.
            line.Start += down;
            line.End += down;
        }
    }
    if (!Scroll()) return;
    Scroll()->SetContentSize(upright ? Vec2{widest, length} : Vec2{length, widest});
}

// Shorter content may scroll; what is visible then is shown later, once.
void UIList::PlaceRowsOnly() {
    _arranging = true;
    PlaceRows();
    _arranging = false;
}

void UIList::SizeChanged() {
    LayoutIsOld();
}

// A plain list measures its children afresh. A virtual one measures only the rows that have
// objects, and for the others corrects just the stretched side, as their real size is not known
// yet.
void UIList::LayOut() {
    if (_arranging) {
        _isAskedAgain = true;
        return;
    }
    if (_isVirtual) {
        Vec2 view = View().Size();
        for (Row& row : _rows) {
            if (row.Item) {
                Stretch(*row.Item);
                row.Size = row.Item->Size();
            } else if (_stretches && IsSingle()) {
                (_layout == UIListLayout::Column ? row.Size.X : row.Size.Y) =
                    _layout == UIListLayout::Column ? view.X : view.Y;
            }
        }
        PlaceRowsOnly();
        ShowVisible(false);
        return;
    }
    _arranging = true;
    _rows.clear();
    for (int i = 0; i < ChildCount(); ++i) {
        Handle<UIObject> item = ChildAt(i);
        // Hidden items get no row, so in a plain list an index into _rows can differ from the
        // child's index.
        if (!item->IsShown()) continue;
        Stretch(*item);
        _rows.push_back({item->Size(), {}, item});
    }
    PlaceRows();
    for (const Row& row : _rows)
        if (row.Item) row.Item->SetCorner(row.Place);
    _arranging = false;
}

// Content

void UIList::MakeVirtual() {
    // Everything is returned and the rows are emptied, so SetCount has to come after this call.
    // SetLayout belongs before it, since the scrolling direction is chosen here.
    if (_isVirtual) return;
    ReturnAll();
    _rows.clear();
    _isVirtual = true;
    if (!Scroll()) MakeScroll(!IsUpright(), IsUpright());
}

std::string UIList::UrlOf(int index) const {
    std::string url = _provider ? _provider(index) : std::string();
    return url.empty() ? _defaultItem : url;
}

Vec2 UIList::ItemSize() const {
    // A zero size means not measured yet. One item is borrowed from the pool, stretched, measured
    // and put back, without ever becoming a child.
    if (_itemSize == Vec2{}) {
        auto& self = const_cast<UIList&>(*this);
        std::string url = _defaultItem.empty() && _provider && Count() > 0 ? UrlOf(0) : _defaultItem;
        if (Handle<UIObject> item = self.TakeFromPool(url)) {
            self.Stretch(*item);
            self._itemSize = item->Size();
            self._pool[url].push_back(item);
        }
    }
    return _itemSize;
}

void UIList::SetCount(int count) {
    count = std::max(count, 0);
    if (!_isVirtual) {
        while (ChildCount() > count) ReturnItemAt(ChildCount() - 1);
        // An item with the right URL stays, and so does one that the list did not make. A replaced
        // item loses its selection, because ReturnItem strikes its index out. If an item cannot be
        // made the loop ends, and the list stays shorter than asked.
        for (int i = 0; i < count; ++i) {
            std::string url = UrlOf(i);
            if (Handle<UIObject> old = ChildAt(i)) {
                auto known = _urls.find(old.Life());
                if (known == _urls.end() || known->second == url) continue;
                ReturnItem(*old);
            }
            if (!InsertItem(i, url)) break;
        }
        return Refresh();
    }
    // A pending layout is carried out while rows and objects still match.
    SettleLayout();
    std::erase_if(_selected, [count](int index) { return index >= count; });
    // Objects beyond the new end go back before the rows shrink; otherwise they would remain
    // children that no row knows.
    for (int i = std::max(count, _shownFrom); i < _shownTo; ++i)
        if (Row& row = _rows[static_cast<size_t>(i)]; row.Item) ReturnItem(*row.Item);
    size_t before = _rows.size();
    _rows.resize(static_cast<size_t>(count));
    _shownFrom = std::min(_shownFrom, count);
    _shownTo = std::min(_shownTo, count);
    if (count > 0) {
        Vec2 size = ItemSize();
        // An estimate for rows not yet seen; ShowRow puts in the real size once the item is
        // rendered.
        for (size_t i = before; i < _rows.size(); ++i) _rows[i].Size = size;
    }
    if (_arranging) return LayoutIsOld();  // asked for by an item that is being rendered
    PlaceRowsOnly();
    ShowVisible(true);
}

void UIList::Refresh() {
    if (_isVirtual) return ShowVisible(true);
    for (int i = 0; i < ChildCount(); ++i) Render(i, ChildAt(i));
}

void UIList::Render(int index, const Handle<UIObject>& item) {
    if (_renderer) Guarded("filling a list item", [&] { _renderer(index, item); });
    if (item && std::ranges::find(_selected, index) != _selected.end()) ShowSelected(index, true);
}

// Whether the item turned out to be of another size than it was taken for.
bool UIList::ShowRow(int index, bool renderAll) {
    // The renderer may call SetCount and resize _rows, so the row is looked up anew each time
    // instead of holding a reference. The caller makes sure that the index is valid at the start.
    auto at = [this, index]() -> Row* {
        return index < static_cast<int>(_rows.size()) ? &_rows[static_cast<size_t>(index)] : nullptr;
    };
    Handle<UIObject> item = at()->Item;
    if (item && !renderAll) return false;
    std::string url = UrlOf(index);
    if (item && _urls[item.Life()] != url) {
        ReturnItem(*item);
        item = nullptr;
    }
    if (!item) {
        item = TakeFromPool(url);
        if (!item) return false;
        int place = 0;
        // Children stand in the order of their rows, so the place is the number of objects before
        // this one: with rows 10 and 11 present, row 12 goes to place 2.
        for (int i = _shownFrom; i < index; ++i) place += static_cast<bool>(_rows[static_cast<size_t>(i)].Item);
        at()->Item = item;
        Insert(item, place);
        Stretch(*item);
        if (_selection != UIListSelection::None) ShowSelected(index, IsSelected(index));
    }
    Render(index, item);
    Row* row = at();
    if (!row || !item) return false;
    Vec2 size = item->Size();
    bool isNew = std::abs(size.X - row->Size.X) > 0.01f || std::abs(size.Y - row->Size.Y) > 0.01f;
    row->Size = size;
    return isNew;
}

void UIList::ShowVisible(bool renderAll) {
    if (_arranging || !Scroll()) return;
    _arranging = true;
    bool upright = IsUpright();
    // Sizes that turn out differently change what is visible; each round knows more of them.
    for (int round = 0; round < 30; ++round) {
        Vec2 position = Scroll()->Position(), view = View().Size();
        float start = upright ? position.Y : position.X, end = start + (upright ? view.Y : view.X);
        // Finds the first line that ends after the view's start, then the first that begins at or
        // after its end. With lines at 0-50, 60-110, 120-170 and 180-230 and a view of 55 to 155,
        // the second and third are shown. This relies on _lines being in ascending order.
        auto first = std::ranges::partition_point(_lines, [start](const Line& line) { return line.End <= start; });
        auto last = std::partition_point(first, _lines.end(), [end](const Line& line) { return line.Start < end; });
        int from = first == _lines.end() ? static_cast<int>(_rows.size()) : first->First;
        int to = last == _lines.end() ? static_cast<int>(_rows.size()) : last->First;
        // Something that was in view before stays where it is on the screen.
        int still = std::max(from, _shownFrom);
        Vec2 stillPlace = still < to && still < _shownTo ? _rows[static_cast<size_t>(still)].Place : Vec2{};
        bool hasStill = still < to && still < _shownTo && !renderAll;
        for (int i = _shownFrom; i < _shownTo; ++i) {
            Row& row = _rows[static_cast<size_t>(i)];
            // The row lets go of its handle first, so it never points to an object that waits in
            // the pool.
            if ((i < from || i >= to) && row.Item) ReturnItem(*std::exchange(row.Item, nullptr));
        }
        _shownFrom = from;
        _shownTo = to;
        bool changed = false;
        for (int i = from; i < to && i < static_cast<int>(_rows.size()); ++i) changed |= ShowRow(i, renderAll);
        renderAll = false;
        if (_shownTo > static_cast<int>(_rows.size())) break;  // an item changed the count; laid out anew soon
        if (!changed) break;
        PlaceRows();
        // If that row went from 500 to 540 because rows before it grew, the content is shifted by
        // the same 40.
        if (hasStill) Scroll()->ShiftContent(_rows[static_cast<size_t>(still)].Place - stillPlace);
    }
    _shownTo = std::min(_shownTo, static_cast<int>(_rows.size()));
    for (int i = _shownFrom; i < _shownTo; ++i)
        if (const Row& row = _rows[static_cast<size_t>(i)]; row.Item) row.Item->SetCorner(row.Place);
    _arranging = false;
    // A layout requested during the rounds was turned away by LayOut, so it is asked for again
    // now.
    if (std::exchange(_isAskedAgain, false)) LayoutIsOld();
}

void UIList::Scrolled() {
    if (_isVirtual) ShowVisible(false);
}

// Picks the nearer line start: with lines at 0 and 110, position 40 gives 0 and 60 gives 110. A
// tie goes to the earlier line, and past the last start the last one holds.
float UIList::SnapPlace(float position, bool vertical) const {
    if (vertical != IsUpright() || _lines.empty()) return UIComponent::SnapPlace(position, vertical);
    auto next = std::ranges::partition_point(_lines, [position](const Line& line) { return line.Start < position; });
    if (next == _lines.end()) return _lines.back().Start;
    if (next == _lines.begin() || next->Start - position < position - std::prev(next)->Start) return next->Start;
    return std::prev(next)->Start;
}

// Indexes and selection

int UIList::ChildToItem(int child) const {
    // In a virtual list child numbers change as items come and go, so the object itself is sought
    // among the shown rows.
    if (!_isVirtual) return child >= 0 && child < ChildCount() ? child : -1;
    Handle<UIObject> item = ChildAt(child);
    for (int i = _shownFrom; item && i < _shownTo; ++i)
        if (_rows[static_cast<size_t>(i)].Item == item) return i;
    return -1;
}

Handle<UIObject> UIList::ItemAt(int index) const {
    if (!_isVirtual) return ChildAt(index);
    return index >= 0 && index < Count() ? _rows[static_cast<size_t>(index)].Item : nullptr;
}

int UIList::IndexOfItem(const UIObject& item) const {
    Handle<UIObject> direct = const_cast<UIObject*>(&item);
    while (direct && direct->Host() != this) direct = direct->Host();
    return direct ? ChildToItem(IndexOf(*direct)) : -1;
}

void UIList::ShiftSelected(int from, int by) {
    if (_isVirtual) return;
    // The removed item's index goes first, then the later ones close up: removing 2 from a
    // selection of 2 and 4 leaves 3.
    if (by < 0) std::erase(_selected, from);
    for (int& index : _selected)
        if (index >= from) index += by;
}

int UIList::SelectedIndex() const {
    // The lowest index, not the one selected earliest.
    return _selected.empty() ? -1 : *std::ranges::min_element(_selected);
}

bool UIList::IsSelected(int index) const {
    return std::ranges::find(_selected, index) != _selected.end();
}

void UIList::ShowSelected(int index, bool selected) {
    if (auto button = ItemAt(index).As<UIButton>()) button->SetSelected(selected);
}

void UIList::Select(int index, bool scrollToIt) {
    if (_selection == UIListSelection::None) return;
    if (index < 0 || index >= Count()) return ClearSelection();
    // Selecting the sole selected item again skips the clearing, so its button is not switched off
    // and on.
    if (_selection == UIListSelection::Single && !(_selected.size() == 1 && _selected[0] == index)) ClearSelection();
    // The index is kept even while a virtual item has no object; ShowRow marks the button when it
    // comes into view.
    if (!IsSelected(index)) _selected.push_back(index);
    ShowSelected(index, true);
    if (scrollToIt) ScrollToItem(index);
}

void UIList::Unselect(int index) {
    if (std::erase(_selected, index) > 0) ShowSelected(index, false);
}

void UIList::ClearSelection() {
    // The indexes are taken out first, so IsSelected already says no while the buttons change.
    for (int index : std::exchange(_selected, {})) ShowSelected(index, false);
}

void UIList::HandleClick(UIEvent& event) {
    Handle<UIObject> item = event.Initiator;
    while (item && item->Host() != this) item = item->Host();
    int index = item ? ChildToItem(IndexOf(*item)) : -1;
    // Listeners called by the base class may dispose of the list or the item, so both are checked
    // before OnClickItem.
    Handle<UIList> self = this;
    if (index >= 0) {
        if (_selection == UIListSelection::Multiple && IsSelected(index))
            Unselect(index);
        else
            Select(index);
        ScrollToItem(index, true);
    }
    UIComponent::HandleClick(event);
    if (self && item) OnClickItem(item);
}

void UIList::ScrollToItem(int index, bool animated, bool toStart) {
    if (!Scroll()) return;
    SettleLayout();
    if (index < 0 || index >= Count()) return;
    if (!_isVirtual) return Scroll()->ScrollToView(*ChildAt(index), animated, toStart);
    // Items that come into view may be larger than they were taken for and push it out again.
    for (int round = 0; round < 10 && index < Count(); ++round) {
        // A copy, because scrolling can show new items and place all rows anew; comparing with it
        // tells whether the target moved.
        Row row = _rows[static_cast<size_t>(index)];
        Scroll()->ScrollToView(Rect{row.Place.X, row.Place.Y, row.Size.X, row.Size.Y}, animated, toStart);
        if (animated || index >= Count()) return;
        const Row& now = _rows[static_cast<size_t>(index)];
        if (now.Place == row.Place && now.Size == row.Size) return;
    }
}

// Measures up to the end of the last line that begins before the count: in a grid of three per
// line, 4 items need two lines. The minimum applies to the whole list, margins included.
void UIList::ResizeToFit(int count, float minimum) {
    SettleLayout();
    if (count < 0) count = static_cast<int>(_rows.size());
    // The first line's start is subtracted, as alignment may have moved the content down.
    float length = 0, start = _lines.empty() ? 0 : _lines[0].Start;
    for (const Line& line : _lines)
        if (line.First < count) length = line.End - start;
    Vec2 size = Size(), margins = size - View().Size();
    if (IsUpright())
        size.Y = std::max(length + margins.Y, minimum);
    else
        size.X = std::max(length + margins.X, minimum);
    SetSize(size, true);
}

}  // namespace Engine

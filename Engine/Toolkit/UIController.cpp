/*
 * A controller holds the index of the page that shows, and UIPageLooks fits the properties of one
 * object to such pages. Select stores the index, and the parent component passes the change on to
 * children and deeper objects before OnChanged is called. UIPageLooks gathers its rules in one
 * Change for each property, finds the rule that holds and shows its value, at once or by a tween.
 * What code has set in the meantime is read back first and kept with the page that showed.
 */
#include "Engine/Toolkit/UIController.h"

#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

UIController::UIController(std::string name, std::vector<std::string> pages)
    : _name(std::move(name)), _pages(std::move(pages)) {
    if (!_pages.empty()) _index = 0;
}

Handle<UIComponent> UIController::Parent() const {
    return _parent;
}

const std::string& UIController::PageName(int index) const {
    static const std::string none;
    return index >= 0 && index < PageCount() ? _pages[static_cast<size_t>(index)] : none;
}

int UIController::PageIndex(std::string_view name) const {
    auto found = std::ranges::find(_pages, name);
    return found == _pages.end() ? -1 : static_cast<int>(found - _pages.begin());
}

void UIController::Select(int index, bool silently) {
    // -1 is allowed and means that no page shows; PageName then gives an empty text.
    if (index < -1 || index >= PageCount()) {
        Log::Warn("The controller \"" + _name + "\" has no page " + std::to_string(index), "UI");
        return;
    }
    if (index == _index) return;
    // Stored before anyone is told, because those who hear of the change read the page from the
    // controller.
    _index = index;
    // What runs during the change may dispose the component and this controller with it; the
    // handle shows that before OnChanged is touched.
    Handle<UIController> self = this;
    if (_parent && !_parent->IsDisposed()) _parent->ControllerSelected(*this);
    // Silent holds back only this event; the objects have followed the page already.
    if (!silently && self) OnChanged();
}

void UIController::Select(std::string_view page, bool silently) {
    int index = PageIndex(page);
    // An unknown name has to be caught here, as its index of -1 would pass in the other Select as
    // a wish for no page.
    if (index >= 0) return Select(index, silently);
    Log::Warn("The controller \"" + _name + "\" has no page \"" + std::string(page) + "\"", "UI");
}

namespace {

// Which alternative of the value a look takes.
size_t KindOf(UILook look) {
    // The numbers are positions in Value: 0 bool, 1 float, 2 Vec2, 3 Color, 4 string. They must
    // follow the order of its declaration, since Set compares them with index() and Show takes 1
    // to 3 as the kinds that can move.
    switch (look) {
        case UILook::Visible:
        case UILook::Greyed:
        case UILook::Touchable: return 0;
        case UILook::Rotation:
        case UILook::Alpha:
        case UILook::FontSize: return 1;
        case UILook::Position:
        case UILook::Size:
        case UILook::Scale: return 2;
        case UILook::Tint: return 3;
        case UILook::Text:
        case UILook::Icon:
        case UILook::Page: return 4;
    }
    return 0;
}

}  // namespace

// Finds the one Change for a property, or adds it. For UILook::Page the name in pagesOf is part of
// the key, so an object can steer several controllers of its own. The unique_ptr keeps references
// valid when the list grows.
UIPageLooks::Change& UIPageLooks::ChangeOf(UILook look, std::string_view pagesOf) {
    for (const auto& change : _changes)
        if (change->Look == look && change->PagesOf == pagesOf) return *change;
    _changes.push_back(std::make_unique<Change>());
    _changes.back()->Look = look;
    _changes.back()->PagesOf = pagesOf;
    return *_changes.back();
}

void UIPageLooks::Set(Handle<UIController> controller, std::string_view page, UILook look, Value value) {
    if (value.index() != KindOf(look))
        throw std::invalid_argument("The page \"" + std::string(page) + "\" gives \"" + _object.Name() +
                                    "\" a value of the wrong kind");
    std::string_view pagesOf;
    if (look == UILook::Page) pagesOf = std::get<std::string>(value);
    // The value "tab=2" gives the key "tab"; for other looks the key is empty.
    Change& change = ChangeOf(look, pagesOf.substr(0, pagesOf.find('=')));
    // A component tells only its direct children by itself, so an object elsewhere enters itself
    // in the controller's list, once.
    if (controller && controller->_parent != _object._parent && !std::ranges::count(controller->_deeper, &_object))
        controller->_deeper.push_back(&_object);
    bool wasThere = false;
    for (Rule& rule : change.Rules) {
        if (rule.Controller != controller || rule.Page != page) continue;
        rule.Shown = value;
        wasThere = true;
    }
    if (!wasThere) change.Rules.push_back({controller, std::string(page), std::move(value)});
    // The rule that holds may be the same as before while its value is new, so the update is
    // forced.
    Update(change, true);
}

void UIPageLooks::SetMotion(UILook look, float seconds, Ease ease, float delay) {
    Change& change = ChangeOf(look);
    change.Seconds = seconds;
    change.Way = ease;
    change.Delay = delay;
}

void UIPageLooks::ControllerChanged(const UIController& controller) {
    // Goes by index because Update can run code that adds a change and moves the list. One update
    // weighs all rules of the change, so the first match is enough.
    for (size_t i = 0; i < _changes.size(); ++i) {
        Change& change = *_changes[i];
        for (const Rule& rule : change.Rules) {
            if (rule.Controller != &controller) continue;
            Update(change);
            break;
        }
    }
}

// The last rule that holds wins, and Own applies when none does. Say an alpha of 1 has a rule of
// 0.5 for page 1: entering the page stores 1 in Own and shows 0.5. If code then sets 0.7, leaving
// stores 0.7 in the rule and shows 1, and the next visit shows 0.7.
void UIPageLooks::Update(Change& change, bool isNew) {
    if (change.Look == UILook::Visible) return UpdateVisible(change);
    int now = -1;
    for (size_t i = 0; i < change.Rules.size(); ++i)
        if (change.Rules[i].Holds()) now = static_cast<int>(i);
    if (now == change.Active && !isNew) return;
    // A running tween has reached only some value on the way, so its end is stored instead. Page
    // is left out because Read has no value for it.
    if (change.Look != UILook::Page) {
        // What code set meanwhile belongs to the page that showed.
        Value current = change.Motion.IsActive() ? change.MotionEnd : Read(change.Look);
        // When the active rule stays the same nothing is stored, or the old look would overwrite
        // the value that Set has just put in.
        if (change.Active < 0)
            change.Own = std::move(current);
        else if (change.Active != now)
            change.Rules[static_cast<size_t>(change.Active)].Shown = std::move(current);
    }
    change.Active = now;
    if (now >= 0)
        Show(change, change.Rules[static_cast<size_t>(now)].Shown);
    else if (change.Look != UILook::Page)
        Show(change, change.Own);
}

// A controller hides the object on the pages that say so, and on all others when some say that it shows there.
void UIPageLooks::UpdateVisible(const Change& change) {
    // One controller is enough to hide the object. With rules to show on pages a and b, page b
    // makes both rules find one that holds, and the object stays; on page c neither does, and it
    // is hidden.
    bool hidden = false;
    for (const Rule& rule : change.Rules) {
        if (!rule.Controller) continue;
        if (!std::get<bool>(rule.Shown)) {
            hidden |= rule.Holds();
            continue;
        }
        hidden |= std::ranges::none_of(change.Rules, [&](const Rule& other) {
            return other.Controller == rule.Controller && std::get<bool>(other.Shown) && other.Holds();
        });
    }
    if (_object._hiddenByPage == hidden) return;
    _object._hiddenByPage = hidden;
    _object.VisibilityChanged();
}

UIPageLooks::Value UIPageLooks::Read(UILook look) const {
    switch (look) {
        case UILook::Visible: return _object._visible;
        case UILook::Greyed: return _object._greyed;
        case UILook::Touchable: return _object._touchable;
        case UILook::Rotation: return _object._rotation;
        case UILook::Alpha: return _object._alpha;
        case UILook::FontSize: return _object.FontSize();
        case UILook::Position: return _object._position;
        case UILook::Size: return _object._size;
        case UILook::Scale: return _object._scale;
        case UILook::Tint: return _object.Tint();
        case UILook::Text: return _object.Text();
        case UILook::Icon: return _object.Icon();
        case UILook::Page: break;
    }
    return {};
}

void UIPageLooks::Write(UILook look, const Value& value) {
    switch (look) {
        // Visibility goes through _hiddenByPage in UpdateVisible, which leaves the _visible that
        // code sets alone.
        case UILook::Visible: return;
        case UILook::Greyed: return _object.SetGreyed(std::get<bool>(value));
        case UILook::Touchable: return _object.SetTouchable(std::get<bool>(value));
        case UILook::Rotation: return _object.SetRotation(std::get<float>(value));
        case UILook::Alpha: return _object.SetAlpha(std::get<float>(value));
        case UILook::FontSize: return _object.SetFontSize(std::get<float>(value));
        case UILook::Position: return _object.SetPosition(std::get<Vec2>(value));
        case UILook::Size: return _object.SetSize(std::get<Vec2>(value), true);
        case UILook::Scale: return _object.SetScale(std::get<Vec2>(value));
        case UILook::Tint: return _object.SetTint(std::get<Color>(value));
        case UILook::Text: return _object.SetText(std::get<std::string>(value));
        case UILook::Icon: return _object.SetIcon(std::get<std::string>(value));
        case UILook::Page: {
            const std::string& text = std::get<std::string>(value);
            // Only a component has controllers to switch, and a text without "=" does nothing.
            size_t equals = text.find('=');
            auto* component = dynamic_cast<UIComponent*>(&_object);
            if (component && equals != text.npos)
                component->SelectPage(std::string_view(text).substr(0, equals),
                                      std::string_view(text).substr(equals + 1));
        }
    }
}

void UIPageLooks::Show(Change& change, const Value& value) {
    // The old tween has to stop first, or it would go on writing over the new value.
    change.Motion.Kill();
    UILook look = change.Look;
    // Only numbers, pairs and colours can be blended. The font size is a number but jumps, and off
    // stage everything is set at once.
    bool moves =
        change.Seconds > 0 && _object._onStage && value.index() >= 1 && value.index() <= 3 && look != UILook::FontSize;
    if (!moves) return Write(look, value);
    change.MotionEnd = value;
    // Starts from where a stopped tween left the object, so turning back halfway makes no jump.
    Value from = Read(look);
    if (from == value) return;
    // The ratio runs from 0 to 1: an alpha going from 1 to 0.5 is 0.75 at a ratio of 0.5. Both
    // ends are of the same kind, so just one of the three branches writes.
    change.Motion = Tween::FromTo<float>(&_object, 0, 1, change.Seconds,
                                         [this, look, from, to = value](float ratio) {
                                             if (auto* number = std::get_if<float>(&from))
                                                 Write(look, Lerp(*number, std::get<float>(to), ratio));
                                             if (auto* pair = std::get_if<Vec2>(&from))
                                                 Write(look, Lerp(*pair, std::get<Vec2>(to), ratio));
                                             if (auto* tint = std::get_if<Color>(&from))
                                                 Write(look, Lerp(*tint, std::get<Color>(to), ratio));
                                         })
                        .SetEase(change.Way)
                        .SetDelay(change.Delay);
}

}  // namespace Engine

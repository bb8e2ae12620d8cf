// Chooses between the looks of a component, page by page: "empty" or "list", "off" or "on". Code only selects pages;
// what a page changes about the component's children is authored in their UIPageLooks.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Motion/Tween.h"

namespace Engine {

class UIComponent;
class UIObject;

class UIController final : public Object {
public:
    explicit UIController(std::string name = {}, std::vector<std::string> pages = {});

    const std::string& Name() const { return _name; }
    Handle<UIComponent> Parent() const;

    int PageCount() const { return static_cast<int>(_pages.size()); }
    const std::string& PageName(int index) const;  // empty when there is no such page
    int PageIndex(std::string_view name) const;    // -1 when there is none

    int Index() const { return _index; }  // -1: no page
    const std::string& Page() const { return PageName(_index); }

    // The looks change inside the call, then OnChanged runs; nothing happens when the page is selected already.
    // Silently leaves out OnChanged: silently to -1 and then to a page reports even the page that was there before. A
    // text is always a name, "1" too; a name that no page has is logged and changes nothing.
    void Select(int index, bool silently = false);
    void Select(std::string_view page, bool silently = false);

    Event<> OnChanged;

private:
    friend class UIComponent;
    friend class UIPageLooks;
    std::string _name;
    std::vector<std::string> _pages;
    int _index = -1;
    UIComponent* _parent = nullptr;
    std::vector<Handle<UIObject>> _deeper;  // whose looks follow it without being its component's own children
};

// What a page can change about a child.
ENUM(UILook, Visible, Position, Size, Scale, Rotation, Alpha, Greyed, Touchable, Tint, Text, Icon, FontSize, Page)

// The looks of one object under the controllers of its parent, or of whoever stands above that. A page without a value leaves the object as its own
// setters left it. With several controllers the one named last wins, except for visibility, where all must agree.
//
//     item->PageLooks().Set(status, "sold", UILook::Text, "Sold out");
//     item->PageLooks().Set(status, "free", UILook::Visible, true);  // and hidden on the other pages of `status`
class UIPageLooks {
public:
    // bool for Visible, Greyed, Touchable; float for Rotation, Alpha, FontSize; Vec2 for Position, Size, Scale; Color
    // for Tint; text for Text, Icon and Page ("controller=page", selected in the object's own controller).
    using Value = std::variant<bool, float, Vec2, Color, std::string>;

    explicit UIPageLooks(UIObject& object) : _object(object) {}
    // Takes effect at once when the page shows. Throws std::invalid_argument when the value is of the wrong kind.
    void Set(Handle<UIController> controller, std::string_view page, UILook look, Value value);
    // Changes of this look (place, size, scale, rotation, alpha, tint) take time instead of jumping.
    void SetMotion(UILook look, float seconds, Ease ease = DefaultEase, float delay = 0);

    void ControllerChanged(const UIController& controller);

private:
    struct Rule {
        Handle<UIController> Controller;
        std::string Page;
        Value Shown;
        bool Holds() const { return Controller && Controller->Index() >= 0 && Controller->Page() == Page; }
    };
    struct Change {
        UILook Look;
        std::string PagesOf;  // each of the object's own controllers has its page
        std::vector<Rule> Rules;
        int Active = -1;  // the rule whose value shows
        Value Own;        // as it was without any
        float Seconds = 0, Delay = 0;
        Ease Way = DefaultEase;
        Tween Motion;
        Value MotionEnd;
    };
    Change& ChangeOf(UILook look, std::string_view pagesOf = {});
    void Update(Change& change, bool isNew = false);
    void UpdateVisible(const Change& change);
    Value Read(UILook look) const;
    void Write(UILook look, const Value& value);
    void Show(Change& change, const Value& value);
    UIObject& _object;
    std::vector<std::unique_ptr<Change>> _changes;
};

}  // namespace Engine

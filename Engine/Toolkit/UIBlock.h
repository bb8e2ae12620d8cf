// The compiled form of layouts: named blocks with attributes and blocks inside. The layout compiler writes them,
// packages read them; between the two there is only this small format.
#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Math.h"

namespace Engine {

// Files hold the numbers: append only.
enum class UITag : uint8_t {
    Package,
    Atlas,
    Picture,
    Component,  // a package and what stands directly in it
    Instance,   // a component by URL
    Inline,     // a component written where it stands
    Image,
    Loader,
    Text,
    RichText,
    Input,
    Graph,
    List,
    Group,
    Override,  // changes to a child, by path, inside an instance
    Controller,
    Page,
    Effect,
    Relation,
    Transition,
    Line,
    Item,
    Needed,
    Count
};
enum class UIKey : uint8_t {
    Id,
    Address,
    Region,
    Slice,
    Offset,  // of pictures: atlas and place in it, fixed edges, cut off transparent edges
    Class,
    Extends,
    Size,
    Place,
    Pivot,
    PivotIsAnchor,
    Scale,
    Rotation,
    Alpha,
    Visible,
    Touchable,
    Greyed,
    Order,
    Data,
    Url,
    Tint,
    Text,
    TextKey,
    Icon,
    Selected,
    Opaque,
    Clips,
    Mask,
    MaskReversed,
    Scroll,
    GroupName,
    Flip,
    FillWay,
    FillFromEnd,
    FillAmount,
    Tiled,
    Fit,
    Align,
    ShrinkOnly,
    AutoSize,
    Material,
    Font,
    FontSize,
    BottomTint,
    TextAlign,
    TextVerticalAlign,
    Sizing,
    SingleLine,
    Bold,
    Italic,
    Underline,
    LineSpacing,
    LetterSpacing,
    OutlineWidth,
    OutlineTint,
    ShadowOffset,
    ShadowTint,
    Markup,
    Prompt,
    MaxLength,
    Password,
    Shape,
    Radii,
    LineWidth,
    LineTint,
    FillTint,
    Mode,
    Minimum,
    Maximum,
    Value,
    TitleKind,
    Reversed,
    Sound,
    ClickTransition,
    PressScale,
    Page,
    Child,
    FollowsParent,
    PageOf,
    Ease,
    Duration,
    Layout,
    Gap,
    Cell,
    Columns,
    ItemAlign,
    Selection,
    Target,
    Kind,
    Start,
    From,
    To,
    FromCurrent,
    Rounds,
    Yoyo,
    Label,
    AutoPlay,
    Delay,
    Stretches,
    Draggable,
    ScrollMargins,
    Snaps,
    Paged,
    AsShare,
    Unscaled,
    FillsChildren,
    SelectedText,
    SelectedIcon,
    Count
};

class UIBlockError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct UIAttribute {
    UIKey Key = UIKey::Id;
    Vec4 Numbers;
    std::string Text;
    bool operator==(const UIAttribute&) const = default;
};

struct UIBlock {
    UITag Tag = UITag::Package;
    std::string Name;
    std::vector<UIAttribute> Attributes;
    std::vector<UIBlock> Children;

    const UIAttribute* Find(UIKey key) const;
    bool Has(UIKey key) const { return Find(key) != nullptr; }
    float Number(UIKey key, float other = 0) const;
    int Whole(UIKey key, int other = 0) const;  // any number a file may hold becomes a sound int
    bool Flag(UIKey key, bool other = false) const { return Number(key, other ? 1 : 0) != 0; }
    Vec2 Pair(UIKey key, Vec2 other = {}) const;
    Vec4 Four(UIKey key, Vec4 other = {}) const;
    Color Tint(UIKey key, Color other = White) const;
    const std::string& Text(UIKey key) const;  // empty when absent

    void Set(UIKey key, Vec4 numbers);
    void Set(UIKey key, float number) { Set(key, Vec4{number, 0, 0, 0}); }
    void Set(UIKey key, Vec2 pair) { Set(key, Vec4{pair.X, pair.Y, 0, 0}); }
    void Set(UIKey key, Color tint) { Set(key, Vec4{tint.R, tint.G, tint.B, tint.A}); }
    void Set(UIKey key, std::string text);
    UIBlock& Add(UITag tag, std::string name = {});
    bool operator==(const UIBlock&) const = default;
};

std::string WriteBlock(const UIBlock& root);
// Throws UIBlockError, which names the place, whatever the bytes are.
UIBlock ReadBlock(std::string_view bytes);

}  // namespace Engine

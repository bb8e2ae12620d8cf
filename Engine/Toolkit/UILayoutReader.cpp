/*
 * Builds live objects from a tree of UIBlocks. Fill is the centre: it has Make create an object
 * for each child, applies the attributes, and then ties the finished children together with
 * controllers, relations, groups, effects and transitions. Make calls Fill again for lists and
 * inline components, so nested ones are complete before their parent receives them. The Set
 * functions mostly act only on keys that the block has, which lets the same code serve whole
 * objects and overrides that change a single thing.
 */
#include "Engine/Toolkit/UILayoutReader.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIGroup.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UILabel.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRichText.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UISlider.h"
#include "Engine/Toolkit/UITransition.h"

namespace Engine {

namespace {

// Enums of a file are only as trustworthy as the file.
template <class E>
E EnumOf(const UIBlock& block, UIKey key, E other) {
    // The number is compared with the declared values instead of being cast, so an enum never
    // holds a value that a switch doesn't know. Both an absent key and an unknown number give the
    // other value.
    const UIAttribute* found = block.Find(key);
    if (!found) return other;
    int number = block.Whole(key);
    for (E value : EnumValues<E>())
        if (static_cast<int>(value) == number) return value;
    return other;
}

// One Material per shader name, shared by the pictures that name it, so a change to it shows in
// all of them. The map keeps its entries until the program ends and has no lock: calls must not
// overlap.
std::shared_ptr<Material> MaterialOf(const std::string& shader) {
    static std::map<std::string, std::shared_ptr<Material>, std::less<>> materials;
    auto& material = materials[shader];
    if (!material) material = std::make_shared<Material>(shader);
    return material;
}

// Begins with the style handed in and replaces only what the block mentions. An override with
// nothing but a tint therefore keeps font and size.
TextStyle StyleOf(const UIBlock& block, TextStyle style) {
    for (const UIAttribute& attribute : block.Attributes) {
        const Vec4& n = attribute.Numbers;
        bool flag = n.X != 0;
        switch (attribute.Key) {
            case UIKey::Font: style.Font = attribute.Text; break;
            case UIKey::FontSize: style.Size = std::clamp(n.X, 1.0f, 1000.0f); break;
            case UIKey::Tint: style.Tint = {n.X, n.Y, n.Z, n.W}; break;
            case UIKey::BottomTint: style.BottomTint = Color{n.X, n.Y, n.Z, n.W}; break;
            case UIKey::TextAlign: style.Align = EnumOf(block, attribute.Key, style.Align); break;
            case UIKey::TextVerticalAlign:
                style.VerticalAlign = EnumOf(block, attribute.Key, style.VerticalAlign);
                break;
            case UIKey::Sizing: style.Sizing = EnumOf(block, attribute.Key, style.Sizing); break;
            case UIKey::SingleLine: style.SingleLine = flag; break;
            case UIKey::Bold: style.Bold = flag; break;
            case UIKey::Italic: style.Italic = flag; break;
            case UIKey::Underline: style.Underline = flag; break;
            case UIKey::LineSpacing: style.LineSpacing = n.X; break;
            case UIKey::LetterSpacing: style.LetterSpacing = n.X; break;
            case UIKey::OutlineWidth: style.OutlineWidth = std::clamp(n.X, 0.0f, 100.0f); break;
            case UIKey::OutlineTint: style.OutlineTint = {n.X, n.Y, n.Z, n.W}; break;
            case UIKey::ShadowOffset: style.ShadowOffset = {n.X, n.Y}; break;
            case UIKey::ShadowTint: style.ShadowTint = {n.X, n.Y, n.Z, n.W}; break;
            default: break;
        }
    }
    return style;
}

// The text itself is set later, near the end of SetKind, when style and markup are in place.
void SetText(UIText& text, const UIBlock& block) {
    text.SetStyle(StyleOf(block, text.Style()));
    if (block.Has(UIKey::Markup)) text.SetMarkup(block.Flag(UIKey::Markup));
    if (auto* input = dynamic_cast<UIInput*>(&text)) {
        if (block.Has(UIKey::Prompt)) input->SetPrompt(block.Text(UIKey::Prompt));
        if (block.Has(UIKey::MaxLength)) input->SetMaxLength(block.Whole(UIKey::MaxLength));
        if (block.Has(UIKey::Password)) input->SetPassword(block.Flag(UIKey::Password));
    }
}

void SetGraph(UIGraph& graph, const UIBlock& block) {
    // Line and fill are read only together with a shape; a block that has just a FillTint draws
    // nothing new. Shapes other than "ellipse" become a round rectangle.
    if (!block.Has(UIKey::Shape)) return;
    const std::string& shape = block.Text(UIKey::Shape);
    float width = block.Number(UIKey::LineWidth);
    Color line = block.Tint(UIKey::LineTint, Black), fill = block.Tint(UIKey::FillTint, White);
    Vec4 radii = block.Four(UIKey::Radii);
    if (shape == "ellipse")
        graph.DrawEllipse(width, line, fill);
    else
        graph.DrawRoundRect(width, line, fill, {radii.X, radii.Y, radii.Z, radii.W});
}

void SetLoader(UILoader& loader, const UIBlock& block) {
    if (block.Has(UIKey::Fit)) loader.SetFit(EnumOf(block, UIKey::Fit, UIFit::Inside));
    if (block.Has(UIKey::Align)) loader.SetAlign(block.Pair(UIKey::Align));
    if (block.Has(UIKey::ShrinkOnly)) loader.SetShrinkOnly(block.Flag(UIKey::ShrinkOnly));
    if (block.Has(UIKey::AutoSize)) loader.SetAutoSize(block.Flag(UIKey::AutoSize));
}

// Serves UILoader and UIImage, which offer the same setters.
template <class Picture>
void SetPicture(Picture& picture, const UIBlock& block) {
    if (block.Has(UIKey::Flip)) picture.SetFlip(EnumOf(block, UIKey::Flip, UIFlip::None));
    // FillFromEnd counts only beside a FillWay; alone it is ignored.
    if (block.Has(UIKey::FillWay))
        picture.SetFill(EnumOf(block, UIKey::FillWay, UIFillWay::None), block.Flag(UIKey::FillFromEnd));
    if (block.Has(UIKey::FillAmount)) picture.SetFillAmount(block.Number(UIKey::FillAmount));
    if (block.Has(UIKey::Material)) picture.SetMaterial(MaterialOf(block.Text(UIKey::Material)));
}

// Runs several times for the same list: in Fill before the items are added, again through SetKind
// at its end, and once more from the parent's Fill. Each setter must therefore bear being
// repeated.
void SetList(UIList& list, const UIBlock& block) {
    if (block.Has(UIKey::Layout)) list.SetLayout(EnumOf(block, UIKey::Layout, UIListLayout::Column));
    if (block.Has(UIKey::Gap)) list.SetGaps(block.Pair(UIKey::Gap));
    if (block.Has(UIKey::ItemAlign)) list.SetAlign(block.Pair(UIKey::ItemAlign));
    if (block.Has(UIKey::Columns)) list.SetItemsPerLine(block.Whole(UIKey::Columns));
    if (block.Has(UIKey::Stretches)) list.SetStretchesItems(block.Flag(UIKey::Stretches));
    if (block.Has(UIKey::Cell)) list.SetDefaultItem(block.Text(UIKey::Cell));
    if (block.Has(UIKey::Selection)) list.SetSelection(EnumOf(block, UIKey::Selection, UIListSelection::Single));
}

void SetBar(UIProgressBar& bar, const UIBlock& block) {
    // The range goes first, so that SetValue already meets the new minimum and maximum.
    if (block.Has(UIKey::Minimum)) bar.SetMin(block.Number(UIKey::Minimum));
    if (block.Has(UIKey::Maximum)) bar.SetMax(block.Number(UIKey::Maximum));
    if (block.Has(UIKey::TitleKind)) bar.SetTitleKind(EnumOf(block, UIKey::TitleKind, UIProgressTitle::Percent));
    if (block.Has(UIKey::Reversed)) bar.SetReversed(block.Flag(UIKey::Reversed));
    if (block.Has(UIKey::Value)) bar.SetValue(block.Number(UIKey::Value));
}

void SetButton(UIButton& button, const UIBlock& block) {
    if (block.Has(UIKey::Mode)) button.SetMode(EnumOf(block, UIKey::Mode, UIButtonMode::Push));
    if (block.Has(UIKey::PressScale)) button.SetPressScale(block.Number(UIKey::PressScale));
    if (block.Has(UIKey::ClickTransition)) button.SetClickTransition(block.Text(UIKey::ClickTransition));
    if (block.Has(UIKey::SelectedText)) button.SetSelectedText(block.Text(UIKey::SelectedText));
    if (block.Has(UIKey::SelectedIcon)) button.SetSelectedIcon(block.Text(UIKey::SelectedIcon));
    // Comes last, when mode, selected text and selected icon are known.
    if (block.Has(UIKey::Selected)) button.SetSelected(block.Flag(UIKey::Selected));
}

void SetScroll(UIComponent& component, const UIBlock& block) {
    // The pair says which ways scroll, first sideways, then up and down: {0, 1} scrolls only up
    // and down. Without the key, a pane that the component already has can still be changed below.
    if (block.Has(UIKey::Scroll)) {
        Vec2 ways = block.Pair(UIKey::Scroll);
        component.MakeScroll(ways.X != 0, ways.Y != 0);
    }
    UIScrollPane* pane = component.Scroll();
    if (!pane) return;
    if (block.Has(UIKey::Draggable)) pane->SetDraggable(block.Flag(UIKey::Draggable));
    if (block.Has(UIKey::Snaps)) pane->SetSnapsToItems(block.Flag(UIKey::Snaps));
    if (block.Has(UIKey::Paged)) pane->SetPaged(block.Flag(UIKey::Paged));
    if (block.Has(UIKey::ScrollMargins)) {
        Vec4 margins = block.Four(UIKey::ScrollMargins);
        pane->SetMargins(margins.X, margins.Y, margins.Z, margins.W);
    }
}

// A list of tabs: the chosen item and the page go together.
void TieTabs(UIList& list, Handle<UIController> controller) {
    if (!controller) return;
    Handle<UIList> tabs = &list;
    auto choose = [tabs, controller] { tabs->Select(controller->Index()); };
    controller->OnChanged.Add(list, choose);
    // A click only moves the controller; the list's own choice follows through OnChanged. Both go
    // by index, so the third item belongs to the third page.
    list.OnClickItem.Add(*controller, [tabs, controller](Handle<UIObject> item) {
        if (tabs && item) controller->Select(tabs->IndexOfItem(*item));
    });
    // Brings the list into line with the page that is already selected, before anything changes.
    choose();
}

// Walks the blocks and counts those that became objects, to find the matching entry in made. With
// a controller, an image a and a text b, made is {a, b}, and b is found at index 1. This holds
// only while the tags from Instance to Group are exactly those for which Make returns an object; a
// new tag must keep both in step. The first of two equal names wins.
UIObject* FindMade(const UIBlock& component, const std::vector<UIObject*>& made, std::string_view name) {
    size_t index = 0;
    for (const UIBlock& block : component.Children) {
        if (index >= made.size()) break;
        if (block.Tag < UITag::Instance || block.Tag > UITag::Group) continue;
        if (block.Name == name) return made[index];
        ++index;
    }
    return nullptr;
}

}  // namespace

UIComponent* UILayoutReader::MakeKind(const UIBlock& block) {
    const std::string& kind = block.Text(UIKey::Extends);
    if (kind == "button") return new UIButton;
    if (kind == "label") return new UILabel;
    if (kind == "progress") return new UIProgressBar;
    if (kind == "slider") return new UISlider;
    if (kind == "list") return new UIList;
    // An empty or unknown kind becomes a plain component.
    return new UIComponent;
}

// Returns null for blocks that are no objects, such as controllers or relations; Fill skips those
// here and handles them in later passes.
UIObject* UILayoutReader::Make(const UIBlock& block) {
    switch (block.Tag) {
        case UITag::Image: return new UIImage;
        case UITag::Loader: return new UILoader;
        case UITag::Text: return new UIText;
        case UITag::RichText: return new UIRichText;
        case UITag::Input: return new UIInput;
        case UITag::Graph: return new UIGraph;
        case UITag::Group: return new UIGroup;
        case UITag::List: {
            auto* list = new UIList;
            // The url stays empty, as a list or inline component written in place has none of its
            // own.
            Fill(*list, block, {});
            return list;
        }
        case UITag::Inline: {
            UIComponent* component = MakeKind(block);
            Fill(*component, block, {});
            return component;
        }
        case UITag::Instance:
            if (Handle<UIObject> made = UIPackage::Create(block.Text(UIKey::Url))) return made.Get();
            Log::Error("Nothing to show at \"" + block.Name + "\": " + block.Text(UIKey::Url) + " is not loaded", "UI");
            // An empty component takes the place of what couldn't be created, so that relations to
            // its name still find something and the count in FindMade stays right.
            return new UIComponent;
        default: return nullptr;
    }
}

// Only what the block says: overrides change single things about an object.
void UILayoutReader::SetCommon(UIObject& object, const UIBlock& block) {
    // Pivot and scale are set before size and position.
    SetGeneral(object, block);
    if (block.Has(UIKey::Size)) object.SetSize(block.Pair(UIKey::Size));
    if (block.Has(UIKey::Place)) object.SetPosition(block.Pair(UIKey::Place));
}

// What a component's own line may say, too: whoever uses it begins with that.
void UILayoutReader::SetGeneral(UIObject& object, const UIBlock& block) {
    // Size and place are absent here because Fill sets the component's size itself, and its place
    // is up to whoever uses it.
    if (block.Has(UIKey::Pivot)) object.SetPivot(block.Pair(UIKey::Pivot), block.Flag(UIKey::PivotIsAnchor));
    if (block.Has(UIKey::Scale)) object.SetScale(block.Pair(UIKey::Scale));
    if (block.Has(UIKey::Rotation)) object.SetRotation(block.Number(UIKey::Rotation));
    if (block.Has(UIKey::Alpha)) object.SetAlpha(block.Number(UIKey::Alpha));
    if (block.Has(UIKey::Visible)) object.SetVisible(block.Flag(UIKey::Visible));
    if (block.Has(UIKey::Touchable)) object.SetTouchable(block.Flag(UIKey::Touchable));
    if (block.Has(UIKey::Greyed)) object.SetGreyed(block.Flag(UIKey::Greyed));
    if (block.Has(UIKey::Order)) object.SetSortingOrder(block.Whole(UIKey::Order));
    if (block.Has(UIKey::Data)) object.DataText = block.Text(UIKey::Data);
}

// The branches for text, component, graph, loader and image exclude each other, but within a
// component the checks for list, bar and button stand side by side. What follows them applies to
// more than one kind.
void UILayoutReader::SetKind(UIObject& object, const UIBlock& block) {
    auto* text = dynamic_cast<UIText*>(&object);
    if (text) {
        SetText(*text, block);
    } else if (auto* component = dynamic_cast<UIComponent*>(&object)) {
        if (block.Has(UIKey::Opaque)) component->SetOpaque(block.Flag(UIKey::Opaque));
        if (block.Has(UIKey::Clips)) component->SetClips(block.Flag(UIKey::Clips));
        SetScroll(*component, block);
        if (auto* list = dynamic_cast<UIList*>(component)) SetList(*list, block);
        if (auto* bar = dynamic_cast<UIProgressBar*>(component)) SetBar(*bar, block);
        if (auto* button = dynamic_cast<UIButton*>(component)) SetButton(*button, block);
    } else if (auto* graph = dynamic_cast<UIGraph*>(&object)) {
        SetGraph(*graph, block);
    } else if (auto* loader = dynamic_cast<UILoader*>(&object)) {
        SetLoader(*loader, block);
        SetPicture(*loader, block);
    } else if (auto* image = dynamic_cast<UIImage*>(&object)) {
        SetPicture(*image, block);
        if (block.Has(UIKey::Tiled)) image->SetTiled(block.Flag(UIKey::Tiled));
    }
    // A text has already taken tint and font size into its style through SetText.
    if (!text && block.Has(UIKey::Tint)) object.SetTint(block.Tint(UIKey::Tint));
    if (!text && block.Has(UIKey::FontSize)) object.SetFontSize(block.Number(UIKey::FontSize));
    if (block.Has(UIKey::Icon)) object.SetIcon(block.Text(UIKey::Icon));
    if (block.Has(UIKey::Text)) object.SetText(block.Text(UIKey::Text));
    if (!block.Has(UIKey::TextKey)) return;
    // A component's text is that of its title, which then follows the language by itself.
    if (!text)
        if (auto* component = dynamic_cast<UIComponent*>(&object)) text = component->Find<UIText>("title").Get();
    // A component without a "title" leaves text null, and the key has no effect.
    if (text) text->SetKey(block.Text(UIKey::TextKey));
}

// Works in passes, because later steps look up what earlier ones made: children with their
// overrides, controllers, ties between children, the mask, then effects, transitions and items,
// and last the component's own attributes.
void UILayoutReader::Fill(UIComponent& component, const UIBlock& block, std::string url) {
    if (!url.empty()) component._itemUrl = std::move(url);
    component.SetName(block.Name);
    Vec2 size = block.Pair(UIKey::Size);
    component.SetSize(size);
    component.SetAuthoredSize(size);
    // Opaque unless the block says otherwise, whereas SetKind leaves the flag alone when the key
    // is absent.
    component.SetOpaque(block.Flag(UIKey::Opaque, true));
    SetScroll(component, block);
    if (auto* list = dynamic_cast<UIList*>(&component)) SetList(*list, block);

    // The two lists run in parallel: sources[i] is the block from which made[i] came.
    std::vector<UIObject*> made;
    std::vector<const UIBlock*> sources;
    for (const UIBlock& child : block.Children) {
        UIObject* object = Make(child);
        if (!object) continue;
        made.push_back(object);
        sources.push_back(&child);
        object->SetName(child.Name);
        component.Add(object);
        SetCommon(*object, child);
        // Without a size in the block, the object keeps the authored size that it brought along.
        object->SetAuthoredSize(child.Pair(UIKey::Size, object->AuthoredSize()));
        SetKind(*object, child);
        auto* inner = dynamic_cast<UIComponent*>(object);
        // Overrides reach into the finished child and come after its own attributes, so they win.
        // A name that isn't found inside is passed over.
        for (const UIBlock& change : child.Children) {
            if (change.Tag != UITag::Override || !inner) continue;
            if (Handle<UIObject> target = inner->Find(change.Name)) {
                SetCommon(*target, change);
                SetKind(*target, change);
            }
        }
    }
    // Needed before the next loop, in which tabs and buttons ask the component for their
    // controller by name.
    for (const UIBlock& child : block.Children)
        if (child.Tag == UITag::Controller) AddController(component, child);
    // A second loop, since a child may relate to a sibling written after it. A relation without a
    // name goes to the component itself; one with an unknown name is left out.
    for (size_t i = 0; i < made.size(); ++i) {
        for (const UIBlock& relation : sources[i]->Children) {
            if (relation.Tag != UITag::Relation) continue;
            UIObject* other = relation.Name.empty() ? &component : FindMade(block, made, relation.Name);
            if (other)
                made[i]->Relations().Add(other, EnumOf(relation, UIKey::Kind, UIRelation::LeftLeft),
                                         relation.Flag(UIKey::AsShare));
        }
        if (sources[i]->Has(UIKey::GroupName))
            made[i]->SetGroup(
                Handle<UIObject>(FindMade(block, made, sources[i]->Text(UIKey::GroupName))).As<UIGroup>());
        if (auto* list = dynamic_cast<UIList*>(made[i]); list && sources[i]->Has(UIKey::PageOf))
            TieTabs(*list, component.Controller(sources[i]->Text(UIKey::PageOf)));
        if (auto* button = dynamic_cast<UIButton*>(made[i]); button && sources[i]->Has(UIKey::PageOf))
            button->SetPage(component.Controller(sources[i]->Text(UIKey::PageOf)), sources[i]->Text(UIKey::Page));
    }
    if (block.Has(UIKey::Mask))
        component.SetMask(FindMade(block, made, block.Text(UIKey::Mask)), block.Flag(UIKey::MaskReversed));
    for (const UIBlock& child : block.Children) {
        if (child.Tag == UITag::Effect) AddEffect(component, child);
        if (child.Tag == UITag::Transition) AddTransition(component, child);
        // Items count only when the component is a list. They are added here, after SetList has
        // set layout and default item.
        if (child.Tag != UITag::Item) continue;
        if (auto* list = dynamic_cast<UIList*>(&component)) {
            Handle<UIObject> item = list->AddItem(child.Text(UIKey::Url));
            if (!item) continue;
            if (!child.Name.empty()) item->SetName(child.Name);
            SetCommon(*item, child);
            SetKind(*item, child);
        }
    }
    // The component's own icon, text and text key wait until now because the key needs the "title"
    // among the children. SetGeneral is used instead of SetCommon, so that a place in the block is
    // not applied.
    SetKind(component, block);
    SetGeneral(component, block);
    // Last of all, when children, controllers and transitions exist. For a nested component this
    // runs before the parent sets its place and overrides.
    component.Constructed();
}

void UILayoutReader::AddController(UIComponent& component, const UIBlock& block) {
    // A button brings its own controller; authored pages then have no second one beside it.
    std::vector<std::string> pages;
    // Pages keep their written order, and the number given to Select counts in that order.
    for (const UIBlock& page : block.Children)
        if (page.Tag == UITag::Page) pages.push_back(page.Name);
    auto* controller = new UIController(block.Name, std::move(pages));
    component.AddController(controller);
    controller->Select(block.Whole(UIKey::Page), true);
}

void UILayoutReader::AddEffect(UIComponent& component, const UIBlock& block) {
    Handle<UIObject> target = component.Find(block.Name);
    Handle<UIController> controller = component.Controller(block.Text(UIKey::PageOf));
    // An effect needs both its target and its controller; if either name leads nowhere, it is
    // dropped without a report.
    if (!target || !controller) return;
    UILook look = EnumOf(block, UIKey::Kind, UILook::Visible);
    Vec4 to = block.Four(UIKey::To);
    UIPageLooks::Value value;
    // The type stored depends on the look: a To of {1, 0, 0, 0} is true for Visible, the number 1
    // for Alpha and the pair {1, 0} for Scale. Text, Icon and Page take their value from the Text
    // key instead.
    switch (look) {
        case UILook::Visible:
        case UILook::Greyed:
        case UILook::Touchable: value = to.X != 0; break;
        case UILook::Rotation:
        case UILook::Alpha:
        case UILook::FontSize: value = to.X; break;
        case UILook::Position:
        case UILook::Size:
        case UILook::Scale: value = Vec2{to.X, to.Y}; break;
        case UILook::Tint: value = Color{to.X, to.Y, to.Z, to.W}; break;
        case UILook::Text:
        case UILook::Icon:
        case UILook::Page: value = block.Text(UIKey::Text); break;
    }
    target->PageLooks().Set(controller, block.Text(UIKey::Page), look, std::move(value));
    // The motion is set for the look, with no page named.
    if (block.Has(UIKey::Duration))
        target->PageLooks().SetMotion(look, block.Number(UIKey::Duration), EnumOf(block, UIKey::Ease, DefaultEase));
}

void UILayoutReader::AddTransition(UIComponent& component, const UIBlock& block) {
    std::vector<UITransition::Line> lines;
    for (const UIBlock& child : block.Children) {
        if (child.Tag != UITag::Line) continue;
        UITransition::Line line;
        // Relies on the kinds being numbered from 0 up to Label without holes. Unlike EnumOf this
        // takes the nearest end: -1 becomes 0, and a number beyond Label becomes Label.
        line.What = static_cast<UITransition::Kind>(
            std::clamp(child.Whole(UIKey::Kind), 0, static_cast<int>(UITransition::Kind::Label)));
        line.Target = child.Name;
        line.Start = std::clamp(child.Number(UIKey::Start), 0.0f, 1e6f);
        line.Duration = std::clamp(child.Number(UIKey::Duration), 0.0f, 1e6f);
        line.From = child.Four(UIKey::From);
        line.To = child.Four(UIKey::To);
        line.FromCurrent = child.Flag(UIKey::FromCurrent);
        line.Way = EnumOf(child, UIKey::Ease, DefaultEase);
        // Played once unless the block says otherwise.
        line.Rounds = child.Whole(UIKey::Rounds, 1);
        line.Yoyo = child.Flag(UIKey::Yoyo);
        line.Text = child.Text(UIKey::Text);
        line.Label = child.Text(UIKey::Label);
        lines.push_back(std::move(line));
    }
    auto transition = std::make_unique<UITransition>(&component, block.Name, std::move(lines));
    transition->SetUnscaled(block.Flag(UIKey::Unscaled));
    component._transitions.push_back(std::move(transition));
    // Without AutoPlay the transition is only stored with the component, and nothing here starts
    // it.
    if (!block.Has(UIKey::AutoPlay)) return;
    int times = block.Whole(UIKey::AutoPlay, 1);
    Handle<UIComponent> owner = &component;
    // Starts when the component comes onto the stage and stops when it leaves. The name is copied
    // into both functions because the block may be gone by then, and the transition is looked up
    // by it at that moment.
    component.OnAddedToStage.Add(component,
                                 [owner, name = block.Name, times] { owner->Transition(name).Play({}, times); });
    component.OnRemovedFromStage.Add(component,
                                     [owner, name = block.Name] { owner->Transition(name).Stop(true, false); });
}

}  // namespace Engine

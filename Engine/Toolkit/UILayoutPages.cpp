/*
 * Writes the controllers of a component with their pages, and the effects that each page has on
 * its children. WritePages goes through the children three times: it first collects all
 * controllers, then WriteChanges turns "when" and "tie" lines into effects, and at last CheckPage
 * verifies the page= and tabs= of the objects. Because the controllers are known before anything
 * refers to them, a "when" line may stand above its controller. Unknown names are reported.
 */
#include "Engine/Toolkit/UILayoutPages.h"

#include <map>
#include <set>

#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UILayoutMotion.h"
#include "Engine/Toolkit/UILayoutParts.h"

namespace Engine {
namespace {

using Controllers = std::map<std::string, std::vector<std::string>>;  // with their pages

// One effect is one look of one child on one page of one controller. The value is still missing
// and is set by the caller.
UIBlock& WriteLook(UIBlock& block, const std::string& child, const std::string& controller, const std::string& page,
                   UILook look) {
    UIBlock& effect = block.Add(UITag::Effect, child);
    effect.Set(UIKey::PageOf, controller);
    effect.Set(UIKey::Page, page);
    effect.Set(UIKey::Kind, static_cast<float>(look));
    return effect;
}

// Each attribute on the line becomes an effect of its own, and all of them share the time= and
// ease= of the line.
void WriteLooks(UIBlock& block, const UILayoutNode& line, const std::string& child, const std::string& controller,
                const std::string& page) {
    auto write = [&](UILook look, auto value) {
        UIBlock& effect = WriteLook(block, child, controller, page, look);
        // The type of the value decides the key: texts go to Text, while numbers, vectors and
        // colours go to To. That is why yes and no are passed as 1 and 0.
        if constexpr (std::is_same_v<decltype(value), std::string>)
            effect.Set(UIKey::Text, std::move(value));
        else
            effect.Set(UIKey::To, value);
        if (line["time"]) effect.Set(UIKey::Duration, line["time"].AsFloat());
        if (line["ease"]) effect.Set(UIKey::Ease, static_cast<float>(ReadEase(line["ease"])));
    };
    if (line["at"]) write(UILook::Position, line["at"].AsVec2());
    if (line["size"]) write(UILook::Size, line["size"].AsVec2());
    if (line["scale"]) write(UILook::Scale, line["scale"].AsVec2());
    if (line["rotation"]) write(UILook::Rotation, line["rotation"].AsFloat());
    if (line["alpha"]) write(UILook::Alpha, line["alpha"].AsFloat());
    if (line["grey"]) write(UILook::Greyed, line["grey"].AsBool() ? 1.0f : 0.0f);
    if (line["touch"]) write(UILook::Touchable, line["touch"].AsBool() ? 1.0f : 0.0f);
    if (line["color"]) write(UILook::Tint, line["color"].AsColor());
    if (line["text"]) write(UILook::Text, line["text"].AsText());
    if (line["icon"]) write(UILook::Icon, line.UrlOf(line["icon"].AsText()));
    if (line["font"]) write(UILook::FontSize, line["font"].AsFloat());
    if (line["page"]) write(UILook::Page, line["page"].AsText());
}

void WriteChanges(UIBlock& block, const UILayoutNode& node, const Controllers& controllers) {
    // Several lines may speak about one child: it is hidden on all pages that hide it, and where some page shows
    // it, on all that do not.
    struct Visibility {
        std::set<std::string> Shown, Hidden;
    };
    // By controller and child. Visibility can be written only after the last line has been read,
    // since a later line may add pages.
    std::map<std::pair<std::string, std::string>, Visibility> visibilities;
    for (const UILayoutNode& line : node.Children) {
        if (line.Kind == "tie") {
            // "tie status Row_1 Row_2": their controllers of that name follow this one.
            for (size_t i = 1; i < line.Words.size(); ++i) {
                auto own = controllers.find(line.Words[0]);
                if (own == controllers.end() || !node.Child(line.Words[i])) {
                    line.Report("there is no controller or child of that name");
                    continue;
                }
                for (const std::string& page : own->second)
                    WriteLook(block, line.Words[i], own->first, page, UILook::Page)
                        .Set(UIKey::Text, own->first + "=" + page);
            }
        }
        if (line.Kind != "when") continue;
        if (line.Line.Pairs.empty()) {
            line.Report("\"when\" needs a controller and its page: when status=empty hide List");
            continue;
        }
        // The first pair is the controller and its pages, the pairs after it are looks. In "when
        // status=empty alpha=0.5 List" the order of the two pairs matters.
        const std::string controller = line.Line.Pairs[0].Key;
        auto pages = line[controller].AsTexts();
        auto known = controllers.find(controller);
        if (known == controllers.end()) {
            line.Report("there is no controller " + controller);
            continue;
        }
        // Only reported; the looks for such a page are written all the same.
        for (const std::string& page : pages)
            if (std::ranges::find(known->second, page) == known->second.end())
                line.Report("the controller " + controller + " has no page " + page);
        bool hides = line.HasWord("hide"), shows = line.HasWord("show");
        for (const std::string& name : line.Words) {
            if (name == "hide" || name == "show") continue;
            if (!ChildAt(node, name)) {
                line.Report("there is no child " + name);
                continue;
            }
            if (hides || shows) {
                // A line with both words hides. Hide and show are only noted here, while the looks
                // of the same line are written at once, for each child and page.
                auto& visibility = visibilities[{controller, name}];
                (hides ? visibility.Hidden : visibility.Shown).insert(pages.begin(), pages.end());
            }
            for (const std::string& page : pages) WriteLooks(block, line, name, controller, page);
        }
        line.Line.ReportUnused();
    }
    for (const auto& [key, visibility] : visibilities) {
        // Effects are written for the pages that show the child; a page without one hides it. With
        // pages a, b and c, "when s=a hide List" gives effects for b and c, and "when s=a show
        // List" gives one for a. A page that is both hidden and shown hides. The lookup by at()
        // finds its controller, as only known ones were entered above.
        for (const std::string& page : controllers.at(key.first))
            if (!visibility.Hidden.contains(page) && (visibility.Shown.empty() || visibility.Shown.contains(page)))
                WriteLook(block, key.second, key.first, page, UILook::Visible).Set(UIKey::To, 1.0f);
    }
}

void CheckPage(const UILayoutNode& node, const Controllers& controllers) {
    // Children of a row belong to this component and are checked with it. Those of a box are not
    // visited, because WriteComponent calls WritePages for the box itself.
    if (node.IsRow())
        for (const UILayoutNode& child : node.Children) CheckPage(child, controllers);
    if (std::string tabs = node.Kind == "list" ? node["tabs"].AsText("") : "";
        !tabs.empty() && !controllers.contains(tabs))
        node.Report("there is no controller " + tabs);
    std::string page = node.IsRule() ? "" : node["page"].AsText("");
    size_t equals = page.find('=');
    // Only the form "status=empty" names a controller and can be checked here; a page without "="
    // passes unchecked.
    if (equals == std::string::npos) return;
    auto controller = controllers.find(page.substr(0, equals));
    if (controller == controllers.end())
        node.Report("there is no controller " + page.substr(0, equals));
    else if (std::ranges::find(controller->second, page.substr(equals + 1)) == controller->second.end())
        node.Report("the controller " + controller->first + " has no page " + page.substr(equals + 1));
}

}  // namespace

void WritePages(UIBlock& block, const UILayoutNode& node) {
    Controllers controllers;
    for (const UILayoutNode& line : node.Children) {
        if (line.Kind != "controller") continue;
        auto pages = line["pages"].AsTexts();
        if (pages.empty()) line.Report("a controller needs pages=first,second");
        UIBlock& controller = block.Add(UITag::Controller, line.Name);
        for (const std::string& page : pages) controller.Add(UITag::Page, page);
        // Without start= the first page is open. With pages=empty,full, start=full is written as
        // 1, and "none" as -1. An unknown page is reported and also becomes -1.
        std::string start = line["start"].AsText(pages.empty() ? "" : pages.front());
        auto found = std::ranges::find(pages, start);
        if (found == pages.end() && start != "none") line["start"].ReportUnfit("one of its pages, or none");
        controller.Set(UIKey::Page, found == pages.end() ? -1.0f : static_cast<float>(found - pages.begin()));
        // The map keeps the pages of the first controller of a name, so later lines are checked
        // against those.
        if (!controllers.emplace(line.Name, pages).second) line.Report("two controllers are named " + line.Name);
        line.Line.ReportUnused();
    }
    WriteChanges(block, node, controllers);
    for (const UILayoutNode& child : node.Children) CheckPage(child, controllers);
}

}  // namespace Engine

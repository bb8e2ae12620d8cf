/*
 * Turns the slash-separated path of a lesson's light into an object on screen. A registered
 * GuideTarget is asked first; if it has nothing, Find takes the first word as a window or a part
 * of the root and goes down word by word, with FindItem for lists. WindowOf and MissesWindow look
 * at that first word alone, to tell whether a step's window is absent.
 */
#include "Game/Guide/GuideTargets.h"

#include <sstream>

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"

namespace Game {

static Handle<UIObject> FindItem(const GuideEntry& step, const HighLight& light, Handle<UIList> list,
                                 const std::string& part) {
    std::optional<int> number = ReadInt(part);
    Handle<UIObject> item;
    // Rules are tried in order until one finds an item. They get 0 for a word as well as for "0".
    // If none finds it, a number means an index and a word a name.
    for (const GuideListItem* rule : GuideRules<GuideListItem>(step.Id))
        if (!item) item = rule->Find(list, number.value_or(0));
    if (!item) item = number ? list->ItemAt(*number) : list->Find(part);
    bool isShort = step.TriggerType == TriggerGuideType::ShowEntry && list->ChildCount() <= 3;
    if (item && light.NeedAutoScroll && !isShort) list->ScrollToItem(list->IndexOf(*item));
    return item;
}

std::string GuideTargets::WindowOf(const GuideEntry& step) {
    if (step.HighLights.empty() || step.HighLights[0].GUIType != GUIType::Toolkit) return "";
    const std::string& path = step.HighLights[0].TargetPath;
    const std::string name = path.substr(0, path.find('/'));
    if (name.empty()) return "";  // whoever gives the lesson points at something himself
    // The town's display lies below all windows.
    return !Windows().FindUIView(name) && UIRoot::Get().Find(name) ? "" : name;
}

bool GuideTargets::MissesWindow(const GuideEntry& step) {
    const std::string window = WindowOf(step);
    return !window.empty() && !Windows().FindUIView(window);
}

Handle<UIObject> GuideTargets::Find(const GuideEntry& step, const HighLight& light) {
    if (const auto* rule = FindGuideRule<GuideTarget>(step.Id))
        if (Handle<UIObject> target = rule->Find()) return target;
    std::istringstream path(light.TargetPath);
    std::string part;
    std::getline(path, part, '/');
    // A window, or what lies below all windows, such as the town's display.
    Handle<UIWindowView> window = Windows().FindUIView(part);
    Handle<UIObject> found = window ? Handle<UIObject>(window->Content()) : UIRoot::Get().Find(part);
    if (!found) {
        Log::Warn("目标窗口为空:" + part);
        return nullptr;
    }
    while (found && std::getline(path, part, '/')) {
        // A list is a component too, so it is tested first; otherwise the "2" of a path would be
        // looked up as a name. What was found is unfolded before the next part is sought in it.
        if (auto list = found.As<UIList>())
            found = FindItem(step, light, list, part);
        else if (auto component = found.As<UIComponent>())
            found = component->Find(part);
        if (found)
            for (const GuideFold& fold : Registered<GuideFold>::All()) fold.Unfold(found);
    }
    if (!found) Log::Error("目标地址错误:" + light.TargetPath);
    return found;
}

}  // namespace Game

/*
 * Switches markup on for a text and, on a click, reports the target of the link under it before
 * the ordinary click handling runs.
 */
#include "Engine/Toolkit/UIRichText.h"

namespace Engine {

UIRichText::UIRichText() {
    SetMarkup(true);
}

std::string UIRichText::LinkAt(Vec2 local) const {
    for (const TextLayout::Link& link : Layout().Links())
        for (const Rect& box : link.Boxes)
            if (box.Contains(local)) return link.Target;
    return {};
}

void UIRichText::HandleClick(UIEvent& event) {
    std::string target = LinkAt(FromRoot(event.Position));
    if (!target.empty()) OnLink(target);
    UIText::HandleClick(event);
}

}  // namespace Engine

/*
 * Fills a goal or limit icon with its number and prepares the text a tap sends out. The text is
 * put together at once, so a tap only passes it on.
 */
#include "Game/Restaurant/UI/Common/TargetComponent.h"

#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"

namespace Game {

UI_CLASS(TargetComponent);

void TargetComponent::Initialize(const std::string& name, const std::string& tipsKey, int value) {
    Need<UILoader>("Icon")->SetUrl(GoalIcons::Url(name));
    Need("TextValue")->SetText(value >= 1 ? std::to_string(value) : "");
    if (Handle<UIObject> sign = Find("Forbidden")) sign->SetVisible(name.starts_with("Limit_"));
    // Cleared before the early return, so a component used again without a key doesn't keep its
    // former explanation.
    OnClick.Clear();
    if (tipsKey.empty()) return;
    std::string tip =
        value >= 1 ? StringUtils::GetLocalizedString(tipsKey, value) : StringUtils::GetLocalizedString(tipsKey);
    OnClick.Set(this, [this, tip] {
        Messages().DispatchMessage(MessageKey::LevelSelect_ShowPropTips, tip, Handle<UIObject>(this));
    });
}

}  // namespace Game

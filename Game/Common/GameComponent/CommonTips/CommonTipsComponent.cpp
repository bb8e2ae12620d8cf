/*
 * Creates a tip in the middle of the screen, shows it as a popup and disposes of it when its
 * duration is over. Blank text creates nothing. The text stands still until the last 0.6 seconds,
 * in which its transition plays.
 */
#include "Game/Common/GameComponent/CommonTips/CommonTipsComponent.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRichText.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Common.h"

namespace Game {

UI_CLASS(CommonTipsComponent);

void CommonTipsComponent::Constructed() {
    SetTouchable(false);  // what lies under it can be tapped at once
    // Stays hidden until Init has put the real text in.
    Need<UIRichText>("CommonTips")->SetVisible(false);
}

void CommonTipsComponent::Init(std::string tips, float delaySeconds) {
    Handle<UIRichText> text = Need<UIRichText>("CommonTips");
    text->SetVisible(true);
    text->SetText(std::move(tips));
    Tween::Delay(delaySeconds, [this] { Transition("Tips").Play(); }, *this);
}

void UIWindowHelper::ShowTips(std::string_view tips, float duration) {
    constexpr float FloatingSeconds = 0.6f;  // of the time, the tip is on its way out
    if (tips.find_first_not_of(" \t\r\n") == std::string_view::npos) return;
    auto tip = UIPackage::Create<CommonTipsComponent>("ui://CommonResUIPackage/TipsComponent");
    if (!tip) return;
    UIRoot& root = UIRoot::Get();
    root.ShowPopup(*tip);
    tip->SetPosition((root.Size() - tip->Size()) * 0.5f);
    // A duration of 2 seconds starts the transition after 1.4 and disposes of the tip at 2, so a
    // duration below 0.6 would make the delay negative.
    tip->Init(std::string(tips), duration - FloatingSeconds);
    Common::DelayCallLinkObj(*tip, duration, [tip] { tip->Dispose(); });
}

}  // namespace Game

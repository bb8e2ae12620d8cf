#include "Game/Common/GameComponent/CommonTips/CommonTipsComponent.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRichText.h"
#include "Engine/Toolkit/UITransition.h"

namespace Game {

UI_CLASS(CommonTipsComponent);

void CommonTipsComponent::Constructed() {
    Need<UIRichText>("CommonTips")->SetVisible(false);
}

void CommonTipsComponent::Init(std::string tips, float delaySeconds) {
    Handle<UIRichText> text = Need<UIRichText>("CommonTips");
    text->SetVisible(true);
    text->SetText(std::move(tips));
    Tween::Delay(
        delaySeconds, [this] { Transition("Tips").Play(); }, *this);
}

}  // namespace Game

#include "Game/Common/Prop/PropsInfoComponent.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/FragmentConfig.h"

namespace Game {

UI_CLASS(PropsInfoComponent);

constexpr float Margin = 20, ScaleSeconds = 0.2f;

void PropsInfoComponent::Constructed() {
    _content = Need<UIComponent>("TipsContent");
    _title = _content->Need("Title");
    _description = _content->Need("Desc");
    _iconItem = _content->Need<CommonRewardIconItem>("CompRewardIcon");
    _fragmentIcon = _content->Need("FragmentIcon");
    _progressBar = _content->Need<UIProgressBar>("FragmentProgress");
    _content->SetScale(0);
    SetVisible(false);
}

void PropsInfoComponent::Show(Handle<UIObject> target, int propsId) {
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(propsId);
    if (!booster || !target || std::exchange(_isShowing, true)) return;
    _showTipsTarger = target;
    SetVisible(true);
    MoveToTarget();

    _title->SetText(booster->NameText());
    _description->SetText(booster->Describe());
    _iconItem->SetData(propsId).Detach();
    const FragmentEntry* fragment = Config<FragmentConfig>().QueryByConsumablesId(propsId);
    _fragmentIcon->SetVisible(fragment);
    _progressBar->SetVisible(fragment);
    if (fragment) {
        _fragmentIcon->SetIcon(fragment->IconUrl());
        _progressBar->SetMax(fragment->QueryDefaultQuantity());
        _progressBar->SetValue(Profile<ConsumablesProfile>()->GetFragmentAmount(propsId));
    }

    OnClick.Clear();
    ScaleTo(1, [this] { OnClick.Set(*this, [this] { Hide(); }); });
    Follow().Detach();
}

void PropsInfoComponent::Hide() {
    if (!std::exchange(_isShowing, false)) return;
    ScaleTo(0, [this] {
        _isUpdatePos = false;
        SetVisible(false);
    });
}

void PropsInfoComponent::ScaleTo(float scale, Callback done) {
    Tween::KillAllOf(*_content);
    Tween::FromTo<float>(*_content, _content->Scale().X, scale, ScaleSeconds, [this](float value) {
        _content->SetScale(value);
    }).OnComplete(std::move(done));
}

// In the middle of its target, but inside of the screen.
void PropsInfoComponent::MoveToTarget() {
    Vec2 room = UIRoot::Get().Size() - Size() - Vec2{Margin, Margin};
    Vec2 place = _showTipsTarger->ToRoot(Vec2()) + (_showTipsTarger->Size() - Size()) / 2 + _additionalPosOffset;
    place = {std::clamp(place.X, Margin, std::max(room.X, Margin)),
             std::clamp(place.Y, Margin, std::max(room.Y, Margin))};
    SetPosition(Parent()->FromRoot(place));
}

Task<> PropsInfoComponent::Follow() {
    if (std::exchange(_isUpdatePos, true)) co_return;
    while (_isUpdatePos) {
        if (_showTipsTarger) MoveToTarget();
        co_await NextFrame();
    }
}

}  // namespace Game

// How the wardrobe leads the player: through making the heroine her own, and through stories that dress her.
#include "Engine/Animation/Animator.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Wardrobe/DressUpListController.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/ModifyName/ModifyNameWindow.h"

namespace Game {

static constexpr float Patience = 5;  // seconds

static bool IsFirstCustomizationOver() {
    return GuideManager::Instance().CheckForceGuideFinishedById(Lessons::FirstName);
}

void DressUpWindow::OnContinueButtonClick() {
    _isClickContinue = true;
    Content()->Need("BtnContinue")->SetVisible(false);
    ResetNoOperationTips();
    if (!IsFirstCustomizationOver()) EndFirstCustomization().Detach();
}

Task<> DressUpWindow::WaitClickContinueButton() {
    co_await While([this] { return !_isClickContinue; });
}

void DressUpWindow::ActiveClickButton(DressUpClickType what) {
    _currentDressUpClickType = std::max(_currentDressUpClickType, what);
    ResetNoOperationTips();
    Handle<UIObject> button = Content()->Need("BtnContinue");
    if (!button->IsVisible() || _isPulsing || IsFirstCustomizationOver()) return;
    _isPulsing = true;
    Tween::FromTo<float>(button.Life(), 1, 1.1f, 0.6f, [button](float scale) {
        button->SetScale(scale);
    }).SetLoops(-1, true);
}

void DressUpWindow::ResetNoOperationTips() {
    Content()->Need("GraphHandPlaceHolder")->SetVisible(false);
    _currentNoOperationTime = Patience;
}

// Whoever doesn't know how to go on is shown: first the colours, then the groups, then the way out.
Task<> DressUpWindow::CheckNoOperationTips() {
    ResetNoOperationTips();
    if (IsFirstCustomizationOver()) co_return;
    co_await While([] { return !GuideManager::Instance().CheckForceGuideFinishedById(Lessons::FirstLook); });
    ResetNoOperationTips();
    while (!_isClickContinue) {
        co_await Seconds(1);
        _currentNoOperationTime -= 1;
        if (_currentNoOperationTime < 0 && !Content()->Need("GraphHandPlaceHolder")->IsVisible())
            co_await PointWithHand();
    }
}

Task<> DressUpWindow::PointWithHand() {
    auto place = Content()->Need<UIGraph>("GraphHandPlaceHolder");
    if (!_hand) {
        auto hand = co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Guide/Hand.txt", place, 70);
        if (!hand) co_return;
        _hand = hand->GetInChildren<Animator>(true);
    }
    auto second = [this](const Handle<UIList>& list, Vec2 offset) {
        Handle<UIObject> cell = list->ItemAt(std::min(1, list->Count() - 1));
        return (cell ? cell->ToRoot(Vec2()) : list->ToRoot(Vec2())) - Content()->ToRoot(Vec2()) + offset;
    };
    bool isMirrored = false;
    Vec2 at;
    if (_currentDressUpClickType == DressUpClickType::None) {
        at = second(_list->ColorList(), {60, 70});
    } else if (_currentDressUpClickType <= DressUpClickType::SkinItem) {
        at = second(_list->GroupLabelList(), {100, 90});
        isMirrored = true;
    } else {
        at = Content()->Need("BtnContinue")->Position() + Vec2{220, 80};
    }
    place->SetPosition(at);
    place->SetScale(Vec2{isMirrored ? -1.0f : 1.0f, 1});
    place->SetVisible(!_isClickContinue);
    if (_hand) _hand->SetInteger("HandType", 1);
}

Task<> DressUpWindow::EndFirstCustomization() {
    TouchHold hold;
    co_await SaveDressUpData();  // he may leave before she has a name
    Zoom(false);
    ShowRandomFaceButton(false);
    co_await Milliseconds(300);
    auto effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        DressUpShared::EffectPath("Effect_UI_Smiling"), SceneObject::FindActive("CharaterDressUpEffect"));
    if (effect) effect->DestroyAfter(4);
    _character->PlayFirstCustomizationAnimation();
    PlaySound(SoundEffect::DressupGuide);
    co_await Seconds(3);
    co_await System().Open<ModifyNameWindow>();
}

// The hair that she has chosen is hers, and her new face is kept.
Task<> DressUpWindow::SaveCharacterFirstCustomizationData() {
    const CustomizationItem* hair = _character->DressUpData().InUseCustomizationItems.Get(DressUpShared::Hair);
    const CustomizationEntry* row = hair ? hair->QueryEntry() : nullptr;
    if (row && !row->CheckIsOwned()) row->OnRewardedAndNotAddDisplayed();
    return SaveDressUpDataAndCaptureAvatar();
}

void DressUpWindow::CheckGuideTrigger() {
    GuideManager& guide = GuideManager::Instance();
    auto enters = [&](const char* tab) {
        guide.CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"DressUpWindow", tab});
    };
    if (_currentSelectedType == DressUpTargetType::Customization) enters("Customization");
    if (Content()->Need("CompChooseDressUpType/BtnClothing")->IsVisible()) enters("Clothing");
    if (_currentSelectedType != DressUpTargetType::Clothing || !guide.CheckGuideComplete(Lessons::ClothingShop)) return;
    const ClothingEntry* dress = Config<ClothingConfig>().QueryById(Garments::LessonDress);
    if (!dress || _clothing->BagListByGroup(dress->Group).empty())
        guide.Complete(Lessons::NewDress, false);
    else
        guide.CheckGuideTrigger<TriggerGuideType::CustomCondition>({"DressUpClickTop"});
}

}  // namespace Game

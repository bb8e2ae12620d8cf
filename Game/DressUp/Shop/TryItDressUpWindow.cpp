#include "Game/DressUp/Shop/TryItDressUpWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialoguePhotoMessages.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Game/PhotoSharing/PhotoSharingWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

UI_CLASS(TryItDressUpWindow);

Task<> TryItDressUpWindow::Initialize(TryItDressUpWindowData data) {
    Messages().RegisterMessage(MessageKey::DialoguePhotoSharing_OnPhotoButtonClick, *this, [this] { CapturePhoto(); });
    Messages().RegisterMessage(MessageKey::DialoguePhotoSharing_OnClose, *this, [this] { TakePhotosEnd().Detach(); });
    if (AssetUpdateHelper::Instance().IsExistsExtendAsset())
        co_await ToolkitUtils::AddPackage("UI/", "DressUpShopWindowExtendPackage");
    Content()->Need("BtnContinue")->OnClick.Add(*this, [this] { OnContinueButtonClick().Detach(); });

    auto stories = DialogueManager::Instance();
    const DialogueEntry* story = Config<DialogueConfig>().QueryById(stories->DialogueId());
    const bool isInStorysTown = stories->IsDialogueRecaps() && story && story->CityId != 0;
    Content()
        ->Need<UILoader>("LoaderBg")
        ->SetUrl(DressUpShopController::QueryShopBgUrl(isInStorysTown ? story->CityId
                                                                      : Profile<RestaurantProfile>()->CurCityId()));
    if (story && !story->ThemeNameId.empty())
        Content()
            ->Need("CompDressUpTryIt/TextTheme")
            ->SetText(StringUtils::GetLocalizedString("TRY_CLOTHES_THEME_NEEDED",
                                                      StringUtils::GetLocalizedString(story->ThemeNameId)));
    else
        Logger::Error(Format("试穿界面没有找到要显示的风格 剧情Id = {0}", stories->DialogueId()));
    BuildCharacter(data.IsInitShowCharacter).Detach();
    co_await RefreshSkinListUI();
}

Task<> TryItDressUpWindow::BuildCharacter(bool isShown) {
    constexpr float UnitsInWindow = 100;
    TouchHold hold;
    AtScopeEnd done([self = Handle<TryItDressUpWindow>(this)] {
        if (self) self->_buildCharacterFinish = true;  // also without her: the story must go on
    });
    auto place = Content()->Need<UIGraph>("CharacterNode");
    place->SetVisible(false);
    Handle<SceneObject> figure =
        co_await ToolkitUtils::CreateObjectToGGraph(DressUpShared::RudPrefabPath, place, UnitsInWindow);
    if (!figure) co_return;
    auto heroine = std::make_shared<CharacterDressUpController>(figure);
    co_await heroine->BuildCharacterByProfile();
    if (auto skeleton = heroine->SkeletalAnimation()) skeleton->SetFlipX(true);
    _heroine = heroine;
    place->SetVisible(isShown);
    RefreshItemSelectedState();
}

std::shared_ptr<DressUpData> TryItDressUpWindow::TryItDressUpData() const {
    return _heroine ? std::shared_ptr<Game::DressUpData>(_heroine, &_heroine->DressUpData()) : nullptr;
}

// What there is to try on

Task<> TryItDressUpWindow::RefreshSkinListUI() {
    const int story = DialogueManager::Instance()->DialogueId();
    std::vector<int> ids;
    for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
        if (row.TryItDialogueId == story && row.Flag != -1) {
            _skins.push_back(&row);
            ids.push_back(row.Id);
        }
    co_await IconLoadHelper::LoadPackage(ids);
    auto list = Content()->Need<UIList>("CompDressUpTryIt/NormatSkinList");
    for (const SkinEntry* skin : _skins) {
        auto cell = list->AddItem().As<UIButton>();
        cell->Need<UILoader>("LoaderIcon")->SetUrl(skin->IconUrl());
        cell->Need<UILoader>("LoaderBackground")->SetUrl(skin->BackgroundIconUrl());
        cell->Need<UILoader>("LoaderTag")->SetUrl(skin->RarityIconUrl());
        cell->OnClick.Set(*this, [this, skin] {
            if (_heroine) OnSkinItemClicked(*skin, !_heroine->IsPutOn(skin->Id)).Detach();
        });
    }
    RefreshItemSelectedState();
}

void TryItDressUpWindow::RefreshItemSelectedState() {
    if (!_heroine) return;
    auto cells = Content()->Need<UIList>("CompDressUpTryIt/NormatSkinList")->ChildrenOf<UIButton>();
    for (size_t i = 0; i < cells.size(); ++i)
        cells[i]->SelectPage("Selected", _heroine->IsPutOn(_skins[i]->Id) ? "Selected" : "Unselected");
}

Task<> TryItDressUpWindow::OnSkinItemClicked(const SkinEntry& skin, bool isPutOn) {
    TouchHold hold;
    // A hat from home would hide the new hair ornaments and collars.
    const ClothingItem* hat = _heroine->DressUpData().InUseClothingItems.Get("hat");
    const bool isFromHome = hat && std::ranges::find(_skins, hat->Id, &SkinEntry::Id) == _skins.end();
    if (isFromHome) co_await _heroine->TakeOffClothing(*hat->QueryEntry(), false);
    co_await _heroine->ChangeSkinByDressUp(skin, isPutOn);
    RefreshItemSelectedState();
}

// The story's side

Task<> TryItDressUpWindow::WaitShowEnd() {
    co_await Until([this] { return _isShowEnd && _buildCharacterFinish; });
}
Task<> TryItDressUpWindow::WaitClickContinueButton() {
    co_await Until([this] { return _isClickContinue; });
}

void TryItDressUpWindow::OnShown() {
    UIWindowView::OnShown();
    _isShowEnd = true;
}

void TryItDressUpWindow::StartTryItDressUp() {
    Content()->Need("CharacterNode")->SetVisible(true);
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void TryItDressUpWindow::CloseWindow() {
    auto next = Content()->Need("BtnContinue");
    if (next->IsVisible() && next->IsTouchable()) next->FireClick();
}

Task<> TryItDressUpWindow::OnContinueButtonClick() {
    Content()->Need("BtnContinue")->SetTouchable(false);
    if (_isClickTheContinueButtonToTakePhotos) {
        Content()->Transition("ClickContinueBtnPhotoStart").Play();
        co_await OpenPhotoWindow();
        co_return;
    }
    co_await Content()->Transition("Hide").PlayToEnd();
    _isClickContinue = true;
}

// Photos

Task<> TryItDressUpWindow::TakePhotosNow() {
    _isTakingPhotos = true;
    Content()->Transition("NormalPhotoStart").Play();
    auto picture = Content()->Need("CharacterNode");
    picture->SetVisible(true);
    Tween::FromTo<float>(picture.Life(), 0, 1, 0.3f, [picture](float alpha) {
        picture->SetAlpha(alpha);
    }).SetEase(Ease::QuadIn);
    co_await OpenPhotoWindow();
    co_await Until([this] { return !_isTakingPhotos; });
}

Task<> TryItDressUpWindow::OpenPhotoWindow() {
    if (_heroine) _heroine->PlayPhotoAnimation();
    // Without the window nobody would end the photo.
    if (!co_await Windows().Open<DialoguePhotoSharingWindow>()) co_await TakePhotosEnd();
}

void TryItDressUpWindow::CapturePhoto() {
    const float width = Width();
    SetWidth(PhotoSharingHelper::ComponentCaptureWidth);
    Guarded("taking a photo of the new clothes",
            [this] { PhotoSharingHelper::CreateSharePhoto(CaptureImage(*Content(), 1)); });
    SetWidth(width);
}

Task<> TryItDressUpWindow::TakePhotosEnd() {
    auto picture = Content()->Need("CharacterNode");
    Tween::FromTo<float>(picture.Life(), 1, 0, 0.3f, [picture](float alpha) { picture->SetAlpha(alpha); })
        .SetEase(Ease::Linear)
        .OnComplete([picture] { picture->SetAlpha(1); });
    co_await Content()->Transition("PhotoEnd").PlayToEnd();
    _isClickContinue = true;
    _isTakingPhotos = false;
}

}  // namespace Game

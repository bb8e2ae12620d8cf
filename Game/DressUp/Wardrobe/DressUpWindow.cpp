/*
 * Runs the wardrobe screen, where tabs switch one shared list between her clothes, her pet's
 * clothes and her face, each tab having its own list controller. Opening binds the controllers
 * first, then decides which buttons are shown, then picks the first tab; that order matters
 * because each step reads what the one before left. A tab change passes through
 * OnTargetTypeSwitchChanged to SwitchDressUpSkinList, which uses up the static InitShowData, zooms
 * if the face is involved and refills the list. The exit and the bottom bar's buttons save and
 * take the pictures before they lead anywhere.
 */
#include "Game/DressUp/Wardrobe/DressUpWindow.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CaptureAvatarController.h"
#include "Game/Common/BasicInformation/BasicInformationWindow.h"
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemButton.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockMessages.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUp/Wardrobe/DressUpListController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PhotoSharing/PhotoSharingWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DressUpWindow);

// The scale sent with the zoom message while the face tab is open; every other tab goes back to 1.
static constexpr float OnHerFace = 1.7f;

// Ids of 0 and below mean that no item was named, so they give null without a lookup; callers have
// to expect null.
static const SkinEntry* RowOf(int id) {
    return id > 0 ? PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id) : nullptr;
}

// A tab that was set wins over the item. Without one the item's row decides, and clothing is the
// answer both when no item was named and when the id is unknown; only the unknown id is logged.
DressUpTargetType DressUpInitShowData::Type() const {
    if (Tab != DressUpTargetType::None) return Tab;
    const SkinEntry* row = RowOf(SkinId);
    if (!row && SkinId > 0) Logger::Error(Format("---SkinID传入错误  {0}", SkinId));
    if (row && row->IsPetClothing()) return DressUpTargetType::PetClothing;
    return row && row->IsCustomization() ? DressUpTargetType::Customization : DressUpTargetType::Clothing;
}
// Only -1 counts as left out here, so a group of 0 is taken as given. If the item has no row
// either, the result is 0 and not -1.
int DressUpInitShowData::Group() const {
    if (SkinGroup != -1) return SkinGroup;
    const SkinEntry* row = RowOf(SkinId);
    return row ? row->Group : 0;
}

static const char* TabOf(DressUpTargetType type) {
    switch (type) {
        case DressUpTargetType::PetClothing: return "CompChooseDressUpType/BtnPetClothing";
        case DressUpTargetType::Customization: return "CompChooseDressUpType/BtnFace";
        default: return "CompChooseDressUpType/BtnClothing";
    }
}

// Both controllers are bound with refreshDisplay off, since no tab is chosen yet and the list has
// nothing to refresh. CheckUIActiveStatus has to come before ChooseFirstTab: it reads
// InitShowData, which the first tab uses up, and it sets the visibility ChooseFirstTab goes by.
Task<> DressUpWindow::Initialize(DressUpWindowData data) {
    _list = Content()->Need<DressUpSkinList>("CompDressUp");
    _list->Init([this](DressUpClickType what) { ActiveClickButton(what); });
    UpdateCharacterController(data.CharacterController, false);
    UpdatePetController(data.PetController, false);

    auto tapped = [this](const char* name, auto handler) { Content()->Need(name)->OnClick.Add(*this, handler); };
    ToolkitUtils::SetCloseBtnSoundEffect(Content()->Need<UIButton>("BtnExit"));
    tapped("BtnExit", [this] { OnExitButtonClick().Detach(); });
    tapped("BtnContinue", [this] { OnContinueButtonClick(); });
    tapped("BtnRandomFace", [this] { OnRandomFaceButtonClick().Detach(); });
    tapped("BtnCharaterInteraction", [this] {
        // Taps are ignored until the running animation is over: one of 3 seconds started at time
        // 10 keeps the button idle until 13. The pet below has its own clock, so the two don't
        // block each other.
        if (!_character || Clock::Time() < _mayInteractAt) return;
        _mayInteractAt = Clock::Time() + _character->GetAnimationTime(_character->GetAnimationNameByPrefix("interact"));
        _character->PlayInteractAnimation();
    });
    tapped("BtnPetInteraction", [this] {
        if (!_pet || Clock::Time() < _petMayInteractAt) return;
        _petMayInteractAt = Clock::Time() + _pet->GetInteractAnimationTime();
        _pet->PlayInteractAnimation([](int petId) {
            if (const PetEntry* pet = Config<PetConfig>().QueryById(petId)) PlaySound(pet->HappySount());
        });
    });
    // _lockBubble is only set in InitBottomBar below; the handler reads it at the touch, when
    // Initialize has long gone past that point.
    OnTouchBegin.Add(*this, [this] { _lockBubble->HideTips(); });
    Content()
        ->Need<CommonCurrencyHudComponent>("CompCurrencyHud")
        ->SetData(std::vector<int>{Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::DressCoin),
                                   CurrencyConfig::Gem},
                  true);
    // The button starts unseen and out of reach, because ShowRandomFaceButton fades from whatever
    // alpha it finds and only runs when the face tab is entered or left.
    Content()->Need("BtnRandomFace")->SetAlpha(0);
    Content()->Need("BtnRandomFace")->SetTouchable(false);
    InitBottomBar();
    CheckUIActiveStatus();
    ChooseFirstTab();
    CheckNoOperationTips().Detach();
    return {};
}

// A null controller changes nothing. Otherwise the clothing and face controllers are built anew,
// as the old ones hold the previous character, and the visible list has to be handed the new one.
// With the pet's tab open it is left alone; the next tab change gets the new controllers through
// ListOf.
void DressUpWindow::UpdateCharacterController(std::shared_ptr<CharacterDressUpController> controller,
                                              bool refreshDisplay) {
    if (!controller) return;
    _character = std::move(controller);
    _clothing = std::make_shared<DressUpClothingListController>(_character);
    _customization = std::make_shared<DressUpCustomizationListController>(_character);
    if (refreshDisplay && _currentSelectedType != DressUpTargetType::PetClothing)
        _list->RefreshSkinList(ListOf(_currentSelectedType));
}

void DressUpWindow::UpdatePetController(std::shared_ptr<PetDressUpController> controller, bool refreshDisplay) {
    // Checked before the null return, so the button still works when no new controller comes but
    // an earlier pet remains.
    Content()->Need("BtnPetInteraction")->SetTouchable(controller || _pet);
    if (!controller) return;
    _pet = std::move(controller);
    _petClothing = std::make_shared<DressUpPetClothingListController>(_pet->PetId(), _pet);
    // The first one may have come while his home lay over the wardrobe.
    if (refreshDisplay && Content()->Need("BtnExit")->IsVisible())
        Content()->Need(TabOf(DressUpTargetType::PetClothing))->SetVisible(true);
    if (refreshDisplay && _currentSelectedType == DressUpTargetType::PetClothing) _list->RefreshSkinList(_petClothing);
}

// What is there to choose

void DressUpWindow::CheckUIActiveStatus() {
    auto show = [this](const char* name, bool isShown) { Content()->Need(name)->SetVisible(isShown); };
    auto features = Profile<SystemProfile>();
    // Brings the player's record up to date when the conditions for the wardrobe are already met.
    // It has to precede the line that shows the clothing tab, which asks that record.
    if (!features->QuerySystemIsUnlockById(Systems::Wardrobe) &&
        Config<SystemUnlockConfig>().CheckUnlock(Systems::Wardrobe))
        features->Unlock(Systems::Wardrobe);
    const bool isFirstChoice = !GuideManager::Instance().CheckForceGuideFinishedById(Lessons::FirstLook);
    const bool isInStory = InitShowData && InitShowData->DialogueActiveContinueButton;
    show(TabOf(DressUpTargetType::PetClothing), _pet && !isFirstChoice && !isInStory);
    show(TabOf(DressUpTargetType::Clothing), !isFirstChoice && features->QuerySystemIsUnlockById(Systems::Wardrobe));
    show(TabOf(DressUpTargetType::Customization), !isFirstChoice);
    show("CompCurrencyHud", !isFirstChoice);
    show("BottomLeft", !isFirstChoice);
    show("BottomLeft/BtnPet", !isInStory);
    show("BtnExit", !isFirstChoice && !isInStory);
    // The exact opposite of the condition for BtnExit, so one of the two is visible at any time.
    // CloseWindow depends on that to find a way out.
    show("BtnContinue", isFirstChoice || isInStory);
    // The column of buttons stays in a story, where nobody needs the way out.
    if (isInStory) Content()->Need("BtnContinue")->SetPosition(Content()->Need("BtnExit")->Position());
}

void DressUpWindow::ChooseFirstTab() {
    const bool hasClothing = Content()->Need(TabOf(DressUpTargetType::Clothing))->IsVisible();
    DressUpTargetType first = hasClothing ? DressUpTargetType::Clothing : DressUpTargetType::Customization;
    // The lesson about clothes begins with clothes.
    const bool isTaught = !hasClothing || GuideManager::Instance().CheckGuideComplete(Lessons::Wardrobe);
    // A wish for a certain tab is followed if the clothing tab is hidden or its lesson is done;
    // otherwise clothing stays first.
    if (InitShowData && isTaught) first = InitShowData->Type();
    if (first == DressUpTargetType::PetClothing && !_pet) first = DressUpTargetType::Clothing;
    for (auto type : {DressUpTargetType::Clothing, DressUpTargetType::PetClothing, DressUpTargetType::Customization})
        Content()->Need(TabOf(type))->OnClick.Add(*this, [this, type] { OnTargetTypeSwitchChanged(type); });
    OnTargetTypeSwitchChanged(first);
}

// Looking at the face tab is recorded before the check for an unchanged tab, so tapping it while
// it is open counts too. The badge is told after the profile has changed, because its condition
// reads the profile; it may be absent, as OnShown is what adds it.
void DressUpWindow::OnTargetTypeSwitchChanged(DressUpTargetType type) {
    if (type == DressUpTargetType::Customization) {
        Profile<ClosetProfile>()->CheckedCustomization();
        Profile<ClosetProfile>()->SaveToCache();
        if (auto badge = Content()->Need<UIComponent>(TabOf(type))->Find<RedPointNodeBase>("RedPoint")) badge->Notify();
    }
    if (type == _currentSelectedType) return;
    const bool playAnim = _lastSelectedType != DressUpTargetType::None;
    // Keeps the tab being left, which SwitchDressUpSkinList compares with the new one to see
    // whether the face was entered or left.
    _lastSelectedType = std::exchange(_currentSelectedType, type);
    for (auto tab : {DressUpTargetType::Clothing, DressUpTargetType::PetClothing, DressUpTargetType::Customization})
        Content()->Need<UIButton>(TabOf(tab))->SetSelected(tab == type);
    SwitchDressUpSkinList(type, playAnim).Detach();
}

std::shared_ptr<IDressUpListController> DressUpWindow::ListOf(DressUpTargetType type) const {
    if (type == DressUpTargetType::Customization) return _customization;
    return type == DressUpTargetType::PetClothing ? _petClothing : _clothing;
}

Task<> DressUpWindow::SwitchDressUpSkinList(DressUpTargetType type, bool playAnim) {
    TouchHold hold;
    // Taken out of the static at once, so that a wish serves a single opening and later tab
    // changes don't jump back to it.
    std::optional<DressUpInitShowData> wish = std::exchange(InitShowData, std::nullopt);
    // The wished group counts only if the wish belongs to this tab. With just a SkinId whose row
    // is clothing of group 3, the clothing tab opens at group 3 with that item; -1 means nothing
    // was asked for.
    const int group = wish && wish->Type() == type ? wish->Group() : -1, skin = wish ? wish->SkinId : -1;
    const bool wasOnFace = _lastSelectedType == DressUpTargetType::Customization;
    const bool isOnFace = type == DressUpTargetType::Customization;
    // Going between her clothes and the pet's leaves scale and button as they are. On a first
    // opening the last tab is None, so only starting on the face zooms.
    if (isOnFace != wasOnFace) {
        Zoom(isOnFace);
        ShowRandomFaceButton(isOnFace);
    }
    // The list is refilled between the end of the hiding and the start of the showing, so the
    // change of cells isn't seen.
    if (playAnim) co_await Content()->Transition("HideSkinList").PlayToEnd();
    co_await _list->SetDressUpTargetType(ListOf(type), group, skin);
    if (!playAnim) co_return;
    co_await Milliseconds(100);
    co_await Content()->Transition("ShowSkinList").PlayToEnd();
}

void DressUpWindow::Zoom(bool onFace) {
    _currentCharacterScale = onFace ? OnHerFace : 1;
    if (onFace)
        Messages().DispatchMessage(MessageKey::DressUp_EnlargeCharacter, OnHerFace);
    else
        Messages().DispatchMessage(MessageKey::DressUp_NarrowCharacter, 1.0f);
}

void DressUpWindow::ShowRandomFaceButton(bool isShown) {
    Handle<UIObject> button = Content()->Need("BtnRandomFace");
    // A fade-in still waiting out its delay would otherwise finish later and make a hidden button
    // touchable. The new fade starts at the present alpha, so an interrupted one goes on without a
    // jump.
    Tween::KillAllOf(button.Life());
    button->SetTouchable(false);
    Tween fade = Tween::FromTo<float>(button.Life(), button->Alpha(), isShown ? 1 : 0, isShown ? 0.2f : 0.15f,
                                      [button](float alpha) { button->SetAlpha(alpha); });
    // Appearing takes 0.6 seconds of delay and 0.2 of fading, so the button can be tapped after
    // about 0.8; hiding has no delay.
    if (isShown) fade.SetDelay(0.6f).OnComplete([button] { button->SetTouchable(true); });
}

Task<> DressUpWindow::OnRandomFaceButtonClick() {
    TouchHold hold;
    co_await _customization->RandomCustomization();
    // The new face didn't come from a tap in the list, so its cells have to be refreshed here and
    // the click reported by hand.
    _list->RefreshSkinItemStatus();
    ActiveClickButton(DressUpClickType::RandomFace);
}

// The way to other windows

void DressUpWindow::InitBottomBar() {
    auto bar = Content()->Need<UIComponent>("BottomLeft");
    _lockBubble = Content()->Need<CommonBubbleTipsComponent>("UnlockTip");
    _lockBubble->SetVisible(false);
    _lockBubble->Offset = {80, -110};
    Messages().RegisterMessage(
        MessageKey::SystemButon_ShowLockTips, *this,
        [this](const std::string& text, const Handle<UIObject>& target) { _lockBubble->ShowTips(text, target); });
    // Wraps an action so that a tap first saves and takes the pictures, and only then runs it.
    auto leads = [this](Callback open) { return [this, open] { LeaveFor(open).Detach(); }; };
    bar->Need("BtnInfo")->OnClick.Add(*this, leads([this] {
        // Her scale goes back to 1 before the other window opens; DoShowAnimation zooms in again
        // if the face tab is still the open one.
        Zoom(false);
        Windows().Open<BasicInformationWindow>().Detach();
    }));
    bar->Need("BtnPhoto")->OnClick.Add(*this, leads([this] {
        Zoom(false);
        Windows().Open<PhotoSharingWindow>().Detach();
    }));
    bar->Need<SystemButton>("BtnPet")->Initialize(Systems::Pets, leads([] { UIWindowHelper::OpenPetHomeWindow(); }),
                                                  true);
    bar->Need<SystemButton>("BtnDressUpShop")
        ->Initialize(Systems::ClothingShop, leads([] { Windows().Open<DressUpShopWindow>().Detach(); }), true);
    for (const WardrobeTool& tool : Registered<WardrobeTool>::All()) tool.Open(this).Detach();
}

Task<> DressUpWindow::LeaveFor(Callback open) {
    co_await SaveDressUpDataAndCaptureAvatar();
    open();
}

void DressUpWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    if (_currentSelectedType == DressUpTargetType::Customization) Zoom(true);
}

void DressUpWindow::OnShown() {
    UIWindowView::OnShown();
    CheckGuideTrigger();
    struct Place {
        const char* Button;
        RedPointEventType Type;
    };
    for (auto [button, type] : {Place{TabOf(DressUpTargetType::Customization), RedPointEventType::DressUpCustomization},
                                Place{"BottomLeft/BtnDressUpShop", RedPointEventType::DressUpShop},
                                Place{"BottomLeft/BtnPet", RedPointEventType::Main_PetBtn}}) {
        auto owner = Content()->Need<UIComponent>(button);
        auto badge = owner->Find<RedPointNodeBase>("RedPoint");
        // An existing badge is looked for first, so showing the window again doesn't add a second.
        // A new one gets the name by which this search and OnTargetTypeSwitchChanged find it.
        if (!badge && (badge = RedPointEventSystem::Instance().Init(type, owner, RedPointType::Normal, -60, -10)))
            badge->SetName("RedPoint");
        if (badge) badge->Notify();
    }
}

void DressUpWindow::CloseWindow() {
    // Closing fires the click of the visible button, so it takes the same way as the player's own
    // tap, saving included.
    for (const char* name : {"BtnExit", "BtnContinue"})
        if (auto button = Content()->Need(name); button->IsVisible()) return button->FireClick();
}

Task<> DressUpWindow::OnExitButtonClick() {
    TouchHold hold;
    co_await SaveDressUpDataAndCaptureAvatar();
    GoToScene(SharedConsts::SceneNameMainTown);
}

// Either controller may be missing. The store comes last, so that it covers what both of them
// saved.
Task<> DressUpWindow::SaveDressUpData() {
    if (_character) co_await _character->SaveData();
    if (_pet) co_await _pet->SaveData();
    StoreAtFrameEnd();  // choosing took the player minutes
}

Task<> DressUpWindow::SaveDressUpDataAndCaptureAvatar() {
    TouchHold hold;
    co_await SaveDressUpData();
    co_await AsyncCaptureAvatar();
}

Task<> DressUpWindow::AsyncCaptureAvatar() {
    TouchHold hold;
    if (_character) _character->PlayCaptureAvatarAnimation();
    if (_pet) _pet->PlayCaptureAvatarAnimation();
    // The poses asked for above need a frame to take effect; a picture taken at once would show
    // the old ones.
    co_await NextFrame();  // the poses are there
    try {
        // The upload isn't waited for, so leaving doesn't hang on the network, and it starts only
        // if the capture succeeded.
        if (_character && CaptureAvatarController::Capture(_character->CharacterObject()))
            AvatarHelper::UploadAvatar().Detach();
        if (_pet) CaptureAvatarController::Capture(_pet->Pet());
    } catch (const std::exception& error) {
        // A failed picture is logged and goes no further, so that both return to idle below and
        // whoever waits, such as the exit, can carry on.
        Logger::Error(Format("衣橱截取头像失败 -> {0}", error.what()));
    }
    if (_character) _character->PlayIdleAnimation();
    if (_pet) _pet->PlayIdleAnimation();
}

}  // namespace Game

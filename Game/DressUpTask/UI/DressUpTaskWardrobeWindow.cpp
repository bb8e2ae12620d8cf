/*
 * Dresses a figure for a styling task and passes her on to the show. The figure is built first,
 * since the checks and the list's controller all work on her CharacterDressUpController. The list
 * reports its changes by message; the window answers with an effect and by checking the task's
 * demands again. The next step opens a score window only when the demands are met and no plain
 * piece is left on her. HandOver then takes her out of this window, and ResetUI builds another for
 * the next try.
 */
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUpTask/Developers/DressUpTaskLikesDebugWindow.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DUTaskFigure.h"
#include "Game/DressUpTask/UI/DUTaskRequirements.h"
#include "Game/DressUpTask/UI/DressUpTaskScoreWindow.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(DressUpTaskWardrobeWindow);
UI_CLASS(DUTaskSkinList);
UI_CLASS(DUTaskSkinItem);
UI_CLASS(DuTaskMustWearClothingTips);

// The list

DUTaskSkinListController::DUTaskSkinListController(std::shared_ptr<CharacterDressUpController> dressing)
    : DressUpClothingListController(dressing), _looks(dressing) {
    // Hair gets a tab of its own beside those of the base class. WornIds reads this entry with
    // at(), so it has to exist from the start.
    _skinGroupList.push_back(HairTab);
    _bagSkinDic[HairTab] =
        Profile<ClosetProfile>()->CustomizationDictionaryByGroup()[static_cast<int>(CustomizationSkinGroup::Hair)];
}
int DUTaskSkinListController::TabOf(const std::string& category) {
    // The place in this table plus one is the tab: "coat" stands at 4 and gives 5. A category that
    // is not found gives the end, 7, and so tab 8, the ornaments.
    static constexpr const char* Tabs[] = {"outfit", "top", "pants", "dress", "coat", "socks", "shoes"};
    if (category == DressUpShared::Hair) return HairTab;
    return static_cast<int>(std::ranges::find(Tabs, category) - std::begin(Tabs)) + 1;
}
bool DUTaskSkinListController::IsPutOn(int id) const {
    // The base class and _looks work on the same figure, so an id counts as worn when either of
    // them says so.
    return DressUpClothingListController::IsPutOn(id) || _looks.IsPutOn(id);
}
std::vector<int> DUTaskSkinListController::WornIds() const {
    std::vector<int> worn = DressUpClothingListController::WornIds();
    // The base class's ids come first and the worn hair is added to them. IsPutOn is the override
    // above, which asks _looks as well.
    for (const SkinEntry* hair : _bagSkinDic.at(HairTab))
        if (IsPutOn(hair->Id)) worn.push_back(hair->Id);
    return worn;
}

void DUTaskSkinItem::ShowSkin(const Game::SkinEntry& skin) {
    DressUpWindowSkinItem::ShowSkin(skin);
    auto style = Need<DUTaskClothingStyleItem>("CompClothingStyleItem");
    const ClothingEntry* clothing = skin.AsClothingEntry();
    // Hair has no clothing entry: the pointer is null, the style is hidden and MainStyle is never
    // asked for.
    style->SetVisible(clothing);
    if (clothing) style->SetData(clothing->MainStyle(), clothing->Id);
    Need<DUTaskClothingLabelItem>("CompLabelItem")->SetData(clothing);
}

void DUTaskSkinList::OnPartsItemClick(int group) {
    auto tabs = GroupLabelList();
    // A tab's place in the row is not its group number, hair being 105, so the tab is looked up by
    // its group. If none has it, nothing is selected.
    for (int i = 0; i < tabs->ChildCount(); ++i)
        if (tabs->ChildAt(i).As<DressUpGroupItem>()->Group() == group) {
            tabs->Select(i, true);
            OnGroupItemButtonClick(group);
        }
}
std::string DUTaskSkinList::CellUrl(bool isOutfit) const {
    return isOutfit ? "ui://DressUpTaskWardrobePackage/BtnOutfitSkin" : "ui://DressUpTaskWardrobePackage/BtnSkin";
}
std::string DUTaskSkinList::GroupIcon(int group) const {
    return group == DUTaskSkinListController::HairTab ? "ui://DressUpCommonResPackage/icon_customizationGroup_5"
                                                      : DressUpSkinList::GroupIcon(group);
}
void DUTaskSkinList::BeforePutOn(const SkinEntry& entry) {
    // Sent before the piece is put on, and with a pointer to the entry. Hair passes without an
    // effect.
    if (entry.IsClothing()) Messages().DispatchMessage(MessageKey::DressUpTask_ShowPutOnEffect, &entry);
}
void DUTaskSkinList::AfterChange() {
    // The window answers with RefreshTaskStatus, so the demands and the next button follow each
    // change.
    Messages().DispatchMessage(MessageKey::DressUpTask_ChangeSkinFinished);
}

// What is missing

void DuTaskMustWearClothingTips::Show(Handle<UIObject> target, const std::string& textKey) {
    if (!target) return;
    Need("TextTitle")->SetText(StringUtils::GetLocalizedString(textKey));
    // A Hide that is still running would make the tip invisible at its end, so it is stopped
    // before the tip is shown again.
    Transition("Hide").Stop();
    const Vec2 place = target->ToOther({}, *Parent());
    // The target's origin is turned into the parent's coordinates, then shifted by the pivot. For
    // a tip of 200 by 80 with its pivot at 0.5 each way, that is 150 to the right and 40 up.
    SetPosition({place.X + Width() * Pivot().X + 50, place.Y - Height() * Pivot().Y});
    SetVisible(true);
    Transition("Show").Play();
    _isShowing = true;
}
void DuTaskMustWearClothingTips::Hide() {
    // Each touch in the window and each refresh of a dressed figure calls this. The flag lets only
    // the first call after Show through, so the animation does not start over.
    if (!std::exchange(_isShowing, false)) return;
    Transition("Show").Stop();
    Transition("Hide").Play([this] { SetVisible(false); });
}
void DuTaskMustWearClothingTips::ImmediatelyHide() {
    Transition("Show").Stop();
    Transition("Hide").Stop();
    _isShowing = false;
    SetVisible(false);
}

// The window

Task<> DressUpTaskWardrobeWindow::Initialize(DressUpTaskWardrobeWindowData data) {
    // Kept before anything else, as both BuildCharacter and InitUI read the task.
    _task = std::move(data.TaskData);
    using namespace MessageKey;
    Messages().RegisterMessage(DressUpTask_ShowPutOnEffect, *this,
                               [this](const SkinEntry* entry) { ShowPutOnEffect(entry).Detach(); });
    Messages().RegisterMessage(DressUpTask_ChangeSkinFinished, *this, [this] { RefreshTaskStatus(); });
    Messages().RegisterMessage(DressUpShop_OnClose, *this, [this] {
        // The figure stays the same and only the controller is new, so she keeps on what she wore
        // before the shop.
        _skinList->RefreshSkinList(std::make_shared<DUTaskSkinListController>(_character));
    });
    Messages().RegisterMessage(DressUpTask_ImmediatelyCloseWardobeWindow, *this, [this] { CloseImmediately(); });

    // Only outfits the player owns have their icons loaded here. They are awaited before InitUI,
    // which fills the list.
    std::vector<int> outfits;
    for (const ClothingEntry* outfit :
         Config<ClothingConfig>().QueryClothingByGroup(static_cast<int>(ClothingSkinGroup::Outfit)))
        if (outfit->CheckIsOwned()) outfits.push_back(outfit->Id);
    Task<> icons = IconLoadHelper::LoadPackage(outfits);
    co_await BuildCharacter();
    co_await icons;
    InitUI();
    co_await NextFrame();
}

Task<> DressUpTaskWardrobeWindow::BuildCharacter() {
    // In a contest the player herself goes on stage; otherwise it is the client.
    std::optional<std::vector<CustomizationItem>> looks;
    const DressUpDailyTaskData* daily = _task->AsDressUpDailyTaskData();
    // A daily task brings its own client and any other takes the one from its entry. With neither
    // there is no client, and the looks stay empty as in a contest.
    const DressUpTaskNpcEntry* client = daily                ? daily->NpcEntry()
                                        : _task->TaskEntry() ? _task->TaskEntry()->DUTaskNpcEntry()
                                                             : nullptr;
    if (_task->IsSingleTask() && client) looks = client->QueryCustomizationItems();

    Handle<SceneObject> heroine = co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
    if (!heroine) co_return;
    heroine->SetLocalPosition({0, 100, 0});
    auto dressing = std::make_shared<CharacterDressUpController>(heroine);
    dressing->IsUseBlankDefaultClothing = true;
    co_await dressing->BuildBlankDefaultClothingCharacter(looks);
    // The build takes time and the object may be gone by its end, so the handle is checked once
    // more before it is used.
    if (!heroine) co_return;
    if (looks) {
        DUTaskFigure::TakeBearing(*heroine, *looks);
        dressing->PlayIdleAnimation();
    }
    // Replaced only now, after all the waiting: until here _character is still the figure from
    // before, also during ResetUI.
    _character = std::move(dressing);
    _characterHolder = new UIHolder(heroine);
    _characterHolder->SetUnits({1, 1});
    Content()->Need<UIGraph>("GraphCharacter")->SetContent(_characterHolder);  // who stood there before goes
    // Inside the holder she stands at its origin, so the height of 100 from above is taken back.
    heroine->SetLocalPosition({});
    heroine->SetLocalScale(100);
}

void DressUpTaskWardrobeWindow::InitUI() {
    auto left = Content()->Need<UIComponent>("CompLeft");
    CloseWith(left->Need<UIButton>("BtnBack"));
    left->Need("BtnDressUpShop")->OnClick.Add(*this, [this] { OnDressUpShopButtonClick().Detach(); });
    left->Need("BtnNextStep")->OnClick.Add(*this, [this] { OnNextStepButtonClick().Detach(); });
    left->Need("BtnLikesDebug")->SetVisible(Settings::GetNumber("StylingTools", 0) != 0);
    left->Need("BtnLikesDebug")->OnClick.Add(*this, [] { Windows().Open<DressUpTaskLikesDebugWindow>().Detach(); });
    left->Need<DUTaskAvatar>("CompTaskTitle/CompAvatar")->SetNpcAvatar(AvatarPosition::MainWindowTaskItem, *_task);
    left->Need("CompTaskTitle/TextTitle")->SetText(_task->GetTaskTitleText());
    left->Need<DUTaskPreferenceStyleContent>("CompPreferenceStyle")->SetData(_task->Styles(), _task->Labels());
    auto parts = left->Need<DUTaskMandatoryPartsContent>("CompMandatoryParts");
    parts->SetData(_task->Parts(), DUTaskWindowType::Wardrobe, [this](const std::string& category) {
        _skinList->OnPartsItemClick(DUTaskSkinListController::TabOf(category));
    });
    // Height is read just below, so the panel has to be measured with its new parts first.
    parts->EnsureBounds();
    // The shop button goes right under the parts. With the panel at 300 and 200 high, three parts
    // or fewer put it at 515 and four at 500.
    if (_task->IsSystemTypeTask())
        left->Need("BtnDressUpShop")->SetY(parts->Y() + parts->Height() + (_task->Parts().size() <= 3 ? 15.0f : 0.0f));
    // Has to come after the parts were given to their panel, as it marks them there one by one.
    RefreshTaskStatus();
    _skinList = Content()->Need<Game::DUTaskSkinList>("CompDressUp");
    _skinList->SetDressUpTargetType(std::make_shared<DUTaskSkinListController>(_character)).Detach();
    OnTouchBegin.Add(*this,
                     [this] { Content()->Need<DuTaskMustWearClothingTips>("CompMustWearClothingTips")->Hide(); });
}

// What the task demands

bool DressUpTaskWardrobeWindow::Wears(int id) const {
    return std::ranges::find(_character->InUseClothingItems(), id, &ClothingItem::Id) !=
           _character->InUseClothingItems().end();
}

bool DressUpTaskWardrobeWindow::IsFinished(const MandatoryPart& part) const {
    using DressUpTaskHelper::CategoryConversion;
    // The first worn piece of the category decides. If the part names a value that is not among
    // the piece's color labels, the answer is false and no later piece is looked at. Plain pieces
    // never count.
    for (const ClothingItem& item : _character->InUseClothingItems()) {
        const ClothingEntry* entry = item.QueryEntry();
        if (!entry || entry->IsBlankDefaultClothing() ||
            CategoryConversion(entry->Category) != CategoryConversion(part.Category))
            continue;
        return part.IsAny() || std::ranges::find(entry->ColorLabels, part.Value) != entry->ColorLabels.end();
    }
    return false;
}

void DressUpTaskWardrobeWindow::RefreshTaskStatus() {
    auto panel = Content()->Need<DUTaskMandatoryPartsContent>("CompLeft/CompMandatoryParts");
    // Starts as true, so a task without parts is complete at once. The loop has no early end,
    // because each part needs its mark on the panel.
    _isCompleteTask = true;
    for (const MandatoryPart& part : _task->Parts()) {
        const bool isFinished = IsFinished(part);
        panel->UpdateMandatoryPartFinishedStatus(part, isFinished);
        _isCompleteTask &= isFinished;
    }
    // One plain piece left on her, be it top, pants or shoes, is enough for her not to be dressed.
    const bool isDressed = std::ranges::none_of(BlankDefaultClothing, [this](int id) { return Wears(id); });
    if (isDressed) Content()->Need<DuTaskMustWearClothingTips>("CompMustWearClothingTips")->Hide();
    const bool isReady = _isCompleteTask && isDressed;
    Content()
        ->Need<UIComponent>("CompLeft/BtnNextStep")
        ->SelectPage("CompleteStatus", isReady ? "Completed" : "Uncompleted");
    NextStepButtonEffect(isReady).Detach();
}

Task<> DressUpTaskWardrobeWindow::OnNextStepButtonClick() {
    auto tips = Content()->Need<DuTaskMustWearClothingTips>("CompMustWearClothingTips");
    // Captures by reference, which holds because it is only called before this coroutine first
    // waits.
    auto refuse = [&](const char* textKey) {
        PlaySound(SoundEffect::DUTaskUncompleted);
        tips->Show(Content()->Need("CompLeft/BtnNextStep"), textKey);
    };
    const auto [top, pants, shoes] = BlankDefaultClothing;
    // One complaint at a time: first the task's parts, then top and pants, then shoes.
    if (!_isCompleteTask) {
        PlaySound(SoundEffect::DUTaskUncompleted);
        Content()->Need<DUTaskMandatoryPartsContent>("CompLeft/CompMandatoryParts")->ShowUncompleteTips();
        co_return;
    }
    if (Wears(top) || Wears(pants)) co_return refuse("DRESSUP_TASK_TOP_AND_PANTS_NEED");
    if (Wears(shoes)) co_return refuse("DRESSUP_TASK_SHOES_NEED");
    // Lives to the end of the coroutine, and so through the opening of the show.
    TouchHold hold;
    DressUpTaskScoreWindowData show{HandOver(), _task};
    // She can be handed over only once. If she has left already there is nobody to show, and no
    // second show opens.
    if (!show.CharacterController) co_return;
    if (_task->IsPKTask())
        co_await Windows().Open<DressUpTaskDoubleScoreWindow>(std::move(show));
    else
        co_await Windows().Open<DressUpTaskSingleScoreWindow>(std::move(show));
}

std::shared_ptr<CharacterDressUpController> DressUpTaskWardrobeWindow::HandOver() {
    // The effects hang in this window's own graphs and do not go with her, so they are turned off
    // first.
    HideEffects();
    return _characterHolder->Detach() ? _character : nullptr;
}

Task<> DressUpTaskWardrobeWindow::ResetUI() {
    // The order matters: the refresh reads the new figure, and the list needs a new controller
    // because its old one still holds the figure that left.
    co_await BuildCharacter();
    RefreshTaskStatus();
    co_await _skinList->SetDressUpTargetType(std::make_shared<DUTaskSkinListController>(_character));
}

Task<> DressUpTaskWardrobeWindow::OnDressUpShopButtonClick() {
    DressUpShopWindowData shop{.OpenDressUpShopWindowType = OpenDressUpShopWindowType::DressUpTask};
    // A copy of its own, since the iterator found below points into it.
    const std::vector<MandatoryPart> parts = _task->Parts();
    const auto missing = std::ranges::find_if(parts, [this](const MandatoryPart& part) { return !IsFinished(part); });
    // The shop opens at the first demand not yet met: for missing shoes, tab 7 is turned into the
    // name of that shop group. With nothing missing the field keeps its default.
    if (missing != parts.end())
        shop.DefaultDisplayGroup =
            EnumName(static_cast<DressUpShopSkinGroup>(DUTaskSkinListController::TabOf(missing->Category)));
    co_await Windows().Open<DressUpShopWindow>(std::move(shop));
    HideEffects();
}

// Effects

void DressUpTaskWardrobeWindow::HideEffects() {
    // Only turned off, not destroyed: ShowPutOnEffect uses the same objects again.
    for (const auto& effect : {_clothingEffect, _ornamentsEffect})
        if (effect) effect->SetActive(false);
}

Task<> DressUpTaskWardrobeWindow::ShowPutOnEffect(const SkinEntry* entry) {
    if (!entry || !entry->IsClothing()) co_return;
    const bool isOrnament = entry->Group == static_cast<int>(ClothingSkinGroup::Ornaments);
    // A reference to the member, so an effect created below is kept for the next piece.
    Handle<SceneObject>& effect = isOrnament ? _ornamentsEffect : _clothingEffect;
    if (!effect)
        effect = co_await ToolkitUtils::CreateObjectToGGraph(
            DressUpShared::EffectPath(isOrnament ? "Effect_OrnamentsEffect" : "Effect_ClothingEffect"),
            Content()->Need<UIGraph>(isOrnament ? "OrnamentsEffectNode" : "ClothingEffectNode"), 100);
    if (!effect) co_return;
    effect->SetActive(false);  // and on again: from its beginning
    effect->SetActive(true);
    if (isOrnament)
        DressUpShared::PlayOrnamentsEffect(effect, entry->Category, _character->CheckIsHaveHandBag(),
                                           _character->CheckIsHaveLongSleeved());
}

Task<> DressUpTaskWardrobeWindow::NextStepButtonEffect(bool isShown) {
    auto place = Content()->Need<UIGraph>("CompLeft/BtnNextStep/GraphEffect_Up");
    // The graph's visibility serves as the memory of the last state. Sound and animation thus come
    // only when the button turns ready, not with each change of clothes.
    if (place->IsVisible() == isShown) co_return;
    place->SetVisible(isShown);
    if (!isShown) co_return;
    PlaySound(SoundEffect::DUTaskCompleted);
    // Created the first time only; later it is just played again.
    if (!_completedEffect) {
        auto effect = co_await ToolkitUtils::CreateObjectToGGraph(DressUpShared::EffectPath("Effect_OrnamentsEffect"),
                                                                  place, 100);
        if (effect) _completedEffect = effect->GetInChildren<SkeletalAnimation>();
    }
    if (_completedEffect) _completedEffect->PlaySkeletonAnim("idle", false);
}

void DressUpTaskWardrobeWindow::OnShown() {
    Window::OnShown();
    GuideManager::Instance().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"DressUpTaskWardrobeWindow"});
}

void DressUpTaskWardrobeWindow::CustomizeHide() {
    // The window is passed as an argument and not captured: arguments live on in the coroutine,
    // while captures would be gone with the lambda after this statement.
    [](Handle<DressUpTaskWardrobeWindow> window) -> Task<> {
        co_await Milliseconds(500);  // until the show covers it
        // The window may have been closed in the meantime, hence the check. The qualified name
        // calls the base class's Hide directly.
        if (window) window->UIWindow::Hide();
    }(this)
                                                        .Detach();
}

}  // namespace Game

/*
 * Fills the small styling components from a task's data: localized words, icons, colours and the
 * pages that stand for a state. Lists are returned and refilled, and a mandatory part starts as
 * not finished until UpdateMandatoryPartFinishedStatus finds its item and marks it. The reward's
 * closer look is steered by two transitions and a timer, so its methods stop what an earlier call
 * has left running.
 */
#include "Game/DressUpTask/UI/DUTaskRequirements.h"

#include <algorithm>

#include "Engine/Core/Task.h"
#include "Engine/Data/Colors.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/DelayCallUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(DUTaskMandatoryPartsItem);
UI_CLASS(DUTaskMandatoryPartsContent);
UI_CLASS(DUTaskClothingLabelItem);
UI_CLASS(DUTaskPreferenceStyleContent);
UI_CLASS(DUTaskSkinRewardInfo);
UI_CLASS(DUTaskAvatar);

// The enum's own name becomes part of the key: a colour named Red is looked up as
// DRESSUP_TASK_CLOTHES_COLOR_RED. Renaming such a value therefore needs a matching text key.
static std::string WordFor(const std::string& key, const std::string& name) {
    return StringUtils::GetLocalizedString(key + ToUpper(name));
}

// What must be worn

void DUTaskMandatoryPartsItem::SetData(MandatoryPart part, DUTaskWindowType window, Handler onClick) {
    _mandatoryPart = std::move(part);
    Need("LoaderCategory")->SetIcon(_mandatoryPart.CategoryIcon());
    SelectPage("Type", _mandatoryPart.IsAny() ? "Any" : "Color");
    if (!_mandatoryPart.IsAny()) Need("LoaderColor")->SetIcon(_mandatoryPart.ColorIcon());
    SetFinishedStatus(false);
    SetTouchable(onClick != nullptr);
    // The handler receives the category as it stands in the part, while texts and comparisons use
    // the converted one.
    OnClick.Set(*this, [this, onClick] {
        if (onClick) onClick(_mandatoryPart.Category);
    });
    if (window == DUTaskWindowType::Wardrobe) Need("TextDes")->SetText(GetDescribe());
}
void DUTaskMandatoryPartsItem::SetFinishedStatus(bool isFinished) {
    SelectPage("FinishedStatus", isFinished ? "Finished" : "NotFinished");
}
std::string DUTaskMandatoryPartsItem::GetDescribe() const {
    return StringUtils::GetLocalizedString(
        "DRESSUP_TASK_COLOR_AND_PIECE", WordFor("DRESSUP_TASK_CLOTHES_COLOR_", EnumName(_mandatoryPart.Value)),
        WordFor("DRESSUP_TASK_", DressUpTaskHelper::CategoryConversion(_mandatoryPart.Category)));
}
// Categories are compared after conversion, so two that convert to the same one match if the
// colour is equal too.
bool DUTaskMandatoryPartsItem::IsSameRequirements(const MandatoryPart& part) const {
    using DressUpTaskHelper::CategoryConversion;
    return part.Value == _mandatoryPart.Value &&
           CategoryConversion(part.Category) == CategoryConversion(_mandatoryPart.Category);
}

void DUTaskMandatoryPartsContent::SetData(const std::vector<MandatoryPart>& parts, DUTaskWindowType window,
                                          DUTaskMandatoryPartsItem::Handler onClick) {
    auto list = Need<UIList>("ListMandatoryParts");
    list->ReturnAll();
    for (const MandatoryPart& part : parts)
        list->AddItem().As<DUTaskMandatoryPartsItem>()->SetData(part, window, onClick);
    Need("Free")->SetVisible(parts.empty());
    if (window != DUTaskWindowType::Wardrobe) return;
    // In the wardrobe, three parts get a gap of 46 and a height of 435; four get 35 and 490. Other
    // windows keep their layout.
    const bool isLong = parts.size() >= 4;
    list->SetGaps({list->Gaps().X, isLong ? 35.0f : 46.0f});
    SetHeight(isLong ? 490 : 435);
    list->EnsureBounds();
}
// Marks the first item that matches. An empty list is passed over silently, but a filled one
// without the part is logged as an error.
void DUTaskMandatoryPartsContent::UpdateMandatoryPartFinishedStatus(const MandatoryPart& part, bool isFinished) {
    auto items = Need<UIList>("ListMandatoryParts")->ChildrenOf<DUTaskMandatoryPartsItem>();
    if (items.empty()) return;
    auto item = std::ranges::find_if(items, [&](const auto& each) { return each->IsSameRequirements(part); });
    if (item != items.end()) return (*item)->SetFinishedStatus(isFinished);
    Logger::Error(Format("DUTaskMandatoryPartsContent 没有找到显示的部件要求 Category = {0}， Color = {1}",
                         part.Category, EnumName(part.Value)));
}
void DUTaskMandatoryPartsContent::ShowUncompleteTips() {
    Transition("ShowUncompleteTips").Play();
}

// Styles and labels

void DUTaskClothingLabelItem::SetData(SkinLable label) {
    Need("TextTitle")->SetText(GetLableLanguage(label));
    Need("ImageBg")->SetTint(GetLableColor(label));
}
void DUTaskClothingLabelItem::SetData(const ClothingEntry* clothing) {
    SetVisible(clothing && !clothing->Labels.empty());
    if (IsVisible()) SetData(clothing->Labels.front());
}
std::string DUTaskClothingLabelItem::GetLableLanguage(SkinLable label) {
    return WordFor("CHARM_STYLE_", EnumName(label));
}
Color DUTaskClothingLabelItem::GetLableColor(SkinLable label) {
    // Indexed by the label's number, so the order must follow SkinLable. There are 31 colours: a
    // number of 31 or more takes the first, and so does a negative one, which turns huge as
    // size_t. Each string must be readable, since the result is dereferenced unchecked.
    static constexpr const char* Colors[] = {
        "#f2c9a9", "#e6d2f6", "#aac9c4", "#b6e3e8", "#cfdff7", "#d6e6b0", "#92d8f6", "#f5a5b4",
        "#9cbddd", "#d8cdad", "#a7cdb3", "#d3d5dc", "#cbe2b4", "#ce9a81", "#ffb799", "#d5bfb3",
        "#c4b3f3", "#b6b3c6", "#b5d29d", "#cfc2d6", "#9be3f5", "#ffd9c6", "#e6e1e7", "#cdd8f9",
        "#a0a0a0", "#ffe391", "#d8cdad", "#bbc2c7", "#efb4a4", "#c2d8dd", "#ffd7e0"};
    const auto index = static_cast<size_t>(label);
    return *ReadColor(Colors[index < std::size(Colors) ? index : 0]);
}

// Empty input only hides the list; its old items stay until the next filled call. The height is
// taken after EnsureBounds, so that it fits the new items.
template <class Item>
static void Fill(Handle<UIList> list, const auto& values) {
    list->SetVisible(!values.empty());
    if (values.empty()) return;
    list->ReturnAll();
    for (auto value : values) list->AddItem().As<Item>()->SetData(value);
    list->EnsureBounds();
    list->SetHeight(list->ContentBounds().Height);
}
void DUTaskPreferenceStyleContent::SetData(const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels) {
    Fill<DUTaskClothingStyleItem>(Need<UIList>("ListStyle"), styles);
    Fill<DUTaskClothingLabelItem>(Need<UIList>("ListLable"), labels);
    EnsureBounds();
}

// A reward's closer look

void DUTaskSkinRewardInfo::Show(const SkinEntry* skin, Handle<UIObject> target) {
    // A second call for the same target while visible changes nothing, and doesn't prolong the
    // three seconds either.
    if (!skin || !target || (IsVisible() && _target == target)) return;
    // Stopped before the new state is set, because the end of a running Hide clears _target and
    // makes this invisible.
    Transition("Hide").Stop();
    Need("LoaderIcon")->SetIcon(skin->IconUrl());
    SelectPage("Rarity", skin->Rarity);
    // The target's corner, in the parent's coordinates, is moved back by the pivot and down by
    // half the target's height. With a corner at (200, 100), a size of 300 by 120, a pivot of 0.5
    // and a target 80 high, this gives (50, 80).
    const Vec2 place = target->ToOther({}, *Parent());
    SetPosition({place.X - Width() * Pivot().X, place.Y - Height() * Pivot().Y + target->Height() * 0.5f});
    SetVisible(true);
    _target = target;
    Transition("Show").Play();
    // The timer of an earlier target would otherwise close this one too soon.
    _autoHide.Kill();
    constexpr float DelayHideTime = 3;
    _autoHide = Tween::Delay(DelayHideTime, [this] { Hide(); }, *this);
    _isShowing = true;
}
// Calls while nothing is being shown end here, so the transition isn't played again.
void DUTaskSkinRewardInfo::Hide() {
    if (!std::exchange(_isShowing, false)) return;
    _autoHide.Kill();
    Transition("Show").Stop();
    Transition("Hide").Play([this] {
        _target = nullptr;
        SetVisible(false);
    });
}
// Also clears _target at once, without waiting for a transition to end, so the next Show starts
// afresh.
void DUTaskSkinRewardInfo::ImmediatelyHide() {
    _autoHide.Kill();
    Transition("Show").Stop();
    Transition("Hide").Stop();
    _target = nullptr;
    _isShowing = false;
    SetVisible(false);
}

// The client, or the player herself

void DUTaskAvatar::Place(AvatarPosition position, bool isSelf) {
    Need("CompAvatarBase")->SetVisible(!isSelf);
    Need("GraphAvatar")->SetVisible(isSelf);
    SelectPage("AvatarPosition", EnumName(position));
}
void DUTaskAvatar::SetNpcAvatar(AvatarPosition position, const DressUpTaskData& task) {
    Place(position, false);
    const DressUpDailyTaskData* daily = task.AsDressUpDailyTaskData();
    const DressUpTaskNpcEntry* client = daily ? daily->NpcEntry() : nullptr;
    const DressUpTaskEntry* entry = task.TaskEntry();
    const bool isRole = entry && entry->IsRole();
    auto loader = Need("CompAvatarBase/LoaderAvatar");
    // The daily task's client comes first, then the task entry's portrait, and with neither the
    // icon is empty.
    loader->SetIcon(client ? client->AvatarUrl() : entry ? entry->NpcAvatarUrl() : "");
    loader->SetScale(isRole ? 1 : 1.2f);
    loader->SetY(isRole ? 0 : -5);
}
Task<> DUTaskAvatar::SetSelfAvatar(AvatarPosition position) {
    Place(position, true);
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("GraphAvatar"));
    avatar->HideAvatarFrame();
    avatar->SetMaskRadius(128);
    co_await avatar->SetSelfAvatar(true);
}

}  // namespace Game

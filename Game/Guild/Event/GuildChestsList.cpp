#include "Game/Guild/Event/GuildChestsList.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

UI_CLASS(GuildChestsList);
UI_CLASS(GuildChestsListItem);

static constexpr float MoveSeconds = 0.5f, Aside = 0.7f;

static Handle<GuildChestsProfile> Event() {
    return Profile<GuildChestsProfile>();
}

// A door

void GuildChestsListItem::Constructed() {
    UIButton::Constructed();
    OnClick.Set(this, [this] { OnTouched(); });
}

Task<> GuildChestsListItem::Initialize(StageReward stage) {
    _stage = std::move(stage);
    Handle<SceneObject> chest = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/GuildEvent/Prefab/Chest.prefab", Need<UIGraph>("Door/GraphChest"), 100);
    if (chest) _doors = chest->GetInChildren<SkeletalAnimation>(true);
    if (_doors) _doors->PlaySkeletonAnim(Format("box{0}_idle", _stage.Stage), true);
}

void GuildChestsListItem::ShowScore(int score) {
    Need("Door/TextScore")->SetText(Format("{0}/{1}", std::min(score, _stage.Requirement), _stage.Requirement));
    SelectPage("State", _isOpen ? "Open" : score >= _stage.Requirement ? "Full" : "Closed");
}

void GuildChestsListItem::ChangeSize(float size, bool isAnimated) {
    auto door = Need("Door");
    SetTouchable(size >= 1);
    if (!isAnimated) return door->SetScale(size);
    Tween::FromTo<float>(door.Life(), door->Scale().X, size, MoveSeconds, [door](float now) { door->SetScale(now); });
}

// The four hinges hum a chord.
Task<> GuildChestsListItem::Open() {
    static constexpr float Tones[] = {1, 1.26f, 1.5f, 2};
    _isOpen = true;
    SelectPage("State", "Open");
    PlaySound(SoundEffect::OpenDoor,
              {.Pitch = Tones[std::clamp(_stage.Stage - 1, 0, static_cast<int>(std::size(Tones)) - 1)]});
    if (_doors) co_await PlayAndWait(_doors, Format("box{0}_work", _stage.Stage));
    SetOpen();
}

void GuildChestsListItem::SetOpen() {
    _isOpen = true;
    SelectPage("State", "Open");
    if (_doors) _doors->PlaySkeletonAnim(Format("box{0}_open", _stage.Stage), true);
    ShowPet().Detach();
}

// Somebody has been in there for a while, and liked it.
Task<> GuildChestsListItem::ShowPet() {
    constexpr int ItsDoor = 3;
    constexpr float PetUnits = 88;
    if (_stage.Stage != ItsDoor || _pet) co_return;
    _pet = co_await PetDressUpController::Create(Config<PetConfig>().AllEntries().front().Id,
                                                 Need<UIGraph>("Door/PetPlace"), PetUnits);
}

void GuildChestsListItem::OnTouched() {
    Messages().DispatchMessage(MessageKey::GuildCenterWnd_ShowActivityRewardBubble, _stage.RewardsList, this, Vec2{});
}

// The cupboard

void GuildChestsList::Constructed() {
    Need("BtnLeft")->OnClick.Set(this, [this] { CenterOn(_current - 1, true); });
    Need("BtnRight")->OnClick.Set(this, [this] { CenterOn(_current + 1, true); });
}

// An empty place at each end lets the first and the last door stand in the middle.
Task<> GuildChestsList::Initialize() {
    auto list = Need<UIList>("List/List");
    list->RemoveAll(true);
    _doors.clear();
    list->AddItem()->SetAlpha(0);
    std::vector<Task<>> building;
    for (const StageReward& stage : Event()->StageRewards) {
        _doors.push_back(list->AddItem().As<GuildChestsListItem>());
        building.push_back(_doors.back()->Initialize(stage));
    }
    list->AddItem()->SetAlpha(0);
    for (const Task<>& one : building) co_await one;
    const int opened = std::min(Event()->LocalClaimedStage, static_cast<int>(_doors.size()));
    for (int door = 0; door < opened; ++door) _doors[static_cast<size_t>(door)]->SetOpen();
    ShowScore(Event()->LocalGuildScore);
    ShowLight();
    CenterOn(opened, false);
}

void GuildChestsList::ShowScore(int score) {
    Need("TextScore")->SetText(std::to_string(score));
    for (const auto& door : _doors) door->ShowScore(score);
}
void GuildChestsList::CountScore() {
    const int from = std::exchange(Event()->LocalGuildScore, Event()->RemoteGuildScore);
    const int to = Event()->LocalGuildScore;
    if (from == to) return;
    Event()->SaveToCache();
    Tween::FromTo<int>(*this, from, to, MoveSeconds, [this](int score) { ShowScore(score); }).SetEase(Ease::Linear);
}

// Each opened door lets more light in.
void GuildChestsList::ShowLight() {
    const float share =
        _doors.empty() ? 0 : static_cast<float>(Event()->LocalClaimedStage) / static_cast<float>(_doors.size());
    Handle<UIObject> light = Need("Light");
    Tween::FromTo<float>(light.Life(), light->Alpha(), std::min(share, 1.0f), 1,
                         [light](float now) { light->SetAlpha(now); });
}

void GuildChestsList::CenterOn(int door, bool isAnimated) {
    if (_doors.empty()) return;
    _current = std::clamp(door, 0, static_cast<int>(_doors.size()) - 1);
    auto list = Need<UIList>("List/List");
    const Handle<GuildChestsListItem>& middle = _doors[static_cast<size_t>(_current)];
    list->Scroll()->SetX(middle->X() + (middle->Width() - list->Width()) / 2, isAnimated);
    for (const auto& one : _doors) one->ChangeSize(one == middle ? 1 : Aside, isAnimated);
    ShowArrows();
}
void GuildChestsList::ShowArrows() {
    Need("BtnLeft")->SetVisible(_current > 0);
    Need("BtnRight")->SetVisible(_current + 1 < static_cast<int>(_doors.size()));
}

Task<> GuildChestsList::OpenNext(std::shared_ptr<CommonRewardWindowData> look) {
    const int next = Event()->LocalClaimedStage;
    const Handle<GuildChestsListItem> door = _doors.at(static_cast<size_t>(next));
    const Granted goods = Event()->OpenNextChest();
    {
        TouchHold hold;
        if (_current != next) {
            CenterOn(next, true);
            co_await Seconds(MoveSeconds);
        }
        ShowLight();
        co_await door->Open();
    }
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->BoxSkeletonType = BoxSkeletonType::GuildChests;
    look->BoxRank = static_cast<BoxRank>(next + 1);
    look->GiftBoxEnterPos = door->ToRoot(Vec2{});
    look->GiftBoxEnterScale = 0.4f;
    co_await ShowUntilClosed(goods, std::move(look));
    CenterOn(next + 1, true);
}

}  // namespace Game

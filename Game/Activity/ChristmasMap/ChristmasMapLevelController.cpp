/*
 * Brings the road of lanterns to life: it lays the path, shows each level's state, answers touches
 * and plays the ride from the hut back to the first lantern. Init must come first, since it
 * collects the lanterns and sorts them by level; numbering, path and ride all rely on that order.
 * States are read from the shared profile through Progress. A touch on the road is matched to a
 * lantern by the controller, while the lantern's own pointer events only change its size.
 */
#include "Game/Activity/ChristmasMap/ChristmasMapLevelController.h"

#include <algorithm>

#include "Engine/Data/Numbers.h"
#include "Engine/Stage/PointerTarget.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/ChristmasMap/ChristmasMapWindow.h"
#include "Game/Activity/ChristmasMap/ChristmasSceneController.h"
#include "Game/Activity/ChristmasMap/MapScenery.h"
#include "Game/Activity/ChristmasMap/RoadIsClosed.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

REGISTER_CLASS(ChristmasMapLevelItem);
REGISTER_CLASS(ChristmasMapLevelController);
REGISTER_CLASS(ChristmasMapGiftBox);

static Handle<ChristmasMapProfile> Progress() {
    return Profile<ChristmasMapProfile>();
}

// A lantern

void ChristmasMapLevelItem::OnCreate() {
    // Reads the digits after the last underscore, so "Lantern_562908001" gives 562908001. Without
    // an underscore the whole name is tried, and a name that yields no number gives level 0.
    LevelId = ReadInt(Name().substr(Name().rfind('_') + 1)).value_or(0);
    constexpr float Pressed = 0.8f;
    auto touch = GetObject().GetOrAdd<PointerTarget>();
    // Only the lantern that is next shrinks under the finger; letting go sets the full size for
    // any of them.
    touch->Down.Add(this, [this](const Pointer&) {
        if (IsNext()) GetObject().SetLocalScale(Pressed);
    });
    touch->Up.Add(this, [this](const Pointer&) { GetObject().SetLocalScale(1); });
}

bool ChristmasMapLevelItem::IsNext() const {
    const auto* level = Progress()->GetLevelStatus(LevelId);
    return level && level->Status == LevelStatusType::Unlocked;
}

void ChristmasMapLevelItem::Init(int number) {
    const auto* level = Progress()->GetLevelStatus(LevelId);
    // A level the profile doesn't know is shown as locked.
    const LevelStatusType status = level ? level->Status : LevelStatusType::Lock;
    LevelText->Text = std::to_string(number);
    TrySetActive(LevelText->Owner(), status != LevelStatusType::Lock);
    // The button and the lamp take turns: an unlocked level shows the button, a locked or passed
    // one the lamp. The number is hidden only while the level is locked.
    TrySetActive(ButtonAnim, status == LevelStatusType::Unlocked);
    TrySetActive(Lamp->Owner(), status != LevelStatusType::Unlocked);
    ShowLit(status == LevelStatusType::Passed);
}

void ChristmasMapLevelItem::ShowLit(bool isLit) {
    Lamp->Sprite = isLit ? PassedSprite : LockedSprite;
    TrySetActive(Glow, isLit);
}

void ChristmasMapLevelItem::OnClick() {
    if (!IsNext()) return;
    PlaySound(SoundEffect::ClickButton);
    // Asked at each click, because the event can end while the player is still on the map.
    if (Progress()->GetEndRemainTime() <= 0) return TellThatRoadIsClosed(GoBackToTown);
    UIWindowHelper::OpenLevelSelectWindow(LevelId, LevelType::Activity);
}

void ChristmasMapLevelItem::Kindle() {
    constexpr float Dark = 0.5f;
    // Init has already shown a passed level as lit, so the lamp is put out again for half a second
    // before it lights up with sound and sparks.
    ShowLit(false);
    Tween::Delay(
        Dark,
        [this] {
            ShowLit(true);
            PlaySound(SoundEffect::FlyGold1);
            Flare();
        },
        this);
}

void ChristmasMapLevelItem::Flare() {
    constexpr float Grown = 1.25f, Seconds = 0.6f;
    // Switched off first, so that sparks still active from an earlier flare are activated afresh.
    TrySetActive(Sparks, false);
    TrySetActive(Sparks, true);
    Tween::FromTo<float>(this, Grown, 1, Seconds, [this](float scale) { GetObject().SetLocalScale(scale); });
}

// The road

void ChristmasMapLevelController::Init(ChristmasSceneController& scene) {
    _sceneController = &scene;
    // Comes before anything is read from the progress, so hut, road and lanterns all show the
    // state after the check.
    Progress()->CheckReset();
    _levelItems = GetObject().GetAllInChildren<ChristmasMapLevelItem>();
    // The order of the road: front and back are its two ends, and neighbours in the list are
    // joined by a path.
    std::ranges::sort(_levelItems, {}, [](const auto& item) { return item->LevelId; });
    Fingers::Tap().Add(this, &ChristmasMapLevelController::OnFingerUp);
    Hut->PlaySkeletonAnim(Progress()->IsClaimedFinalRewrad ? "received" : "idle", true);
    LayRoad();
    InitLevels();
    CheckMoveCamara();
}

void ChristmasMapLevelController::InitLevels() {
    const int last = Progress()->GetMaxShowLevelId();
    for (const auto& item : _levelItems) {
        // Numbers count from the first lantern: if that is 562908001, level 562908003 shows 3.
        item->Init(GetLevelCountById(item->LevelId));
        // Lanterns beyond the last level to be shown are hidden but stay in the list, so the road
        // is still laid to them.
        if (item->LevelId > last) item->GetObject().SetActive(false);
    }
}

void ChristmasMapLevelController::LayRoad() {
    constexpr int Steps = 5, PathOrder = 10;
    auto lay = [this](Vec2 place, float turn, const std::shared_ptr<Sprite>& sprite, int order) {
        Handle<SceneObject> piece = SceneObject::Create("Step", Owner());
        piece->SetPosition(place);
        piece->SetLocalRotation({0, 0, turn});
        auto look = piece->Add<SpriteRenderer>();
        look->Sprite = sprite;
        look->SortingOrder = order;
    };
    for (size_t i = 0; i + 1 < _levelItems.size(); ++i) {
        const Vec2 from = _levelItems[i]->GetObject().Position().XY(),
                   to = _levelItems[i + 1]->GetObject().Position().XY();
        // The angle from one lantern to the next, turned from radians into degrees for the
        // rotation.
        const float turn = std::atan2(to.Y - from.Y, to.X - from.X) * 57.2958f;
        // Footprints lead on from a passed lantern, so they reach as far as the one after it.
        const bool isWalked = Progress()->GetLevelStatus(_levelItems[i]->LevelId)->Status == LevelStatusType::Passed;
        for (int step = 0; step < Steps; ++step) {
            // The half step keeps the pieces off the lanterns: between 0 and 100 they lie at 10,
            // 30, 50, 70 and 90.
            const Vec2 place = Lerp(from, to, (static_cast<float>(step) + 0.5f) / Steps);
            lay(place, turn, Path, PathOrder);
            if (isWalked) lay(place, turn, Footprints, PathOrder + 1);
        }
    }
}

Handle<ChristmasMapLevelItem> ChristmasMapLevelController::GetLevelItem(int levelId) const {
    auto found = std::ranges::find_if(_levelItems, [=](const auto& item) { return item->LevelId == levelId; });
    return found == _levelItems.end() ? nullptr : *found;
}

Vec3 ChristmasMapLevelController::CurrentPosition() const {
    Handle<ChristmasMapLevelItem> current = GetLevelItem(Progress()->GetLastPassedLevelId());
    // If no lantern has the last passed level, the result is a default Vec3.
    return current ? current->GetObject().Position() : Vec3();
}
void ChristmasMapLevelController::CheckMoveCamara() {
    _sceneController->CamaraMoveTo(CurrentPosition(), 0).Detach();
    MapScenery::Settle();
}

void ChristmasMapLevelController::OnFingerUp(Finger& finger) {
    // A second finger on the screen means this is no tap on a lantern, and while touch is disabled
    // nothing on the road answers.
    if (!UITouchController::IsEnabled() || Fingers::Count() > 1) return;
    // Both ends of the touch count, so a finger that slides from a button onto the road, or the
    // other way, opens no level.
    if (finger.StartedOverUI() || finger.IsOverUI()) return;
    if (auto item = FindTouched<ChristmasMapLevelItem>(*Camera::Main(), finger.Position())) item->OnClick();
}

void ChristmasMapLevelController::KindleNewLantern() {
    // A level without a lantern gives an empty handle, and then nothing is lit.
    if (Handle<ChristmasMapLevelItem> lit = GetLevelItem(Progress()->TakeNewlyPassed())) lit->Kindle();
}

// The hut

Task<> ChristmasMapLevelController::CheckClaimFinalReward() {
    if (!Progress()->CanClaimFinalReward()) co_return;
    // Claimed before the first wait; the ride and the reward window after it only show what has
    // been granted.
    Granted present = Progress()->ClaimFinalReward(std::string(SharedConsts::SceneNameChristmasMap));
    TouchHold hold;
    co_await Seconds(0.5f);
    co_await GlideToHarbour();
    auto data = std::make_shared<CommonRewardWindowData>();
    data->IsShowGiftBox = false;
    co_await RewardHelper::Show(present, data);
}

Task<> ChristmasMapLevelController::GlideToHarbour() {
    constexpr float ToHut = 1.2f, Down = 10;
    constexpr int Tones = 9;
    // Holds touch on its own account, since the ride is also started from the gift box, where no
    // caller does so.
    TouchHold hold;
    Handle<ChristmasMapWindow> display = Windows().FindUIView<ChristmasMapWindow>();
    if (display) display->HideByDialogue();
    co_await _sceneController->CamaraMoveTo(Hut->GetObject().Position(), ToHut);
    for (const auto& host : Hosts) host->PlaySkeletonAnim("Veryhappy", true);
    PlaySound(SoundEffect::OpenDoor);
    co_await PlayAndWait(Hut, "open");
    Hut->PlaySkeletonAnim("received", true);
    // Kept instead of awaited, so that the loop below can run frame by frame beside the moving
    // camera.
    Task<> glide = _sceneController->CamaraMoveTo(_levelItems.front()->GetObject().Position(), Down);
    // Each lantern greets whoever passes it.
    for (size_t next = _levelItems.size(); !glide.IsDone(); co_await NextFrame())
        while (next > 0 && _levelItems[next - 1]->GetObject().Position().X > Camera::Main()->Center().X) {
            _levelItems[--next]->Flare();
            // Nine sounds in turn, from Combo0 upward: index 39 plays the one 3 above it, index 36
            // Combo0 itself, and index 35 starts again from 8 above.
            PlaySound(static_cast<SoundEffect>(static_cast<int>(SoundEffect::Combo0) + static_cast<int>(next) % Tones));
        }
    for (const auto& host : Hosts) host->PlaySkeletonAnim("idle", true);
    // The window hidden at the start comes back only if it was found then and its handle still
    // holds.
    if (display) display->ShowByDialogue();
}

// Pressing and clicking serve different times: until the final reward is claimed a press shows the
// prize, afterwards a click plays the ride again.
void ChristmasMapGiftBox::OnCreate() {
    auto touch = GetObject().GetOrAdd<PointerTarget>();
    touch->Down.Add(this, [](const Pointer& finger) { ShowPrize(finger.World); });
    touch->Click.Add(this, [this](const Pointer&) { ShowRoadAgain(); });
}

void ChristmasMapGiftBox::ShowPrize(Vec2 place) {
    auto display = Windows().FindUIView<ChristmasMapWindow>();
    // The prize is drawn by the map's window, so without that window the press does nothing.
    if (display && !Progress()->IsClaimedFinalRewrad) display->ShowPrize(place);
}
void ChristmasMapGiftBox::ShowRoadAgain() const {
    if (UITouchController::IsEnabled() && Progress()->IsClaimedFinalRewrad) Road->GlideToHarbour().Detach();
}

}  // namespace Game

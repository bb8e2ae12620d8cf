/*
 * Shows one pan's lane and plays its part of the race. SetBoat must come first, since it fills in
 * the id, the rank and the two skeletons that the other steps use. In a new race it leaves them
 * hidden, and ShowPlayerInformation, ShowBoatAnim and ShowBoxAnim bring them out. Later SailTo
 * moves the pan, and PlayBoatStop or PassFinish ends its sailing loop. The rank decides which
 * prize the box shows and tells, and SetRank swaps it when the place changes.
 */
#include "Game/Activity/Sailing/SailingTrack.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Sailing/HarbourScene.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(SailingTrack);

// Added to the resting x of a pan that is over the line. SetBoat and PassFinish share it, so a
// lane that is built again puts the pan where the motion left it.
static constexpr float BeyondFinish = 250;

static void Wear(const Handle<SkeletalAnimation>& motion, const std::string& skin) {
    if (!motion) return;
    Handle<Skeleton> skeleton = motion->SkeletonAnimation();
    skeleton->Skin = skin;
    skeleton->Restart();
}

// The resting x is read before anything moves the graph. Both finish positions are counted from
// it, so reading it later would add the offset twice.
void SailingTrack::Constructed() {
    _race = Profile<SailingProfile>();
    _bar = Need<UIProgressBar>("progress_boat");
    _player = Need<UIComponent>("PlayerInformation");
    _course = _bar->Need<UIComponent>("grip");
    _boatPlace = _course->Need<UIGraph>("graph_boat");
    _boatRest = _boatPlace->X();
    _boxPlace = Need<UIGraph>("comp_box/graph_box");
    Need("comp_box")->OnClick.Set(this, [this](UIEvent&) { TellPrize(); });
}

// As the player last saw it

Task<> SailingTrack::SetBoat(SailingPlayerData boat, int lane, int rank) {
    const SailingInfo& race = _race->EventParameters;
    // Read once, before the first wait, so that the whole lane is built one way even if the flag
    // changes while the skeletons load.
    const bool isNew = _race->IsNewTurn;
    _id = boat.Id;
    _rank = rank;
    _player->Need("text_name")->SetText(boat.IsSelf ? StringUtils::GetLocalizedString("GUILD_TITLE_YOU") : boat.Name);
    _player->SelectPage("IsSelf", boat.IsSelf ? "True" : "False");
    _player->SetScale(isNew ? 0.0f : 1.0f);
    _course->Need<UIComponent>("ScoreBubble")->SelectPage("IsSelf", boat.IsSelf ? "True" : "False");
    _course->Need("ScoreBubble")->SetScale(isNew ? 0.0f : 1.0f);
    _bar->SetMin(race.StartLevel);
    _bar->SetMax(race.TargetLevel);
    // Goes by what the player has seen, not by the current score. With a target of 60, a pan last
    // seen at 57 still lies on the course although it has reached 60, so its finish can be played.
    const bool hasFinished = boat.LastShowScore >= race.TargetLevel;
    SetProgress(boat.LastShowScore);
    _boatPlace->SetX(_boatRest + (hasFinished ? BeyondFinish : 0));
    _course->Need("ScoreBubble")->SetVisible(!hasFinished);
    _boxPlace->SetVisible(!hasFinished && HasPrize());
    ShowAvatar(boat).Detach();

    // Lane 0 gets 66 and lane 4 gets 78; the prize's 54 stays below them all.
    const float nearer = 66 + 3 * static_cast<float>(lane);  // lanes lie one behind the other
    _boat = co_await HarbourScene::Put("Boat", _boatPlace, nearer);
    Wear(_boat, Format("pan{0}", boat.IsSelf ? 0 : lane));
    _box = co_await HarbourScene::Put("Prize", _boxPlace, 54);
    if (_boat) isNew ? _boat->GetObject().SetActive(false) : void(_boat->PlaySkeletonAnim("idle", true));
    if (_box) isNew ? _box->GetObject().SetActive(false) : ShowBox();
}

// Takes its own copy of the boat, because the task is detached and may still be loading the
// picture when SetBoat's data is gone.
Task<> SailingTrack::ShowAvatar(SailingPlayerData boat) {
    Handle<UIObject> place = _player->Need("graph_avatar");
    if (auto old = _player->Find("Avatar")) old->Dispose();  // lanes are used again
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetName("Avatar");
    avatar->SetParent(place);
    avatar->HideAvatarFrame();
    if (boat.IsSelf)
        co_await avatar->SetSelfAvatar();
    else
        co_await avatar->SetAvatar(boat.Id, boat.AvatarUrl);
}

// The bar takes fractions so that it glides, while the bubble and the profile get whole levels:
// 47.8 is shown and noted as 47. As each step is noted, a motion that is cut short leaves the last
// level the player really saw.
void SailingTrack::SetProgress(double score) {
    _bar->SetValue(score);
    const int shown = static_cast<int>(score);
    _course->Need("ScoreBubble/text_score")->SetText(std::to_string(shown));
    _race->SetLastShowScore(_id, shown);
}

// The start of a race; each lane follows the one before it

Task<> SailingTrack::ShowPlayerInformation() {
    Transition("ShowPlayer").Play();
    // Waits only for the gap between two lanes, not for the transition to end, so the lanes
    // overlap.
    co_await Seconds(0.1);
}

Task<> SailingTrack::ShowBoatAnim() {
    if (_boat) {
        _boat->GetObject().SetActive(true);
        _boat->PlaySkeletonAnim("in", false, "idle", true);
    }
    _course->Transition("ShowBubble").Play();
    co_await Seconds(0.1);
}

Task<> SailingTrack::ShowBoxAnim() {
    // Switched on even without a prize, because SetRank may bring one to this lane later and plays
    // it on the same object. A lane without a prize then returns without a wait.
    if (_box) _box->GetObject().SetActive(true);
    if (!HasPrize() || !_box) co_return;
    Wear(_box, Format("place{0}", _rank));
    _box->PlaySkeletonAnim("in", false, "idle", true);
    co_await Seconds(0.1);
}

// On the water

Task<> SailingTrack::SailTo(int score) {
    constexpr float LevelsPerSecond = 3, LongestSeconds = 1.5f;
    // Starts from what the bar shows, so several moves in a row join up without a jump.
    const int from = static_cast<int>(_bar->Value());
    _course->Need("text_add_score")->SetText(Format("+{0}", score - from));
    _course->Transition("AddScore").Play();
    co_await PlayAndWait(_boat, "start");
    PlaySound(SoundEffect::ShipMove);
    if (_boat) _boat->PlaySkeletonAnim("loop", true);
    // A third of a second for each level, up to the limit: 2 levels take about 0.67 seconds, 5
    // would take 1.67 and are cut to 1.5.
    const float seconds = std::min(static_cast<float>(score - from) / LevelsPerSecond, LongestSeconds);
    co_await Tween::FromTo<double>(*this, from, score, seconds, [this](double value) { SetProgress(value); })
        .SetEase(Ease::QuadInOut)
        .WaitForEnd();
    // Sets the exact end, whatever fraction the last step of the tween gave.
    SetProgress(score);
}

Task<> SailingTrack::PlayBoatStop() {
    co_await PlayAndWait(_boat, "stop");
    if (_boat) _boat->PlaySkeletonAnim("idle", true);
}

Task<> SailingTrack::PassFinish() {
    _course->Need("ScoreBubble")->SetVisible(false);
    // The bar can't go past its maximum, so the graph on its grip is moved instead. The callback
    // holds the graph and not the lane, and the tween is tied to the graph's life.
    co_await Tween::FromTo<float>(_boatPlace.Life(), _boatPlace->X(), _boatRest + BeyondFinish, 1.5f,
                                  [place = _boatPlace](float x) { place->SetX(x); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
    co_await PlayBoatStop();
}

Task<> SailingTrack::Celebrate() {
    // Runs beside the prize's jump; waiting for it here would hold the jump back until the
    // fireworks were over.
    ShowFireworks().Detach();
    co_await Seconds(0.5);
    if (_box && HasPrize()) _box->PlaySkeletonAnim("jump", false);
    co_await Seconds(1.5);
    _boxPlace->SetVisible(false);  // the pan lies there now
    co_await Seconds(0.5);
}

Task<> SailingTrack::ShowFireworks() {
    PlaySound(SoundEffect::FireworksSound, {.Delay = 0.1f});
    Handle<UIGraph> place = Need<UIGraph>("firework");
    co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Sailing/Prefab/Cheer.prefab", place, 100);
    co_await Seconds(2);
    place->SetContent(nullptr);
}

// The prize of a place

bool SailingTrack::HasPrize() const {
    // Rank 0, which means no place yet, and places 4 and 5 have none.
    return _rank >= 1 && _rank <= SailingProfile::Prizes;
}

float SailingTrack::BoxSeconds(const char* animation) const {
    return _box ? _box->GetAnimationTime(animation) : 0;
}

void SailingTrack::ShowBox() {
    if (!HasPrize()) return;
    Wear(_box, Format("place{0}", _rank));
    _box->PlaySkeletonAnim("idle", true);
}

// The old prize has to leave while _rank still names it; only then does the rank change and the
// new one come in. Both waits depend on the box and not on the prize, so when two pans swap places
// 3 and 4, one lane's box leaves before the other's appears. The tip is hidden first, as it would
// still list the old prize.
Task<> SailingTrack::SetRank(int rank) {
    if (rank == _rank) co_return;
    Messages().DispatchMessage(MessageKey::Sailing_HideTips, false);
    if (HasPrize() && _box) {
        _box->PlaySkeletonAnim("out", false);
        PlaySound(SoundEffect::HideBox);
    }
    co_await Seconds(BoxSeconds("out"));
    _rank = rank;
    _boxPlace->SetVisible(HasPrize());
    if (HasPrize() && _box) {
        Wear(_box, Format("place{0}", _rank));
        _box->PlaySkeletonAnim("in", false, "idle", true);
        PlaySound(SoundEffect::ShowBox);
    }
    co_await Seconds(BoxSeconds("in"));
}

void SailingTrack::TellPrize() {
    // The rank alone isn't enough: after the finish the box is hidden while the pan keeps its
    // rank.
    if (HasPrize() && _boxPlace->IsVisible())
        Messages().DispatchMessage(MessageKey::Sailing_ShowTips, Need<UIComponent>("comp_box"),
                                   _race->GetRewards(_race->GetDifficulty(), _rank));
}

}  // namespace Game

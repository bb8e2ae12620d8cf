/*
 * Draws the course and carries the boats from the score last shown to the current one. Init comes
 * before the animations, since it fills the lanes, fences and character they work with. Scores and
 * ranks come from SailingProfile, and a lane belongs to the boat with the same index in its
 * PlayerDatas. Movements that should overlap are gathered as tasks first and awaited afterwards.
 */
#include "Game/Activity/Sailing/SailingPanel.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Sailing/HarbourScene.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingTrack.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(SailingPanel);

void SailingPanel::Constructed() {
    _race = Profile<SailingProfile>();
    Messages().RegisterMessage(MessageKey::Sailing_ShowTips, this,
                               [this](const Handle<UIComponent>& box, const std::vector<Reward>& rewards) {
                                   // ShowTips takes its arguments by value, because it goes on
                                   // after the references of the message are gone.
                                   ShowTips(box, rewards).Detach();
                               });
    Messages().RegisterMessage(MessageKey::Sailing_HideTips, this, &SailingPanel::HideTips);
}

Task<> SailingPanel::Init(Handle<HarbourScene> harbour) {
    _harbour = harbour;
    const SailingInfo& race = _race->EventParameters;
    Need("StartSign/text_start_level")->SetText(std::to_string(race.StartLevel));
    Need("EndSign/text_end_level")->SetText(std::to_string(race.TargetLevel));
    ShowCountdown(Need("Time/TextTime"), _race->EndDateTime());
    ShowReport();
    co_await InitTracks();
    for (const auto& place : ChildrenOf<UIGraph>())
        if (place->Name().starts_with("graph_fence"))
            if (auto fence = co_await HarbourScene::Put("Fence", place)) _fences.push_back(fence);
    if (auto water = co_await HarbourScene::Put("Water", Need<UIGraph>("comp_water/graph_water")))
        water->PlaySkeletonAnim("idle", true);
    _character = co_await HarbourScene::PutBen(Need<UIGraph>("graph_character"));
}

// What Ben says about it
void SailingPanel::ShowReport() {
    // Without a boat of the player's own, left is 0 and the report reads as WON.
    const SailingPlayerData* own = _race->OwnBoat();
    const int left = own ? _race->EventParameters.TargetLevel - own->CurrentScore : 0;
    // The target is the start plus NumberOfLevels, so a boat still at the start gives START. At
    // the target or past it left is 0 or less, which falls through to WON.
    const char* report = left == SailingProfile::NumberOfLevels       ? "START"
                         : left == SailingProfile::NumberOfLevels / 2 ? "HALF"
                         : left == 2                                  ? "LAST"
                         : left == 1                                  ? "ONE"
                         : left > 0                                   ? "GO"
                                                                      : "WON";
    Need("Report/text_tip")
        ->SetText(StringUtils::GetLocalizedString(std::string("SAIL_BLITZ_RALLY_REPORT_") + report, left));
}

Task<> SailingPanel::InitTracks() {
    auto list = Need<UIList>("list_tracks");
    _lanes.clear();
    list->ReturnAll();
    // A copy, since the loop waits for each lane and the profile may change its list in the
    // meantime.
    const std::vector<SailingPlayerData> boats = _race->EventParameters.PlayerDatas;
    for (size_t i = 0; i < boats.size(); ++i) {
        const SailingPlayerData& boat = boats[i];
        int rank = boat.Rank;
        // A boat already seen at the target keeps the rank it finished with. The others are ranked
        // by what was last shown, not by the current score, so that the lanes start out as the
        // player left them. Equal scores go by index: 12, 14 and 12 give the ranks 2, 1 and 3.
        if (boat.LastShowScore < _race->EventParameters.TargetLevel) {
            rank = 1;
            for (size_t other = 0; other < boats.size(); ++other)
                if (boats[other].LastShowScore > boat.LastShowScore ||
                    (boats[other].LastShowScore == boat.LastShowScore && other < i))
                    ++rank;
        }
        auto lane = list->AddItem().As<SailingTrack>();
        _lanes.push_back(lane);
        co_await lane->SetBoat(boat, static_cast<int>(i), rank);
    }
}

Task<> SailingPanel::PlayFenceAnim() {
    // The rises are gathered before the first is awaited, so the fences come up together. They
    // turn to idle after the last one is through.
    std::vector<Task<bool>> rising;
    for (const auto& fence : _fences) rising.push_back(PlayAndWait(fence, "in"));
    for (const Task<bool>& fence : rising) co_await fence;
    for (const auto& fence : _fences)
        if (fence) fence->PlaySkeletonAnim("idle", true);
}

// Does nothing unless the race is new. The flag is cleared and saved after all three parts, so a
// reveal that was broken off is played again.
Task<> SailingPanel::Reveal() {
    if (!_race->IsNewTurn) co_return;
    // The three parts run side by side, while each of them goes from lane to lane.
    const Task<> parts[] = {RevealAll(&SailingTrack::ShowPlayerInformation), RevealAll(&SailingTrack::ShowBoatAnim),
                            RevealAll(&SailingTrack::ShowBoxAnim)};
    for (const Task<>& part : parts) co_await part;
    _race->SetIsNewTurn(false);
}

Task<> SailingPanel::RevealAll(Task<> (SailingTrack::*part)()) {
    TouchHold hold;
    // Walks over a copy, because InitTracks may clear _lanes while a lane is being awaited.
    for (const Handle<SailingTrack>& lane : std::vector(_lanes))
        if (lane) co_await (lane.Get()->*part)();
}

// The race goes on

Task<> SailingPanel::TryPlayBoatAnim() {
    // The scores are copied, so a rival's advance during the animation waits for the next call
    // instead of changing this one halfway.
    const std::vector<SailingPlayerData> boats = _race->EventParameters.PlayerDatas;
    auto moves = [](const SailingPlayerData& boat) { return boat.LastShowScore != boat.CurrentScore; };
    const bool someMove = std::ranges::any_of(boats, moves);
    const bool ownMoves =
        std::ranges::any_of(boats, [&](const SailingPlayerData& boat) { return boat.IsSelf && moves(boat); });
    // Ben laughs when the player's own boat moves and looks surprised when just the rivals do.
    if (someMove && _character) _character->PlaySkeletonAnim(ownMoves ? "laughing" : "surprised", true);
    std::vector<Task<>> sailing;
    // Boats that don't move are passed on too, since their rank may have changed through the
    // others.
    for (size_t i = 0; i < std::min(boats.size(), _lanes.size()); ++i) sailing.push_back(Sail(boats[i], _lanes[i]));
    for (const Task<>& boat : sailing) co_await boat;
    if (!someMove) co_return;
    if (_character) _character->PlaySkeletonAnim("happy", true);
    ShowReport();
    _race->SaveToCache();
}

Task<> SailingPanel::Sail(SailingPlayerData boat, Handle<SailingTrack> lane) {
    // The new rank is shown while the boat is still sailing. A boat that stays where it is gets
    // its rank and is done.
    Task<> prize = lane->SetRank(_race->GetRank(boat.Id));
    if (boat.LastShowScore == boat.CurrentScore) co_return;
    co_await lane->SailTo(boat.CurrentScore);
    // Short of the target the boat comes to a stop. At the target it passes the finish and
    // celebrates, and the quay cheers once.
    if (boat.CurrentScore < _race->EventParameters.TargetLevel) {
        co_await lane->PlayBoatStop();
        co_await prize;
        co_return;
    }
    lane->PassFinish().Detach();
    if (_character) _character->PlaySkeletonAnim("Celebrate", true);
    if (_harbour) _harbour->Cheer();
    co_await lane->Celebrate();
}

// What a prize holds

Task<> SailingPanel::ShowTips(Handle<UIComponent> box, std::vector<Reward> rewards) {
    auto tip = Need<CommonRewardTip>("TipsBubble");
    tip->Hide(false);
    // A bubble still open at another box has to be gone before it is moved. The box itself may
    // vanish during the wait, hence the test that follows.
    co_await Until([tip] { return tip->IsHide(); });
    if (!box) co_return;
    const Vec2 above = box->ToOther(Vec2{box->Width() / 2, 0}, *this);
    // Centres the bubble above the box but keeps it from running over the right edge. With a panel
    // 750 wide, a tip 200 wide and the box's middle at 700, the left side would be at 600 and is
    // pulled back to 550.
    tip->SetPosition({std::min(above.X - tip->Width() / 2, Width() - tip->Width()), above.Y - tip->Height()});
    tip->Show(rewards);
}

void SailingPanel::HideTips(bool playAni) {
    Need<CommonRewardTip>("TipsBubble")->Hide(playAni);
}

}  // namespace Game

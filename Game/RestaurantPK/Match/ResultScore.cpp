/*
 * Turns two scores into stages for a pair of bars that grow towards each other, and plays them.
 * GetResultScoreStages works out numbers and fills beforehand; InitializeUI turns them into rows
 * and places the effects, PlayAnimation walks through them with PlayStage, and the last stage ends
 * in Collide. SetSkip jumps to the final state instead. Stages, rows, titles and
 * ResultScoreDetailType share one index, so their order has to agree.
 */
#include "Game/RestaurantPK/Match/ResultScore.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

UI_CLASS(ResPKResultScoreDetailItem);
UI_CLASS(ResPKResultScoreProgressBarPlayerInfo);
UI_CLASS(ResPKResultScoreProgressBar);

// The numbers

float GetProgressBarValue(int selfScore, int opponentScore) {
    // Gives the player's part of the bar, between 0.15 and 0.85 so that neither side vanishes. 300
    // against 100 gives 0.75; 900 against 50 would be 0.947 and is cut to 0.85. Equal scores leave
    // first, which also keeps 0 against 0 away from the division.
    constexpr float Least = 0.15f;
    if (selfScore == opponentScore) return 0.5f;
    if (selfScore < 1) return Least;
    if (opponentScore < 1) return 1 - Least;
    const auto self = static_cast<float>(selfScore), opponent = static_cast<float>(opponentScore);
    return std::clamp(self / (self + opponent), Least, 1 - Least);
}

// Builds four stages for the details and a fifth for the earnings, with running totals. Take 1200
// with details of 200, 200, 200 and 400 against 800 with four times 100. The details come to 1000
// and 400 of 2000, so the larger share is 0.5 and smaller is 0.25 / 0.5 = 0.5. The player's bar
// goes to 0.05, 0.1, 0.15, 0.25 and then 0.6, the opponent's to 0.025, 0.05, 0.075, 0.1 and then
// 0.4.
std::array<ResultScoreStage, 5> GetResultScoreStages(const PlayerScore& self, const PlayerScore& opponent) {
    constexpr float MostOfDetails = 0.25f;  // of the bar, before the earnings come
    const auto total = static_cast<float>(self.Score + opponent.Score);
    auto details = [](const PlayerScore& score) { return score.PetAssist + score.Skill + score.Tips + score.Combo; };
    auto share = [total](int score) { return total == 0 ? 0 : static_cast<float>(score) / total; };
    const float most = std::max(share(details(self)), share(details(opponent)));
    // One factor for the two sides keeps their proportion; details that stay within a quarter of
    // the bar are not shrunk.
    const float smaller = most > MostOfDetails ? MostOfDetails / most : 1;
    const float meeting = GetProgressBarValue(self.Score, opponent.Score);

    // The pointer to member says which side is written, so one body serves both.
    auto fill = [&](const PlayerScore& score, ResultScoreStage::Side ResultScoreStage::*side, float end,
                    std::array<ResultScoreStage, 5>& stages) {
        const int parts[] = {score.PetAssist, score.Skill, score.Tips, score.Combo};
        int sum = 0;
        for (size_t i = 0; i < std::size(parts); ++i) {
            sum += parts[i];
            stages[i].*side = {parts[i], sum, sum < 1 ? 0 : smaller * share(sum)};
        }
        // The earnings are what the details leave of the score. Their fill is the meeting point,
        // not a scaled share; with meeting and 1 - meeting the two fronts touch.
        stages.back().*side = {score.Score - sum, score.Score, end};
    };
    std::array<ResultScoreStage, 5> stages;
    fill(self, &ResultScoreStage::Self, meeting, stages);
    fill(opponent, &ResultScoreStage::Opponent, 1 - meeting, stages);
    return stages;
}

static void CountUp(Handle<UIObject> text, int from, int to, float seconds) {
    // Tied to the life of the text, so that KillAllOf on that life stops the count.
    Tween::FromTo<float>(text.Life(), static_cast<float>(from), static_cast<float>(to), seconds, [text](float now) {
        text->SetText(std::to_string(HalfToEven(now)));
    }).SetEase(Ease::Linear);
}

// A part of the score

void ResPKResultScoreDetailItem::SetData(ResultScoreDetailType type, int score) {
    static constexpr const char* Titles[] = {"PET_ASSIST", "ABILITY", "TIPS", "COMBO", "EARNINGS"};
    _score = score;
    Need("TextTitle")
        ->SetText(
            StringUtils::GetLocalizedString(Format("RESTAURANT_PVP_ACTIVITY_{0}", Titles[static_cast<size_t>(type)])));
    Need("TextScore")->SetText("0");
    SetVisible(false);
}

Task<> ResPKResultScoreDetailItem::Show() {
    SetVisible(true);
    return Transition("Show").PlayToEnd();
}

void ResPKResultScoreDetailItem::ChangeScore(float seconds) {
    // A part of 0 needs no count, since SetData has already written 0.
    if (_score != 0) CountUp(Need("TextScore"), 0, _score, seconds);
}

void ResPKResultScoreDetailItem::ShowAtOnce() {
    // The count has to stop first, or its next step would overwrite the final number.
    Tween::KillAllOf(Need("TextScore").Life());
    Need("TextScore")->SetText(std::to_string(_score));
    Transition("Show").Stop();
    SetVisible(true);
}

// A player beside the bar

Task<> ResPKResultScoreProgressBarPlayerInfo::InitializeUI(bool isSelf) {
    SetScore(0);
    Need<UILoader>("LoaderGoal")->SetUrl(Level() ? GoalIcons::UrlOf(ChosenLevel()) : GoalIcons::Url("Goal_1100301"));
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("GraphAvatar"));
    avatar->HideAvatarFrame();
    avatar->SetMaskRadius(128);
    if (isSelf) return avatar->SetSelfAvatar();
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    if (const MatchmakingPlayer* opponent = match ? match->QueryOpponentData() : nullptr)
        return avatar->SetAvatar(opponent->UserId, opponent->AvatarUrl);
    avatar->SetUnknownAvatar();
    return {};
}

void ResPKResultScoreProgressBarPlayerInfo::SetScore(int score) {
    _displayScore = score;
    Need("TextScore")->SetText(std::to_string(score));
}

void ResPKResultScoreProgressBarPlayerInfo::ChangeScore(int target, float seconds) {
    Handle<UIObject> text = Need("TextScore");
    Tween::KillAllOf(text.Life());
    if (target != _displayScore) CountUp(text, _displayScore, target, seconds);
    // Holds the target at once, not the number on the screen. After a stage to 200 the next one to
    // 400 counts from 200, even if the kill above has cut the first count short.
    _displayScore = target;
}

Task<> ResPKResultScoreProgressBarPlayerInfo::ShowCrown() {
    return Transition("ShowCrown").PlayToEnd();
}

void ResPKResultScoreProgressBarPlayerInfo::ImmediatelyShow(int score, bool hasCrown) {
    Tween::KillAllOf(Need("TextScore").Life());
    SetScore(score);
    Transition("ShowCrown").Stop();
    if (hasCrown) Transition("ImmediatelyShowCrown").Play();
}

// The bar

Handle<ResPKResultScoreProgressBarPlayerInfo> ResPKResultScoreProgressBar::Info(bool isSelf) const {
    return Need<ResPKResultScoreProgressBarPlayerInfo>(isSelf ? "CompSelfInfo" : "CompOpponentInfo");
}

Task<> ResPKResultScoreProgressBar::InitializeUI() {
    _match = RestaurantPKManager::Instance().RuntimeData();
    if (!_match) _match = std::make_shared<RestaurantPKRuntimeData>();
    SetBars(0, 0);
    InitializeScoreDetail();
    Task<> comes[] = {Info(true)->InitializeUI(true), Info(false)->InitializeUI(false), CreateEffects()};
    for (const Task<>& part : comes) co_await part;
}

void ResPKResultScoreProgressBar::InitializeScoreDetail() {
    _stages = GetResultScoreStages(_match->SelfPlayerScore, _match->OpponentPlayerScore);
    Handle<UIList> own = Need<UIList>("ListSelfScoreDetail"), other = Need<UIList>("ListOpponentScoreDetail");
    // Old rows are given back before new ones are added, so that another call does not double the
    // lists.
    own->ReturnAll();
    other->ReturnAll();
    _rows.clear();
    for (size_t i = 0; i < _stages.size(); ++i) {
        const Row row{own->AddItem().As<ResPKResultScoreDetailItem>(),
                      other->AddItem().As<ResPKResultScoreDetailItem>()};
        const auto type = static_cast<ResultScoreDetailType>(i);
        row.Self->SetData(type, _stages[i].Self.Score);
        row.Opponent->SetData(type, _stages[i].Opponent.Score);
        _rows.push_back(row);
    }
}

Task<> ResPKResultScoreProgressBar::CreateEffects() {
    const bool isBehind = _match->SelfRestaurantScore() < _match->OpponentRestaurantScore();
    auto put = [this](const char* name, const char* place, Vec3 scale) {
        Handle<UIGraph> graph = Need<UIGraph>(place);
        graph->SetVisible(false);
        return ToolkitUtils::CreateObjectToGGraph(Format("Assets/Game/RestaurantPK/Effects/{0}.prefab", name), graph,
                                                  scale);
    };
    Handle<UIObject> bar = Need("ImageSelfProBar");
    // The effect sits where the fronts will meet: a bar at 100 with a width of 800 and a last fill
    // of 0.6 gives 580. This reads _stages, so InitializeScoreDetail has to run first.
    Need("GraphCollideEffect")->SetX(bar->X() + _stages.back().Self.Fill * bar->Width());
    Task<Handle<SceneObject>> effects[] = {
        put(isBehind ? "Effect_zhuang2" : "Effect_zhuang1", "GraphCollideEffect", {130, 130, 130}),
        put("Effect_UI_ResPKSelfProBar", "GraphSelfEffect", {60, 50, 50}),
        put("Effect_UI_ResPKOpponentProBar", "GraphOpponentEffect", {60, 50, 50})};
    for (const auto& effect : effects) co_await effect;
}

// What rides on the bars' fronts goes along.
void ResPKResultScoreProgressBar::SetBars(float self, float opponent) {
    // Kept for PlayStage, whose next tween starts from here.
    _selfValue = self;
    _opponentValue = opponent;
    Handle<UIImage> own = Need<UIImage>("ImageSelfProBar"), other = Need<UIImage>("ImageOpponentProBar");
    own->SetFillAmount(self);
    other->SetFillAmount(opponent);
    Need("GraphSelfEffect")->SetX(own->X() + own->Width() * self);
    // The opponent's front moves from right to left: a fill of 0.4 on a bar at 100 with a width of
    // 800 lies at 100 + 800 * 0.6 = 580.
    Need("GraphOpponentEffect")->SetX(other->X() + other->Width() * (1 - opponent));
}

Task<> ResPKResultScoreProgressBar::PlayAnimation() {
    for (size_t i = 0; i < _stages.size() && !_isSkip; ++i) co_await PlayStage(i);
    const int lead = _match->SelfRestaurantScore() - _match->OpponentRestaurantScore();
    if (!_isSkip && lead != 0) co_await Info(lead > 0)->ShowCrown();
    co_await Seconds(0.5);
    // From now on SetSkip leaves the bar as it is, since the show has already come to its end.
    _isPlayAnimEnd = true;
}

Task<> ResPKResultScoreProgressBar::PlayStage(size_t index) {
    const ResultScoreStage& stage = _stages[index];
    const Row& row = _rows[index];
    const bool isLast = index + 1 == _stages.size();
    const float seconds = isLast ? 0.1f : 0.5f;
    row.Self->Show().Detach();
    co_await row.Opponent->Show();
    // Without this check the effects that SetSkip has just hidden would come back, and the counts
    // would start again over the final numbers.
    if (_isSkip) co_return;
    for (const char* front : {"GraphSelfEffect", "GraphOpponentEffect"}) Need(front)->SetVisible(true);
    row.Self->ChangeScore(seconds);
    row.Opponent->ChangeScore(seconds);
    Info(true)->ChangeScore(stage.Self.Total, seconds);
    Info(false)->ChangeScore(stage.Opponent.Total, seconds);
    // The sound needs points to count; the last stage has the collision instead.
    if (!isLast && (stage.Self.Score > 0 || stage.Opponent.Score > 0))
        _changeScoreSound.Play(SoundEffect::ResPKProBar, {});
    const Vec2 from{_selfValue, _opponentValue}, to{stage.Self.Fill, stage.Opponent.Fill};
    Tween::FromTo<Vec2>(*this, from, to, seconds, [this](Vec2 now) { SetBars(now.X, now.Y); }).SetEase(Ease::Linear);
    // As long as the tween, so that the bars have time to arrive before Collide.
    co_await Seconds(seconds);
    _changeScoreSound.Stop();
    if (isLast && !_isSkip) co_await Collide();
}

Task<> ResPKResultScoreProgressBar::Collide() {
    constexpr float ShakeSeconds = 0.5f, Strength = 15;
    Need("GraphCollideEffect")->SetVisible(true);
    for (const char* front : {"GraphSelfEffect", "GraphOpponentEffect"}) Need(front)->SetVisible(false);
    PlaySound(SoundEffect::ResPKProBarCollision);
    // The offsets are added to the place before the shake, not to the current one, so they do not
    // pile up, and OnComplete returns the bar exactly there.
    const Vec2 rest = Position();
    Shake(*this, ShakeSeconds, Strength, 20, 90, [this, rest](Vec3 away) {
        SetPosition(rest + away.XY());
    }).OnComplete([this, rest] { SetPosition(rest); });
    co_await Seconds(ShakeSeconds);
}

void ResPKResultScoreProgressBar::SetSkip() {
    _isSkip = true;
    if (_isPlayAnimEnd) return;
    // The tweens end before SetBars writes the final fills below, since a running one would move
    // the bars again.
    Tween::KillAllOf(*this, true);  // a shaking bar comes to rest
    for (const Row& row : _rows) {
        row.Self->ShowAtOnce();
        row.Opponent->ShowAtOnce();
    }
    const int own = _match->SelfRestaurantScore(), other = _match->OpponentRestaurantScore();
    Info(true)->ImmediatelyShow(own, own > other);
    Info(false)->ImmediatelyShow(other, own < other);
    SetBars(_stages.back().Self.Fill, _stages.back().Opponent.Fill);
    for (const char* effect : {"GraphCollideEffect", "GraphSelfEffect", "GraphOpponentEffect"})
        Need(effect)->SetVisible(false);
}

}  // namespace Game

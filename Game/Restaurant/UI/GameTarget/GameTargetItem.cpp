/*
 * Shows a goal as an icon, a number and a bar, and moves them together when the value changes.
 * OriginValue is the value last shown, from which the next count starts, so it is overwritten only
 * after that count has been set up. The bar asks the virtual GetCurPercent for its share, which
 * lets the base methods fill the plain bar and the one with stars alike. A first look through Show
 * has to come before updates, because it sets the maximum. The endless pulses stop and go on with
 * the level's pause.
 */
#include "Game/Restaurant/UI/GameTarget/GameTargetItem.h"

#include <algorithm>
#include <cmath>

#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"

namespace Game {

REGISTER_CLASS(GameTargetItem);
REGISTER_CLASS(LevelScoreItem);
REGISTER_CLASS(GameLevelScoreGoalItem);
REGISTER_CLASS(TargetFlyItem);

namespace {

constexpr int LastSeconds = 10;
constexpr float StepPoints[] = {0.6f, 0.8f, 1};  // where the bar has its stars

void SetNumber(const Handle<CanvasText>& text, int number, const char* before = "") {
    if (text) text->Text = before + std::to_string(number);
}

}  // namespace

void GameTargetItem::OnCreate() {
    OnLevelPause(this, [this](bool stands) { stands ? LimitTweener.Pause() : LimitTweener.Play(); });
}

// Without a sprite the icon keeps the picture it has. The maximum is stored before the bar is
// filled, since the share is worked out from it.
void GameTargetItem::Show(std::shared_ptr<Sprite> sprite, int current, int max) {
    if (sprite) ImgGoal->Sprite = std::move(sprite);
    OriginValue = current;
    MaxValue = max;
    SetNumber(CurValue, current);
    SetNumber(TextMaxValue, max, "/");
    if (LoaderBar) LoaderBar->FillAmount = GetCurPercent(current);
    FixOffset();
}

void GameTargetItem::Initialize(std::shared_ptr<Sprite> sprite, int current, int max, bool showSuffix) {
    Show(std::move(sprite), current, max);
    if (showSuffix) TrySetActive(SuffixGo, true);
}

// The pictures of some goals don't have their weight in the middle.
void GameTargetItem::FixOffset() {
    Vec2 offset;
    switch (Level()->LevelGoal()) {
        case LevelGoal::Like: offset = {-5, 7}; break;
        case LevelGoal::Dish: offset = {0, -6}; break;
        case LevelGoal::Heart: offset = {0, -7}; break;
        default: return;
    }
    // This adds to the icon's present place, so it belongs to a single first look; another Show
    // would shift the icon again.
    ImgGoal->GetRect().Position += offset;
}

Vec3 GameTargetItem::Pos() const {
    return ImgGoal->GetObject().Position();
}

// Anything above 0 starts at FixValue so that it can be seen: with FixValue 0.1 and a maximum of
// 50, 25 gives 0.1 + 0.9 * 0.5 = 0.55, while 0 gives an empty bar. Values over the maximum give
// more than 1.
float GameTargetItem::GetCurPercent(int value) const {
    if (value == 0 || MaxValue <= 0) return 0;
    return FixValue + (1 - FixValue) * static_cast<float>(value) / static_cast<float>(MaxValue);
}

void GameTargetItem::FillBar(float share, float seconds, Ease ease) {
    if (!LoaderBar) return;
    // An earlier fill is ended first, or two tweens would write the same bar; the new one goes on
    // from where the bar stands.
    Tween::KillAllOf(LoaderBar.Life());
    Tween::FromTo<float>(LoaderBar.Life(), LoaderBar->FillAmount, share, seconds, [bar = LoaderBar](float now) {
        bar->FillAmount = now;
    }).SetEase(ease);
}

// The wait is as long as the count and the fill, so whoever awaits this goes on when the number
// has arrived.
Task<> GameTargetItem::UpdateValue(int value) {
    Common::DOShake(ImgGoal->Owner());
    Common::DynamicChangeValue(CurValue, OriginValue, value, 1);
    FillBar(GetCurPercent(value), 1);
    OriginValue = value;
    co_await Seconds(1);
}

void GameTargetItem::RefreshValue(float value) {
    // Rounding up keeps a 1 on the display until the time is really over: 9.2 shows 10 and 0.3
    // shows 1.
    OriginValue = static_cast<int>(std::ceil(value));
    SetNumber(CurValue, OriginValue);
    if (LoaderBar) LoaderBar->FillAmount = GetCurPercent(OriginValue);
    // Only a level with a time limit pulses.
    if (Level()->LevelInfo()->LimitTimer() >= 1) CheckPulse();
}

void GameTargetItem::CheckPulse() {
    if (OriginValue < 1) {
        LimitTweener.Kill();
        ImgGoal->GetObject().SetLocalScale(1);
    } else if (OriginValue <= LastSeconds && !LimitTweener.IsActive()) {
        LimitTweener = Tween::FromTo<float>(ImgGoal.Life(), 1, 1.2f, 0.5f,
                                            [icon = ImgGoal->Owner()](float scale) { icon->SetLocalScale(scale); })
                           .SetEase(Ease::QuadIn)
                           .SetLoops(-1, true);
    }
}

Task<> GameTargetItem::DynamicRefresh(float value) {
    OriginValue = static_cast<int>(std::ceil(value));
    Common::DynamicChangeValue(CurValue, 0, OriginValue, 1.5f);
    // FillBar begins at the present fill, so the bar has to be emptied first.
    if (LoaderBar) LoaderBar->FillAmount = 0;
    FillBar(GetCurPercent(OriginValue), 1.5f, Ease::Linear);
    // Leaves half a second of rest after the 1.5 s count.
    co_await Seconds(2);
}

void LevelScoreItem::ChangeStatus(bool isReached) {
    size_t look = isReached ? 1 : 0;
    if (look < Sprites.size()) Icon->Sprite = Sprites[look];
    if (isReached) HudParts::ShakeScale(Icon->Owner(), 0.2f);
}

void GameLevelScoreGoalItem::Initialize(std::shared_ptr<Sprite> sprite, int current, std::vector<int> thresholds) {
    // Stored before Show, which already asks this class's GetCurPercent, and that reads the
    // thresholds.
    _maxValues = std::move(thresholds);
    Show(std::move(sprite), current, _maxValues.empty() ? 0 : _maxValues.front());
    SetNumber(CurValue2, current);
    ShowCurrentStatusIdle();
    OnLevelPause(this, [this](bool stands) { stands ? _idleTweener.Pause() : _idleTweener.Play(); });
}

// Searches from the top down, so the thresholds have to rise. With 100, 200 and 400, a value of 99
// gives 0 stars, 100 gives 1 and 250 gives 2.
int GameLevelScoreGoalItem::GetCurLevelScore(int value) const {
    for (size_t stars = _maxValues.size(); stars > 0; --stars)
        if (value >= _maxValues[stars - 1]) return static_cast<int>(stars);
    return 0;
}

float GameLevelScoreGoalItem::GetCurPercent(int value) const {
    size_t stars = static_cast<size_t>(GetCurLevelScore(value));
    if (value == 0 || _maxValues.empty()) return 0;
    // From the last star on the bar is full; this also keeps the lines below from reading past the
    // end of either list.
    if (stars >= std::min(_maxValues.size(), std::size(StepPoints))) return 1;
    float from = stars > 0 ? static_cast<float>(_maxValues[stars - 1]) : 0, to = static_cast<float>(_maxValues[stars]);
    // Each stretch between thresholds has its own scale. With 100, 200 and 400, a value of 50 is
    // half of the first stretch and gives 0.3; 300 is half of the last and gives 0.9. FixValue is
    // then applied on top.
    float share = Lerp(stars > 0 ? StepPoints[stars - 1] : 0, StepPoints[stars],
                       (static_cast<float>(value) - from) / (to - from));
    return FixValue + share * (1 - FixValue);
}

Task<> GameLevelScoreGoalItem::UpdateValue(int value) {
    // Has to come before the base call, which overwrites OriginValue. The stars wait until the
    // count is over.
    Common::DynamicChangeValue(CurValue2, OriginValue, value, 1);
    co_await GameTargetItem::UpdateValue(value);
    UpdateScoreStep(static_cast<float>(value));
}

void GameLevelScoreGoalItem::RefreshValue(float value) {
    UpdateScoreStep(value);
    GameTargetItem::RefreshValue(value);
    // Comes after the base call, which has just set the rounded value.
    SetNumber(CurValue2, OriginValue);
}

void GameLevelScoreGoalItem::UpdateScoreStep(float value) {
    int stars = GetCurLevelScore(static_cast<int>(value));
    if (stars == _levelScore) return;
    int marks = static_cast<int>(LevelScoreItems.size());
    // Lights each mark passed since the last time: a jump from 0 to 2 stars lights marks 0 and 1.
    // If the stars drop, no mark is put out.
    for (int i = _levelScore; i < std::min(stars, marks); ++i) {
        Handle<LevelScoreItem> mark = LevelScoreItems[static_cast<size_t>(i)];
        mark->ChangeStatus(true);
        ShowEffect(mark->Owner()).Detach();
    }
    _levelScore = stars;
    // The index of the next threshold is the number of stars reached; with all 3 reached it stays
    // at 2, the last.
    int next = std::clamp(stars, 0, static_cast<int>(_maxValues.size()) - 1);
    SetNumber(TextMaxValue, _maxValues[static_cast<size_t>(next)], "/");
    if (next < marks) FixCurrentStatusTransPos(next);
}

void GameLevelScoreGoalItem::FixCurrentStatusTransPos(int index) {
    // The idle motion and an unfinished entrance are ended first, because they would work on the
    // marker's scale against the new one. The idle motion starts again after the entrance.
    _idleTweener.Kill();
    _tweener.Kill();
    CurrentStatusTrans->SetPosition(LevelScoreItems[static_cast<size_t>(index)]->GetObject().Position());
    _tweener = Tween::FromTo<float>(CurrentStatusTrans.Life(), 0, 1, 0.2f, [marker = CurrentStatusTrans](float scale) {
                   marker->SetLocalScale(scale);
               }).OnComplete([self = Handle(this)] {
        if (self) self->ShowCurrentStatusIdle();
    });
}

void GameLevelScoreGoalItem::ShowCurrentStatusIdle() {
    if (CurrentStatusTrans) _idleTweener = Common::PlayTransBreathingAnim(CurrentStatusTrans, 0.9f, 2);
}

Task<> GameLevelScoreGoalItem::ShowEffect(Handle<SceneObject> mark) {
    PlaySound(SoundEffect::PetSkill_1);
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Restaurants/Common/Prefabs/Target/Effect_UI_PetIcon_Orange", mark->Parent());
    if (!effect || !mark) co_return;
    effect->SetPosition(mark->Position());
    effect->DestroyAfter(2);
}

void TargetFlyItem::Initialize(LevelGoal goal) {
    // Other goals, and a missing sprite, leave the icon with the picture it already has.
    if (goal == LevelGoal::Gold && Sprites.size() > 0) Icon->Sprite = Sprites[0];
    if (goal == LevelGoal::Dish && Sprites.size() > 1) Icon->Sprite = Sprites[1];
}

}  // namespace Game

/*
 * Fills the result board from the level's statistics and counts the coins up in stages. Initialize
 * reads the figures and leaves the board hidden; ShowOpen unfolds it, and ShowDishGoldAnimation
 * runs the count. That goes from the dishes' coins, with the organic bonus, through combos and
 * tips to the level's sum, and last to the pet's extra coins. Each stage starts its figure where
 * the one before ended, and _total is the end of the line. Stages ask IsSkipAnimation and return
 * early, which is why the final figures are written once more before the callback.
 */
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(GameSettleBoard);

static const std::string Effects = "Assets/Game/Effect/RestaurantEffect/prefab/";
static constexpr int FlyingCoins = 6;
static constexpr float LineHeight = 65, LineRise = 83;  // of the board once the rewards need its place

void GameSettleBoard::Constructed() {
    _bg = Need("Bg");
    _goalNode = Need<UIComponent>("GoalNode");
    _earningNode = Need<UIComponent>("EarningNode");
    _comboNode = Need<UIComponent>("ComboNode");
    LoaderIcon = _earningNode->Need<UILoader>("LoaderIcon");
    TextGold = _earningNode->Need<UIText>("TextSum");
    _textTips = _earningNode->Need<UIText>("TextTips");
    _textCombos = _earningNode->Need<UIText>("TextCombos");
    _textExtraGolds = _earningNode->Need<UIText>("TextExtraGolds");
    _textOrganicFood = _earningNode->Need<UIText>("TextOrganicFood");
    _graphOrganicFood = _earningNode->Need<UIGraph>("GraphOrganicFood");
    // The flying coins and the earned line take their picture from this loader, so it is set
    // before either needs it.
    LoaderIcon->SetUrl(Format("ui://CommonResIconPackage/icon_{0}", Config<CurrencyConfig>().CurrentCityCoin()));
}

void GameSettleBoard::Initialize(Handle<GameWinWindow> baseWindow, Callback callback) {
    _baseWindow = baseWindow;
    _callback = std::move(callback);
    Handle<LevelManager> level = Level();
    _coins = level->LevelStatistics;
    _total = level->CoinRewardCountToShow;
    // InitGoal and InitMaxCombo read these fields, so they are filled before those calls.
    _haveEarning = level->CoinRewardCount > 0;
    SetVisible(false);
    Controller("Type")->Select(_haveEarning ? 0 : 1);
    InitGoal(*level);
    InitMaxCombo(*level);
}

void GameSettleBoard::InitGoal(const LevelManager& level) {
    if (level.LevelGoal() == LevelGoal::Undefined) return _goalNode->SetVisible(false);
    int reached = level.LevelGoalReached();
    _goalNode->Need<UILoader>("LoaderIcon")->SetUrl(GoalIcons::UrlOf(*level.LevelInfo()));
    // Equalling the old best is no record, and levels without stars never show one.
    const bool isRecord = level.Rules().HasStars && reached > level.HistoryLevelGoal;
    const bool isSum = level.LevelGoal() == LevelGoal::Gold && _haveEarning;
    _goalNode->Need("TextValue")->SetText(std::to_string(reached));
    _goalNode->Need("NewRecord")->SetVisible(isRecord);
    // The goal's value holds combos and tips as well: 500 reached with 60 from combos and 40 from
    // tips leaves 400 for the dishes.
    if (isSum) ShowEarned(reached - _coins->CurComboGolds - _coins->TipGolds(), isRecord);
    // Without earnings a goal in coins keeps its own node, and combos and tips are listed there
    // instead of in the earning lines.
    if (level.LevelGoal() != LevelGoal::Gold || _haveEarning) return;
    _goalNode->Need("TextCombos")->SetText(std::to_string(_coins->CurComboGolds));
    _goalNode->Need("TextTips")->SetText(std::to_string(_coins->TipGolds()));
    _goalNode->Need("SettleGroup")->SetVisible(true);
}

// A goal in coins is the total and would stand there twice. In its place is what the dishes brought.
void GameSettleBoard::ShowEarned(int coins, bool isRecord) {
    Handle<UIComponent> earned = _earningNode->Need<UIComponent>("Earned");
    earned->Need<UILoader>("LoaderIcon")->SetUrl(LoaderIcon->ContentUrl());
    earned->Need("TextValue")->SetText(std::to_string(coins));
    earned->SetVisible(true);
    _earningNode->Need("NewRecord")->SetVisible(isRecord);
    _goalNode->SetVisible(false);
}

void GameSettleBoard::InitMaxCombo(const LevelManager& level) {
    _comboNode->Need("TextValue")->SetText(std::to_string(_coins->CurCombo));
    _comboNode->Need("NewRecord")->SetVisible(level.Rules().HasStars && _coins->CurCombo > level.HistoryLevelMaxCombo);
}

void GameSettleBoard::Finish() {
    // Taken out first, so a second call finds nothing to run. If the window is already gone, the
    // callback is dropped.
    Callback callback = std::exchange(_callback, {});
    if (callback && _baseWindow) callback();
}

bool GameSettleBoard::IsSkipAnimation() const {
    return _baseWindow && _baseWindow->IsSkipAnimation;
}

// Motions

Tween GameSettleBoard::Count(Handle<UIText> text, int from, int to, float seconds, float delay,
                             const std::string& sign) const {
    // Counts in double, which holds every int exactly, while a float would skip numbers above
    // 16,777,216. Rounding down means that a rising count shows its target only at the very end.
    return Tween::FromTo<double>(
               text.Life(), from, to, Duration(seconds),
               [text, sign](double now) { text->SetText(sign + std::to_string(static_cast<int>(std::floor(now)))); })
        .SetDelay(Duration(delay))
        .SetEase(Ease::Linear)
        .SetUnscaled();
}

// Chains the sizes, each starting where the last one ended: {1.3, 0.4}, {1, 0.2} grows from 1 to
// 1.3 in 0.4 s and returns in 0.2 s. The last size stays, so lists should end with 1. Durations
// are fixed while the sequence is built; a skip that comes later doesn't shorten it.
void GameSettleBoard::Pulse(Handle<UIObject> object, std::initializer_list<Size> sizes, float delay) const {
    Sequence pulse(object.Life());
    pulse.Wait(Duration(delay));
    float from = 1;
    for (const Size& size : sizes) {
        pulse.Append(Tween::FromTo<float>(object.Life(), from, size.Scale, Duration(size.Seconds),
                                          [object](float scale) { object->SetScale(scale); }));
        from = size.Scale;
    }
    pulse.Start();
}

void GameSettleBoard::ShowOpen() {
    SetVisible(true);
    Tween::FromTo<float>(this, 0, 1, Duration(0.3f), [this](float height) { SetScale({1, height}); });
}

// Uses the duration as given, without the skip rule of the other motions. The nodes move relative
// to where they stand now, from Y 300 to 217 for instance, so a second call would lift them again.
void GameSettleBoard::ShowMove(float duration) {
    Tween::FromTo<float>(this, _bg->Height(), LineHeight, duration, [this](float height) { _bg->SetHeight(height); });
    for (const Handle<UIComponent>& node : {_goalNode, _earningNode, _comboNode})
        Tween::FromTo<float>(node.Life(), node->Y(), node->Y() - LineRise, duration,
                             [node](float y) { node->SetY(y); });
}

// The coins

Task<> GameSettleBoard::ShowDishGoldAnimation(int gold) {
    if (_haveEarning) {
        try {
            co_await CountCoins(gold);
        } catch (...) {
            // A failed effect only costs the motion: the figures below are still written and the
            // callback still comes.
            LogError("counting the coins of a level", std::current_exception());
        }
        ShowFinalFigures();
    }
    Finish();
}

Task<> GameSettleBoard::CountCoins(int dishCoins) {
    // With a total of 450, of which 50 are extra, 500 dish coins are cut to 400, so the count
    // never passes the sum.
    dishCoins = std::min(dishCoins, _total - _coins->ExtraGolds);  // bonus levels pay only a part
    float percent = 0;
    bool isOrganic =
        PersistentObjectLocator::Get<LevelInfo>().LevelBuffs.CheckBuffEnable(EffectType::OrganicFood, percent);
    // Takes the bonus back out, so that it can be added before the player's eyes: 150 coins at 50
    // percent count to 100 first, then from 100 to 150.
    int withoutBonus = isOrganic ? static_cast<int>(static_cast<float>(dishCoins) / (percent / 100 + 1)) : dishCoins;
    PlaySound(SoundEffect::FlyGold2);
    FixIcon();
    Pulse(TextGold, {{1.3f, 0.4f}, {1, 0.2f}});
    co_await Count(TextGold, 0, withoutBonus, 0.6f).WaitForEnd();
    if (isOrganic) co_await ShowOrganicFoodAnimation(percent, withoutBonus, dishCoins);

    int combos = _coins->CurComboGolds, tips = _coins->TipGolds();
    // Nothing is left to add when the dishes already make up the total. Extra coins alone make the
    // two differ, so they still lead on to the sum.
    if (IsSkipAnimation() || (combos < 1 && tips < 1 && _total == dishCoins)) co_return;
    for (const auto& [text, coins] : {std::pair(_textCombos, combos), std::pair(_textTips, tips)}) {
        if (coins < 1) continue;
        Count(text, 0, coins, 0.3f, 0.1f);
        Pulse(text, {{1.3f, 0.2f}, {1, 0.1f}}, 0.1f);
    }
    // As long as the lines above need: 0.1 s delay and 0.3 s of counting.
    co_await Seconds(Duration(0.4f));
    co_await ShowSumGoldAnimation(dishCoins);
}

// Icon and final sum stand in the middle together; the icon waits there while the figure grows.
void GameSettleBoard::FixIcon() {
    // The layout is settled with the widest text, then the icon is cut loose from its relations.
    // Otherwise it would shift with every new digit.
    TextGold->SetText(std::to_string(_total));
    SettleLayout();
    LoaderIcon->Relations().Clear();
    TextGold->SetText("0");
}

Task<> GameSettleBoard::ShowOrganicFoodAnimation(float percent, int from, int to) {
    Handle<SceneObject> effect = co_await UIHolder::Put(Effects + "OrganicFoodEffect.txt", _graphOrganicFood);
    _textOrganicFood->SetText(Format("+{0}%", percent));
    _textOrganicFood->SetVisible(true);
    // The effect may fail to load; percentage and count go on without it.
    auto food = effect ? FindComponentInPath<SkeletalAnimation>(effect, "OrganicFoodEffect") : nullptr;
    if (IsSkipAnimation()) {
        if (food) food->PlaySkeletonAnim("idle", true);
        co_return;
    }
    if (food) food->PlaySkeletonAnim("show", false, "idle", true);
    co_await Seconds(Duration(1));
    Tween::Delay(
        0.3f, [this] { ShowCoinsArriving().Detach(); }, this);
    // Six waits of 0.1 s end about when the first coin lands after its 0.6 s flight, so the sum
    // grows while the others still arrive.
    co_await FlyCoins();
    if (IsSkipAnimation()) co_return;
    PlaySound(SoundEffect::FlyGold2);
    Pulse(TextGold, {{1.3f, 0.4f}, {1, 0.2f}}, 0.2f);
    co_await Count(TextGold, from, to, 0.6f, 0.2f).WaitForEnd();
}

Task<> GameSettleBoard::ShowCoinsArriving() {
    if (IsSkipAnimation()) co_return;
    Handle<UIGraph> place = new UIGraph;
    // The middle of the icon, since Position is its corner.
    place->SetPosition(LoaderIcon->Position() + LoaderIcon->Size() / 2);
    _earningNode->Add(place);
    co_await UIHolder::Put(Effects + "Effect_UI_OrganicFoodCoin.txt", place);
    co_await Seconds(1);
    place->Dispose();
}

Task<> GameSettleBoard::FlyCoins() {
    // Half the icon's size is taken off so that a coin's centre, not its corner, starts at the
    // graph.
    Vec2 from = _graphOrganicFood->Position() - LoaderIcon->Size() / 2, to = LoaderIcon->Position();
    // One curve for all coins, shared because their tweens outlast this coroutine. From (100, 400)
    // to (300, 200) it passes through (200, 270).
    auto path = std::make_shared<SmoothPath>(std::vector<Vec3>{from, Vec2{(from.X + to.X) / 2, from.Y - 130}, to});
    // A skip stops further coins; those on their way still land and dispose of themselves.
    for (int i = 0; i < FlyingCoins && !IsSkipAnimation(); ++i) {
        Handle<UILoader> coin = new UILoader;
        coin->SetUrl(LoaderIcon->ContentUrl());
        coin->SetSize(LoaderIcon->Size());
        coin->SetPivot({0.5f, 0.5f});
        _earningNode->Add(coin);
        Tween::FromTo<float>(coin.Life(), 0.6f, 1, 0.4f, [coin](float scale) { coin->SetScale(scale); });
        Tween::FromTo<float>(coin.Life(), 0, 1, Duration(0.6f),
                             [coin, path](float way) { coin->SetPosition(path->At(way).XY()); })
            .SetEase(Ease::QuintIn)
            .OnComplete([this, coin] {
                coin->Dispose();
                PlayIconTransition();
            });
        co_await Seconds(Duration(0.1f));
    }
}

void GameSettleBoard::PlayIconTransition() {
    // Coins land about 0.1 s apart, as long as one pulse lasts, so a leftover pulse is ended
    // before the next begins.
    Tween::KillAllOf(LoaderIcon.Life());
    Pulse(LoaderIcon, {{1.2f, 0.06f}, {1, 0.04f}});
}

Task<> GameSettleBoard::ShowSumGoldAnimation(int dishCoins) {
    if (IsSkipAnimation()) co_return;
    // Extra coins stay out until their own stage. With a total of 650, 50 of them extra, and 450
    // from dishes, this counts 450 to 600 and the next stage 600 to 650.
    int ofLevel = _total - _coins->ExtraGolds;
    PlaySound(SoundEffect::FlyGold2);
    Pulse(TextGold, {{1.3f, 0.2f}, {0.9f, 0.1f}, {1, 0.1f}}, 0.1f);
    co_await Count(TextGold, dishCoins, ofLevel, 0.4f, 0.1f).WaitForEnd();
    if (_coins->ExtraGolds > 0) co_await CheckShowExtraGolds(ofLevel);
}

// What the pet's skill adds flies from the pet to a line of its own, and that into the sum.
Task<> GameSettleBoard::CheckShowExtraGolds(int ofLevel) {
    if (IsSkipAnimation()) {
        co_await Seconds(1);
        co_return;
    }
    co_await FlyPetEffect();
    Handle<UIText> extra = _textExtraGolds;
    Vec2 rest = extra->Position();
    PlaySound(SoundEffect::FlyGold2);
    extra->SetText("+ 0");
    extra->SetVisible(true);
    Pulse(extra, {{1.3f, 0.2f}, {1, 0.1f}}, 0.1f);
    Count(extra, 0, _coins->ExtraGolds, 0.4f, 0.1f, "+");
    // The line is complete after 0.5 s; the rest is time to read it.
    co_await Seconds(Duration(1.2f));
    // Centres the line on the sum: a sum at X 100 with width 80 and a line of width 40 give 120.
    Vec2 middle = TextGold->Position() + (TextGold->Size() - extra->Size()) / 2;
    co_await Tween::FromTo<float>(extra.Life(), 0, 1, Duration(0.2f), [extra, rest, middle](float way) {
        extra->SetPosition(Lerp(rest, middle, way));
        extra->SetScale(1 - way);
    }).WaitForEnd();
    extra->SetVisible(false);
    PlaySound(SoundEffect::FlyGold2);
    Pulse(TextGold, {{1.3f, 0.2f}, {1, 0.1f}}, 0.1f);
    co_await Count(TextGold, ofLevel, _total, 0.4f, 0.1f).WaitForEnd();
}

Task<> GameSettleBoard::FlyPetEffect() {
    Handle<UIComponent> content = _baseWindow->Content();
    Handle<UIGraph> flyer = new UIGraph;
    content->Add(flyer);
    // Pet and line have different parents, so both points are converted to the content's space,
    // where the flyer lives.
    Vec2 from = _baseWindow->PetPlace->ToOther({}, *content);
    Vec2 to = _textExtraGolds->ToOther(_textExtraGolds->Size() / 2, *content);
    flyer->SetPosition(from);
    Handle<SceneObject> light = co_await UIHolder::Put(Effects + "PetSkill/Effect_UI_PetSkill_Blue.txt", flyer);
    // Without the light the flight is left out, and the caller goes straight on to the line.
    if (!light) co_return flyer->Dispose();
    TrySetActive(light->Find("Step_1"), true);
    co_await Tween::FromTo<Vec2>(flyer.Life(), from, to, Duration(0.3f), [flyer](Vec2 now) {
        flyer->SetPosition(now);
    }).WaitForEnd();
    TrySetActive(light->Find("Step_1/Step_2"), true);
    // The flyer stays 1 s while the caller continues after 0.55 s, so the light still shines as
    // the line begins to grow.
    Tween::Delay(
        1, [flyer] { flyer->Dispose(); }, flyer.Life());
    co_await Seconds(Duration(0.55f));
}

// Needed after a full count as well as a skipped one, because a stage left early leaves its figure
// unfinished.
void GameSettleBoard::ShowFinalFigures() {
    TextGold->SetText(std::to_string(_total));
    _textCombos->SetText(std::to_string(_coins->CurComboGolds));
    _textTips->SetText(std::to_string(_coins->TipGolds()));
}

Task<> GameSettleBoard::ShowAdDoubleGoldAnimation() {
    _graphOrganicFood->SetVisible(false);
    _textOrganicFood->SetVisible(false);
    Handle<UIObject> badge = _earningNode->Need("DoubleGold");
    badge->SetVisible(true);
    auto fade = [this, badge](float from, float to, float seconds) {
        return Tween::FromTo<float>(badge.Life(), from, to, Duration(seconds),
                                    [badge](float alpha) { badge->SetAlpha(alpha); });
    };
    fade(0, 1, 0.1f);
    Tween::FromTo<float>(badge.Life(), 0, 1, Duration(0.4f), [badge](float scale) { badge->SetScale(scale); });
    co_await Seconds(Duration(0.6f));
    fade(1, 0, 0.4f);
    PlaySound(SoundEffect::FlyGold2);
    Pulse(TextGold, {{1.3f, 0.8f}, {1, 0.3f}}, 0.3f);
    // Motion only: the window grants the second half itself, and _total keeps its single value, so
    // 300 counts to 600 while _total remains 300.
    co_await Count(TextGold, _total, 2 * _total, 1.2f, 0.2f).WaitForEnd();
}

}  // namespace Game

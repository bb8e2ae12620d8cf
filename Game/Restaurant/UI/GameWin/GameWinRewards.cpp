// The cells of the rewards: how they are laid out, what flies into them from new stars, and how they fly to the player.
#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

// Five rewards or more are split over two lines; up to four stay on one.
static constexpr int MostInOneRow = 4;
static constexpr float FlyingSize = 220;

// Keys, stars for decorations and gems lead; the others keep the order of their kinds.
static std::vector<DisplayReward> RewardDisplaySort(std::vector<DisplayReward> rows) {
    // The sort is stable, so rewards with equal keys keep the order in which they were granted.
    std::ranges::stable_sort(rows, {}, [](const DisplayReward& row) {
        constexpr int first[] = {CurrencyConfig::RestaurantKey, CurrencyConfig::DecorateCoin, CurrencyConfig::Gem};
        // The first part of the key is the place in the list above: key 0, decoration coin 1, gem
        // 2, and 3 for an id that is not in it. Among equal places false sorts before true, so
        // currencies come ahead of other kinds of reward.
        return std::pair(std::ranges::find(first, row.RewardId) - first,
                         row.DisplayType != RewardDisplayType::Currency);
    });
    return rows;
}

// Unfolds the reward node by its height, then brings the cells in one after the other. The skip
// flag is read anew for each cell, so a tap halfway through takes effect from the next step on.
Task<> GameWinWindow::ShowRewards() {
    if (_rewards.empty()) co_return;
    // Sorting works on a copy; _rewards keeps its own order for GetRewards.
    LayOutRewards(RewardDisplaySort(_rewards));
    _rewardNode->SetVisible(true);
    co_await Tween::FromTo<float>(_rewardNode.Life(), 0, 1, Duration(0.3f), [node = _rewardNode](float height) {
        node->SetScale({1, height});
    }).WaitForEnd();
    for (const Handle<CommonRewardItem>& cell : RewardItemList) {
        if (!IsSkipAnimation) co_await FlyFromNewStars(cell);
        co_await cell->PlayAnimation(!IsSkipAnimation);
    }
}

void GameWinWindow::LayOutRewards(const std::vector<DisplayReward>& rows) {
    // The division rounds up, so longest is the size of the fuller line. Five rewards give 2 lines
    // with longest 3, scale 0.8, gap -65 and page "two"; nine give longest 5 and page "long"; from
    // eleven on, longest is 6 and the gap tightens to -100.
    size_t count = rows.size(), lines = count > MostInOneRow ? 2 : 1, longest = (count + lines - 1) / lines;
    float scale = lines == 1 ? 1 : 0.8f, gap = lines == 1 ? -30 : longest < 6 ? -65 : -100;
    _rewardNode->SelectPage("Rows", lines == 1 ? "one" : longest <= MostInOneRow ? "two" : "long");
    _listReward->ReturnAll();
    // The shift is added to the present Y, so a second layout with two lines in the same window
    // would move the list by another 15.
    if (lines == 2) _listReward->SetY(_listReward->Y() + 15);
    RewardItemList.clear();
    for (size_t line = 0; line < lines; ++line) {
        auto cells = _listReward->AddItem().As<UIComponent>()->Need<UIList>("RewardList");
        cells->SetGaps({gap, 0});
        cells->ReturnAll();
        // An odd one goes below.
        for (size_t end = line + 1 == lines ? count : count / 2; RewardItemList.size() < end;) {
            auto cell = cells->AddItem().As<CommonRewardItem>();
            cell->SetScale(scale);
            // The number of cells made so far is also the index of the next reward, so the cell
            // may join the list only after this. With five rewards the first line ends at 2 and
            // takes 0 and 1, the second ends at 5 and takes 2 to 4.
            cell->Init(rows[RewardItemList.size()], 150);
            cell->SetTextCountScale(1.4f);
            RewardItemList.push_back(cell);
        }
    }
}

// Gems and keys come out of the stars that have earned them.
Task<> GameWinWindow::FlyFromNewStars(Handle<CommonRewardItem> cell) {
    int item = cell->Id();
    bool isGem = item == CurrencyConfig::Gem, isKey = item == CurrencyConfig::RestaurantKey;
    if (!_level->Rules().HasStars || (!isGem && !isKey)) co_return;
    const std::vector<LevelReward>& stars = Config<LevelConfig>().GetLevelRewards(_level->LevelInfo()->LevelId());
    // Shared with the callbacks, which count it down as the icons land, each holding its own
    // reference.
    auto inTheAir = std::make_shared<int>(0);
    int last = std::min(_level->LevelScore, static_cast<int>(stars.size()));
    // Only stars above the earlier best pay out: with a best of 1 and a score of 3 this visits
    // stars 2 and 3, at indexes 1 and 2. A score that does not beat the best sends nothing.
    for (int star = _level->HistoryLevelScore + 1; star <= last; ++star) {
        // An id is repeated once per piece, so a gem listed five times sends five icons; a key
        // sends at most one per star.
        auto count = std::ranges::count(stars[star - 1].Ids, item);
        if (isKey) count = std::min<ptrdiff_t>(count, 1);
        Vec2 from = _compPanel->Need("StarPos_" + std::to_string(star))->ToRoot(Vec2{});
        // The count rises after each launch and is waited for only after the loop, so even a
        // callback that ran at once would balance out.
        for (; count > 0; --count, ++*inTheAir)
            IconFlyHelper::PlayIconFlyingAnim(from - Vec2{FlyingSize, FlyingSize} / 2,
                                              Handle<UIObject>(cell->IconLoader()),
                                              {.IconData = item,
                                               .FlyObjSize = Vec2{FlyingSize, FlyingSize},
                                               .FlyTime = 0.2f,
                                               .IsTweenToTargetSize = true,
                                               .LastFlightEndCallBack = [inTheAir] { --*inTheAir; }});
    }
    co_await While([inTheAir] { return *inTheAir > 0; });
}

// Into the bars above, when the player leaves.
Task<> GameWinWindow::GetRewards() {
    // City coins have no cell of their own here, so a win with coins alone must still run the
    // flight.
    bool hasCoins = _level->CoinRewardCount > 0;
    if (RewardItemList.empty() && !hasCoins) co_return;
    {
        // Lives only in this block: the hold ends once the flights have started, before the two
        // closing waits.
        TouchHold hold;
        Content()->MoveToTop(*_commonCurrencyHud);
        Content()->MoveToTop(*_energyHud);
        _commonCurrencyHud->Show(ShowAnimType::TopEntry, false);
        // The energy bar comes in only if some reward grants endless energy; otherwise it stays
        // hidden, as FillCurrencyBar left it.
        if (std::ranges::any_of(_rewards, [](const DisplayReward& reward) {
                return Config<ConsumablesConfig>().GetEffectType(reward.TargetId) == EffectType::InfiniteEnergy;
            }))
            _energyHud->Show(ShowAnimType::TopEntry, false);
        co_await Seconds(Duration(0.3f));
        // No flight is awaited, so all cells leave together, and the coins with them from the icon
        // on the board.
        for (const Handle<CommonRewardItem>& cell : RewardItemList)
            cell->PlayFlyInBagAnimation({.CurrencyHud = _commonCurrencyHud,
                                         .EnergyHud = _energyHud,
                                         .HasBag = false,
                                         .HideSelfInTheBeginningOfFlying = false});
        if (hasCoins)
            _commonCurrencyHud->ChangeDisplayById(Config<CurrencyConfig>().CurrentCityCoin(), _level->CoinRewardCount,
                                                  Handle<UIObject>(_compSettle->LoaderIcon), true, true);
    }
    // These two waits do not go through Duration, so they last their full two seconds even after a
    // skip.
    co_await Seconds(0.8);  // the last icon has left
    // Not awaited: folding the node takes 0.25 seconds and runs inside the wait that follows.
    Tween::FromTo<float>(_rewardNode.Life(), 1, 0, 0.25f, [node = _rewardNode](float height) {
        node->SetScale({1, height});
    });
    co_await Seconds(1.2);  // it has landed and was counted
}

}  // namespace Game

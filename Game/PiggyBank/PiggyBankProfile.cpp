/*
 * Keeps the gems of the running piggy bank event, adds those of each win and takes out what was
 * sold. CurrentDiamondCount is what the bank holds and LastDiamondCount what its window last
 * showed; the gap between them decides on popups and on the gain the window plays. OnLevelWon
 * raises the first, UpdateLastDiamondCount brings the second level with it, and OnBroken lowers
 * both. An event with a new id starts again from zero.
 */
#include "Game/PiggyBank/PiggyBankProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PiggyBank/PiggyBankWindow.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Store/PackSale.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(PiggyBankProfile);

// Its stages

std::vector<int> PiggyBankProfile::GetStageDiamondCounts() const {
    // The leading 0 keeps the list from being empty, so MaxStageDiamondCount can call back() on
    // it. Without products that maximum is 0, and an empty bank counts as full.
    std::vector<int> stages{0};
    if (PiggyBankConfig)
        for (const PiggyBankProduct& product : PiggyBankConfig->Products) stages.push_back(product.Requirement);
    return stages;
}

int PiggyBankProfile::GetCurStageByScore(int gems) const {
    const std::vector<int> stages = GetStageDiamondCounts();
    // Searches from the top. With products at 100 and 250 gems, 99 gives 1, 100 gives 2 and 250
    // gives 3.
    for (int i = static_cast<int>(stages.size()) - 1; i > 0; --i)
        if (gems >= stages[static_cast<size_t>(i)]) return i + 1;
    return 1;
}

bool PiggyBankProfile::IsBreakable() const {
    const std::vector<int> stages = GetStageDiamondCounts();
    return stages.size() > 1 && CurrentDiamondCount > 0 && CurrentDiamondCount >= stages[1];
}

std::string PiggyBankProfile::GetProductId() const {
    if (!PiggyBankConfig || PiggyBankConfig->Products.empty()) return {};
    const auto& products = PiggyBankConfig->Products;
    // Takes the first product that needs more than the bank holds, so the products have to be in
    // rising order. With products at 100 and 250, 99 gems give the first and 100 the second; a
    // full bank gets the last.
    auto next = std::ranges::find_if(
        products, [this](const PiggyBankProduct& product) { return product.Requirement > CurrentDiamondCount; });
    return next == products.end() ? products.back().ProductId : next->ProductId;
}

// Wins

int PiggyBankProfile::GetGoldByDiff(int difficulty, int stars) {
    static constexpr int Gems[3][3] = {{25, 30, 35}, {50, 60, 70}, {65, 75, 85}};
    if (difficulty < 0 || difficulty > 2) {
        Log::Error(Format("The piggy bank knows no difficulty {0}", difficulty));
        return 0;
    }
    return stars < 1 || stars > 3 ? 0 : Gems[difficulty][stars - 1];
}

// It takes one level more than it takes to see the bank.
bool PiggyBankProfile::FillsNow() const {
    return GetStatus() == ActivityStatus::IsActive && GetStartRemainTime() < 0 && MaxPassLvl() != RequirementToJoin;
}

void PiggyBankProfile::OnLevelWon(int difficulty, int stars) {
    // Cleared before the check, or a level in which the bank has no part would show the win before
    // it.
    _lastWin.reset();
    if (!FillsNow()) return;
    const int gems = GetGoldByDiff(difficulty, stars);
    // Recorded before the count changes, and for a full bank too, so that the win window knows
    // where to start.
    _lastWin = Win{CurrentDiamondCount, gems, IsFull()};
    // With 240 gems, a maximum of 250 and a win of 35, the bank ends at 250; the recorded win
    // still says 35.
    const int filled = std::min(CurrentDiamondCount + gems, MaxStageDiamondCount());
    if (IsFull() || gems == 0 || filled < 1) return;
    LastScore = std::exchange(CurrentDiamondCount, filled);
    _addScore += gems;
    SaveToCache();
}

// The window

void PiggyBankProfile::SetCurrentDiamond(int gems) {
    CurrentDiamondCount = gems;
    SaveToCache();
}

void PiggyBankProfile::UpdateLastDiamondCount() {
    LastDiamondCount = CurrentDiamondCount;
    SaveToCache();
}
void PiggyBankProfile::OnOpenWindow() {
    NeedAutoOpenWindow = false;
    if (IsFull()) {
        ChangeAutoOpenWindow(false);
        // From here on a full bank is no reason by itself for CheckIsPopPiggyBank to open the
        // window.
        _popTag = false;
    }
    SaveToCache();
}

bool PiggyBankProfile::CheckIsPopPiggyBank() {
    if (!IsAssetExists() || GetStatus() != ActivityStatus::IsActive || GetStartRemainTime() >= 0) return false;
    if (NeedAutoOpenWindow) return true;
    if (IsFull() && AutoOpenWindow && _popTag) return true;
    // A stage reached since the window's last look. With stages at 100 and 250, going from 90 to
    // 120 pops up and going from 120 to 200 doesn't.
    return GetCurStageByScore(CurrentDiamondCount) > GetCurStageByScore(LastDiamondCount);
}

PackOrder PiggyBankProfile::Order() const {
    return {.ProductId = GetProductId(),
            .Offer = ActivityName,
            .Rewards = {{CurrencyConfig::Gem, CurrentDiamondCount}},
            .Channel = PiggyBankWindow::ClassViewName,
            .EventId = EventId};
}

// What was won since the order stays, and so does the bank of another event.
void PiggyBankProfile::OnBroken(const PackOrder& order) {
    if (order.EventId != EventId || order.Rewards.empty()) return;
    // Subtracts the order's own amount: 100 ordered with 130 now inside leaves 30.
    CurrentDiamondCount = std::max(0, CurrentDiamondCount - order.Rewards[0].Amount);
    // Both counts agree again, so the window finds no gain to play.
    LastDiamondCount = LastScore = CurrentDiamondCount;
    ChangeAutoOpenWindow(true);
    SaveToCache();
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, ActivityName);
}

// The entry in the town

std::string PiggyBankProfile::ShowBubbleText() const {
    // A full bank still shows its number until the town has taken the new gems.
    if (!IsFull() || _addScore > 0) return std::to_string(CurrentDiamondCount);
    return StringUtils::GetLocalizedString("PIGGY_BANK_INTERFACE_STATE") + "!";
}

int PiggyBankProfile::ScoreId() const {
    return CurrencyConfig::Gem;
}
std::optional<int> PiggyBankProfile::CheckShowGetScore() {
    // Set back to 0 while it is read, so the same gems aren't told twice.
    const int score = std::exchange(_addScore, 0);
    return score > 0 ? std::optional(score) : std::nullopt;
}

// The server

void PiggyBankProfile::UpdateLocalData(const InGameEvent& event) {
    // The same event brings new dates at most; its gems and config stay.
    if (event.EventId == EventId) return UpgradeDateTime(event);
    auto config = std::make_shared<Game::PiggyBankConfig>(event.ConvertConfig<Game::PiggyBankConfig>());
    EventId = event.EventId;
    UpgradeDateTime(event);
    // Has to be read before the move below, which leaves config empty.
    RequirementToJoin = config->Requirement;
    PiggyBankConfig = std::move(config);
    CurrentDiamondCount = LastDiamondCount = 0;
    NeedAutoOpenWindow = true;
    ChangeAutoOpenWindow(true);
    SaveToCache();
}

}  // namespace Game

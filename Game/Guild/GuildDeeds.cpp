// What the guild's tasks count of the player's deeds.
#include <algorithm>

#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildTaskInfo.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

namespace {

using enum DailyTaskType;
// Leaving or giving up a level sets all of these back. GTT_Win is among them, so plain wins are
// counted in a row, too.
constexpr DailyTaskType Streaks[] = {GTT_WinsWithNoThrow, GTT_WinsWithNoBurn, GTT_WinsWithNoAngry, GTT_Win};

void Count(DailyTaskType task, int count = 1, SetValueMethod method = SetValueMethod::Add) {
    Profile<GuildInformationProfile>()->CheckGuildTask(task, count, method);
}
// Equals with 0 sets the count itself, where Add with 0 would leave it alone.
void BreakStreak(DailyTaskType task) {
    Count(task, 0, SetValueMethod::Equals);
}
// One fault is enough: a ThrowCount of 2 sets GTT_WinsWithNoThrow back to 0, while a ThrowCount of
// 0 adds one win to it.
void CountStreak(DailyTaskType task, int faults) {
    faults > 0 ? BreakStreak(task) : Count(task);
}

// Reads the statistics of the level just won, so it has to run while Level() still has them. A win
// with one burnt dish and no other fault adds to GTT_Win and to the throw and angry streaks, and
// breaks the burn streak alone.
void CountWin() {
    const LevelStatistics& level = *Level()->LevelStatistics;
    Count(GTT_Win);
    CountStreak(GTT_WinsWithNoThrow, level.ThrowCount);
    CountStreak(GTT_WinsWithNoBurn, level.BurntCount);
    CountStreak(GTT_WinsWithNoAngry, level.CurLostCustomerCount);
    if (level.UsePropItem > 0) Count(GTT_UsePropsPassLevel);
}

void CountForGuild(Deed deed, const DeedDetails&) {
    switch (deed) {
        case Deed::ServedCalmGuest: return Count(GTT_ServeCustomerWithNoAngry);
        case Deed::UsedPetSkill: return Count(GTT_TriggerPetSkill);
        case Deed::UsedBooster:
        case Deed::UsedBoosterInLevel: return Count(ETT_UseProps);
        case Deed::ServedSmilingGuest: return Count(GTT_ServeSmilingCustomer);
        case Deed::AskedForHearts: return Count(GTT_RequestHeart);
        case Deed::HelpedGuildmate: return Count(GTT_Help);
        case Deed::LikedGuildNews: return Count(GTT_ThumbUp);
        case Deed::DonatedCoins:
        case Deed::DonatedValuables: return Count(GTT_Donate);
        case Deed::BoughtInGuildShop: return Count(GTT_BuyOnGuildShop);
        case Deed::TriedOnClothes: return Count(GTT_TryOnClothes);
        case Deed::BoughtClothes: return Count(ETT_PurchaseClothes);
        // Sets the count to 1 instead of adding, so a second payment leaves it at 1.
        case Deed::PaidInStore: return Count(ETT_Pay, 1, SetValueMethod::Equals);
        case Deed::PickedUpTownCoins: return Count(ETT_PickupMapCoin);
        case Deed::PickedUpTownGems: return Count(ETT_PickupMapGem);
        case Deed::GotAdvertGems: return Count(ETT_GetAdsGemReward);
        case Deed::WonLevel: return CountWin();
        case Deed::LeftLevel:
        case Deed::GaveUpLevel:
            for (DailyTaskType streak : Streaks) BreakStreak(streak);
            return;
        // Deeds that no guild task counts end here without effect.
        default: return;
    }
}
REGISTER(DeedCounter{2, CountForGuild});

}  // namespace

// Answers from the same list that a lost level resets, so a task added to Streaks changes both.
bool GuildTaskInfo::IsStreak(DailyTaskType task) {
    return std::ranges::find(Streaks, task) != std::end(Streaks);
}

}  // namespace Game

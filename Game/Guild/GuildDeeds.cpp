// What the guild's tasks count of the player's deeds.
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Guild/GuildDeed.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

namespace {

using enum DailyTaskType;

void Count(DailyTaskType task, int count = 1, SetValueMethod method = SetValueMethod::Add) {
    Profile<GuildInformationProfile>()->CheckGuildTask(task, count, method);
}
void BreakStreak(DailyTaskType task) {
    Count(task, 0, SetValueMethod::Equals);
}
void CountStreak(DailyTaskType task, int faults) {
    faults > 0 ? BreakStreak(task) : Count(task);
}

void CountWin() {
    const LevelStatistics& level = *Level()->LevelStatistics;
    Count(GTT_Win);
    CountStreak(GTT_WinsWithNoThrow, level.ThrowCount);
    CountStreak(GTT_WinsWithNoBurn, level.BurntCount);
    CountStreak(GTT_WinsWithNoAngry, level.CurLostCustomerCount);
    if (!Level()->LevelInfo()->LevelBuffs.Entries.empty() || level.UsePropItem > 0) Count(GTT_UsePropsPassLevel);
}

void CountForGuild(Deed deed, const DeedDetails&) {
    switch (deed) {
        case Deed::ServedCalmGuest: return Count(GTT_ServeCustomerWithNoAngry);
        case Deed::UsedPetSkill: return Count(GTT_TriggerPetSkill);
        case Deed::UsedBooster:
        case Deed::UsedBoosterInLevel: return Count(ETT_UseProps);
        case Deed::TriedOnClothes: return Count(GTT_TryOnClothes);
        case Deed::BoughtClothes: return Count(ETT_PurchaseClothes);
        case Deed::PaidInStore: return Count(ETT_Pay, 1, SetValueMethod::Equals);
        case Deed::PickedUpTownCoins: return Count(ETT_PickupMapCoin);
        case Deed::PickedUpTownGems: return Count(ETT_PickupMapGem);
        case Deed::GotAdvertGems: return Count(ETT_GetAdsGemReward);
        case Deed::WonLevel: return CountWin();
        case Deed::LostLevel:
            for (DailyTaskType streak : {GTT_WinsWithNoThrow, GTT_WinsWithNoBurn, GTT_WinsWithNoAngry, GTT_Win})
                BreakStreak(streak);
            return;
        default: return;
    }
}
REGISTER(DeedCounter{2, CountForGuild});

void CountDaily(DailyTaskType task, int count = 1) {
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_CheckTask, task, count, SetValueMethod::Add);
}
void CountForJigsaw(PuzzleTaskType task) {
    Messages().DispatchMessage(MessageKey::Puzzle_CheckTasks, task, 1, SetValueMethod::Add);
}

}  // namespace

void Did(GuildDeed deed, const DeedDetails& details) {
    switch (deed) {
        case GuildDeed::FinishedGuildTask: return CountDaily(ETT_ClearGuildQuest);
        case GuildDeed::SpokeInGuild: return CountForJigsaw(PuzzleTaskType::SpeechesOfTheGuild);
        case GuildDeed::AskedForHearts: return Count(GTT_RequestHeart);
        case GuildDeed::HelpedGuildmate: Count(GTT_Help); return CountForJigsaw(PuzzleTaskType::HelpGuildMembers);
        case GuildDeed::LikedGuildNews: return Count(GTT_ThumbUp);
        case GuildDeed::DonatedCoins:
            Count(GTT_Donate);
            CountDaily(ETT_GuildGoldDonate);
            return CountForJigsaw(PuzzleTaskType::DonateGoldCoinsToTheGuild);
        case GuildDeed::DonatedValuables: return Count(GTT_Donate), CountDaily(ETT_GuildDiamondDonate);
        case GuildDeed::BoughtInGuildShop: return Count(GTT_BuyOnGuildShop), CountDaily(ETT_PurchaseInGuildShop);
        case GuildDeed::GotGuildWelfare: return CountDaily(ETT_GetGuildWelfare);
        case GuildDeed::CheckedInAtGuild: return CountDaily(ETT_GuildSignIn, details.Count);
        case GuildDeed::GatheredGuildExperience: return CountDaily(ETT_GatherGuildExp, details.Count);
    }
}

}  // namespace Game

// Takes the player from a task to the place where it can be done. A feature that is still locked says when it opens.
#pragma once

namespace Game {

enum class GuildCenterPage : int;

namespace GoToManager {

void GotoHome();
void GotoShop();
void GotoBoostShop();
void GotoFeedPet();
void GotoGuild(GuildCenterPage defaultPage);
void GotoCompound();  // combining boosters
void OpenCurDeviceUpgradePanel();
void GotoClothShop();
void GotoChangeDressing();
void OpenCurMaxLevel();
void GotoAmusementPark();
void WatchAlbum();
void GoToGlobalRank();
void GoToDailyTask();
void GoToWeeklyTask();
void GoToClothingStore();  // GotoClothShop asks first whether the shop is open
void GoToSmileyRank();
void GotoLackStarLevel(int restaurantId);
void GotoStars();  // the next level, or those that still have some

}  // namespace GoToManager
}  // namespace Game

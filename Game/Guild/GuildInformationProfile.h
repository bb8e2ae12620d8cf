// What the game remembers of the player's guild between two answers of the server, and the player's own tasks,
// purchases and donations there. Days, weeks and months begin at the first look after their midnight.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Guild/GuildTaskInfo.h"

namespace Game {

enum class AdPlacement : int;
enum class AdType : int;

ENUM(GuildDonateType, Gem, Coins, Props)

class GuildInformationProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    // What the badges tell
    bool GuildSignCanClaim = false;
    bool NeedShowHeartCanClaimRedPoint = false;
    bool NeedShowGiftCanClaimRedPoint = false;
    bool ShowRedPoint() const {
        return NeedShowHeartCanClaimRedPoint || GuildSignCanClaim || NeedShowGiftCanClaimRedPoint;
    }

    int CacheTeamId = -1;  // -1: the player is in no guild
    void SetTeamId(int teamId);

    // The guild's shop, by the groups that GuildConfig names. The first look in a new period begins it, and everything
    // can be bought again.
    std::string lastRefreshTimeOfWeekShop;  // the first day of the period
    std::string lastRefreshTimeOfMonthShop;
    bool CheckNeedRefreshShop(int group) const;
    DateTime GetNextRefreshTime(int group);

    // Donations of a day
    std::string LastDonateTime;
    int DonateTimesOfCoins = 0;
    int DonateTimesOfGems = 0;
    int DonateTimesOfProps = 0;
    void CompleteDonateByType(GuildDonateType type);
    void CheckResetDonateTimes();

    int ExperienceToBring = 0;  // that the guild's server hasn't counted yet
    void TakeExperience(int amount);

    std::string HeartRequestTime;
    void SaveHeartRequestTime();
    int GetHeartRequestLeftTime(bool& isSameDay) const;  // seconds until the player may ask again; below 1: now

    // Messages that the player has seen in the inbox
    std::vector<int> CheckedUpCanClaimHeartMsgIds;
    std::vector<int> CheckedUpCanClaimGiftMsgIds;

    // Tasks. They are drawn when their page is first seen on a day, and count until then.
    Game::GuildTaskInfo GuildTaskInfo;
    void CheckRefreshTasks();
    std::vector<TaskEntryRef> GetTasks();  // as the page shows them: those to claim first
    void CheckGuildTask(DailyTaskType taskType, int value, SetValueMethod method);  // the player did something
    Granted FinishedTask(const TaskEntryRef& task);  // claims it; nothing when it isn't there to be claimed
    TaskEntryRef ChangeTask(const TaskEntryRef& task,
                            bool force);  // for another one; unless forced it uses up a free change
    TaskEntryRef GetTaskById(int taskId) const { return GuildTaskInfo.GetTaskById(taskId); }
    int GetFreeChangeTimes() const { return GuildTaskInfo.ExpValue; }
    bool AnyTaskCanClaim() const;

    void FixErrorData() override;
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(GuildInformationProfile, PersistentScriptableObject, GuildSignCanClaim, NeedShowHeartCanClaimRedPoint,
          NeedShowGiftCanClaimRedPoint, CacheTeamId, lastRefreshTimeOfWeekShop, lastRefreshTimeOfMonthShop,
          GuildTaskInfo, LastDonateTime, DonateTimesOfCoins, DonateTimesOfGems, DonateTimesOfProps, HeartRequestTime,
          ExperienceToBring, CheckedUpCanClaimHeartMsgIds, CheckedUpCanClaimGiftMsgIds)

private:
    void OnAdsCompleted(AdType type, AdPlacement placement);
};

}  // namespace Game

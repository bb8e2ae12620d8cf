// The guild's chests: every level that a member wins with three stars fills them, and each member opens them for
// himself. Chests that are open when the event ends, or when the next one begins, wait until the player has seen them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Server/DataModels/TeamChest.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

struct DayClaimGuildGoldCoin {
    std::string Date;  // by the device's calendar
    int GoldCoin = 0;
    RECORD(DayClaimGuildGoldCoin, Date, GoldCoin)
};

class GuildChestsProfile : public ServerActivity, public IActivityScore, public IMessageReceiver {
public:
    static constexpr int GuildGoldCoinPerDay = 50, GuildGoldCoinPerWin = 3;

    GuildChestsProfile() { ActivityName = "team_chest"; }

    TeamChestConfig EventConfig;  // of the newest event
    std::vector<StageReward> StageRewards;
    int Requirement = 0, MemberNumRequirement = 0;
    int NextEventId = 0;  // waits until the chests of this one have been seen to; 0: none
    bool NeedCheckClaimPassedEventReward = false;
    bool HadCheckedPassedReward = false;  // the event is over, and its chests have been seen to

    // As the server told it last; the members since the game was started
    std::vector<LeaderboardUserProfile> LeaderboardUserProfiles;  // the best first
    int RemoteScore = 0, RemoteRank = 0;                          // the player's own; a rank of 0: he isn't there
    int RemoteGuildScore = 0, RemoteClaimedStage = 0;
    // As this device does
    int TotalScore = 0;         // the player's own wins
    int LocalClaimedStage = 0;  // chests that he has opened
    int ClaimedIn = 0;          // the event in which he did, also when it comes a second time
    int LocalGuildScore = 0, LastShowScore = 0, LastShowRank = -1;  // what the page showed last
    int LedToPrizeOf = -1;  // the event to whose doors the town has led him after its end
    Game::DayClaimGuildGoldCoin DayClaimGuildGoldCoin;

    ActivityStatus GetStatus() const override;
    bool NeedUpdateData() const override;
    Task<bool> UpdateRemoteData();  // asks for the members' board; false: it didn't come
    const LeaderboardUserProfile* SelfLeaderboardUserProfile() const;  // null without a board

    // Chests
    bool IsNextChestOpen() const;
    Granted OpenNextChest();                  // nothing while it is closed
    Task<bool> ClaimChestRewards(int stage);  // tells the server how many he has opened
    bool CheckNeedClaimPassedEventRewards();  // the event is over: whether one is left to open
    void ChangeToNewEvent();
    std::vector<Reward> TakeUncollected() override { return {}; }  // SettleEndedEvent knows the guild's score
    bool IsPrizeWaiting() const;  // of an event that is over
    Task<> SettleEndedEvent();    // makes room for the next one

    int CanGetGuildGoldCoin();  // for one more win today
    bool CanShowRedPoint() const { return IsNextChestOpen(); }
    void OnChangeTeam();  // the player's guild is another one

    bool CanAutoOpenWindow() override;
    bool CanDisplayMenu() const override { return false; }
    RedPointEventType GetRedPointEventType() const override { return RedPointEventType::GuildChests; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_Guild"}; }
    bool ShowInGameWinWindow() const override { return _hasCounted && GetStatus() == ActivityStatus::IsActive; }
    int ScoreInGame() const override { return 1; }
    std::vector<Reward> InGameReward() const override;

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(GuildChestsProfile, ServerActivity, EventConfig, StageRewards, Requirement, MemberNumRequirement, NextEventId,
          NeedCheckClaimPassedEventReward, HadCheckedPassedReward, RemoteGuildScore, RemoteClaimedStage, TotalScore,
          LocalClaimedStage, ClaimedIn, LocalGuildScore, LastShowScore, LastShowRank, LedToPrizeOf, DayClaimGuildGoldCoin)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    bool IsOver() const;  // and keeps the next one out
    void Begin(int eventId);
    void TakeConfig();
    void TakeBoard(const GetTeamChestLeaderboardResult& board);
    Task<std::optional<GetTeamChestLeaderboardResult>> GetLeaderboardData();
    Task<bool> UploadScore();
    Task<> ReportWin();
    void OnLevelStart();
    void OnLevelWin(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    bool _hasCounted = false;  // the level that was just won
    int _guildCoinInGame = 0;
};

}  // namespace Game

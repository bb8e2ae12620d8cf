// Everything that analytics hears of.
#pragma once

#include "Game/Analytics/AnalyticsEvent.h"

namespace Game {

// Levels

struct EventLevelStarted {
    // The order of the fields is the contract here. The string and the list after it are matched
    // by place: LevelId is first and goes with missionID, Platform is twelfth and goes with
    // platform. A new field needs its name at the same place in the string, or the values after it
    // slip under the wrong names.
    int LevelId = 0;
    std::string LevelType, LevelGoal;
    // The outside names differ from the field names: PlayerGems goes to UGS as userGems and PetId
    // as petID. The string decides what UGS reads, so a change there changes the data even if no
    // field does.
    int LevelGoalTarget = 0, PlayerGems = 0, PlayerCoins = 0, PetId = 0, PetLevel = 0;
    std::string PetsOwned;
    int UserHeart = 0, UserKey = 0;
    std::string Platform;
    // A service with an exclamation mark is left out, and UGS= gives that service its own event
    // name and parameter names. The quoted pieces are joined with nothing between them, so the
    // comma after userGems at the end of the first piece must stay, or two names become one.
    ANALYTICS_EVENT(EventLevelStarted,
                    "!AppsFlyer UGS=missionStarted(missionID,missionType,missionGoal,missionGoalTarget,userGems,"
                    "userCoins,petID,petLevel,petsOwned,userHeart,userKey,platform)",
                    LevelId, LevelType, LevelGoal, LevelGoalTarget, PlayerGems, PlayerCoins, PetId, PetLevel, PetsOwned,
                    UserHeart, UserKey, Platform)
};
struct EventLevelCompleted {
    int LevelId = 0;
    std::string LevelType, LevelGoal;
    // LevelGoalTarget and LevelGoalReached are both int and stand side by side in the list.
    // Swapping them still compiles, and then target and result change places in the data.
    int LevelGoalTarget = 0, LevelGoalReached = 0, LevelCoinsEarned = 0, PlayerGems = 0, PlayerCoins = 0;
    int UserStarReached = 0, UserHeart = 0, UserKey = 0;
    std::string Platform;
    // Twelve names for twelve fields, as for the started level, but at other places: the coins of
    // the level and the goal reached come before the gems, so userGems is seventh here and fifth
    // there. Don't copy a list from one event to the other.
    ANALYTICS_EVENT(
        EventLevelCompleted,
        "!AppsFlyer UGS=missionCompleted(missionID,missionType,missionGoal,missionGoalTarget,"
        "missionGoalReached,missionCoinsEarned,userGems,userCoins,userStarReached,userHeart,userKey,platform)",
        LevelId, LevelType, LevelGoal, LevelGoalTarget, LevelGoalReached, LevelCoinsEarned, PlayerGems, PlayerCoins,
        UserStarReached, UserHeart, UserKey, Platform)
};
struct EventLevelFailed {
    // EventLevelQuited inherits these fields. One added, removed or moved here must be changed in
    // the strings of both events.
    int LevelId = 0;
    std::string LevelType, LevelGoal;
    int LevelGoalTarget = 0, LevelGoalReached = 0, PlayerGems = 0, PlayerCoins = 0, UserHeart = 0, UserKey = 0;
    std::string Platform;
    // Ten names: those of a completed level without missionCoinsEarned and userStarReached.
    ANALYTICS_EVENT(EventLevelFailed,
                    "!AppsFlyer UGS=missionFailed(missionID,missionType,missionGoal,missionGoalTarget,"
                    "missionGoalReached,userGems,userCoins,userHeart,userKey,platform)",
                    LevelId, LevelType, LevelGoal, LevelGoalTarget, LevelGoalReached, PlayerGems, PlayerCoins,
                    UserHeart, UserKey, Platform)
};
struct EventLevelQuited : EventLevelFailed {
    // This declaration hides any Names inherited from EventLevelFailed, so a level given up goes
    // out as missionQuited and not as missionFailed. The ten names must keep the order of the
    // base's fields: LevelGoalReached is fifth there, and missionGoalReached is fifth here.
    static constexpr std::string_view Names =
        "!AppsFlyer UGS=missionQuited(missionID,missionType,missionGoal,missionGoalTarget,missionGoalReached,userGems,"
        "userCoins,userHeart,userKey,platform)";
    // No fields are listed here, since the event adds none to those of its base.
    RECORD_FROM(EventLevelQuited, EventLevelFailed)
};
struct EventLevelProgress {
    int LevelId = 0;
    std::string LevelName;
    // Only AppsFlyer is given names here: LevelId goes to it as level_number and LevelName as
    // level_name. The text is the second value, so keep the number first.
    ANALYTICS_EVENT(EventLevelProgress, "!Firebase !GameAnalytics !UGS AppsFlyer=progress(level_number,level_name)",
                    LevelId, LevelName)
};
struct EventLevel20Completed {
    // The event has no fields, so its name is all it says, and each of the six levels treated this
    // way has a struct of its own. What follows the @ is the key of a token, not the event name
    // itself. Another level needs another struct and another key.
    ANALYTICS_EVENT(EventLevel20Completed, "!UGS !AppsFlyer Adjust=@Level20CompletedEventToken")
};
struct EventLevel30Completed {
    ANALYTICS_EVENT(EventLevel30Completed, "!UGS !AppsFlyer Adjust=@Level30CompletedEventToken")
};
struct EventLevel70Completed {
    ANALYTICS_EVENT(EventLevel70Completed, "!UGS !AppsFlyer Adjust=@Level70CompletedEventToken")
};
struct EventLevel120Completed {
    ANALYTICS_EVENT(EventLevel120Completed, "!UGS !AppsFlyer Adjust=@Level120CompletedEventToken")
};
struct EventLevel180Completed {
    ANALYTICS_EVENT(EventLevel180Completed, "!UGS !AppsFlyer Adjust=@Level180CompletedEventToken")
};
struct EventLevel540Completed {
    ANALYTICS_EVENT(EventLevel540Completed, "!UGS !AppsFlyer Adjust=@Level540CompletedEventToken")
};
struct EventBoosterUsed {
    // Three ints in a row, sent as boosterID, missionID and restaurantID. The compiler can't
    // notice when a caller fills them in the wrong order, so set them by name where possible.
    int BoosterId = 0, MissionId = 0, RestaurantId = 0;
    std::string BoosterUsedLocation;
    ANALYTICS_EVENT(EventBoosterUsed,
                    "!AppsFlyer UGS=boosterUsed(boosterID,missionID,restaurantID,boosterUsedLocation)", BoosterId,
                    MissionId, RestaurantId, BoosterUsedLocation)
};

// Adverts

struct EventAdShown {
    // An ad shown, clicked and completed carry the same two parameters, so the three can be
    // compared by type and placement. Keep them alike when one changes.
    std::string AdType, AdPlacement;
    ANALYTICS_EVENT(EventAdShown, "!AppsFlyer UGS=adShown(adType,adPlacement)", AdType, AdPlacement)
};
struct EventAdClick {
    std::string AdType, AdPlacement;
    // UGS knows this event as adClicked, not by the name of the struct.
    ANALYTICS_EVENT(EventAdClick, "!AppsFlyer UGS=adClicked(adType,adPlacement)", AdType, AdPlacement)
};
struct EventAdCompleted {
    std::string AdType, AdPlacement;
    ANALYTICS_EVENT(EventAdCompleted, "!AppsFlyer UGS=adCompleted(adType,adPlacement)", AdType, AdPlacement)
};
struct EventAdRewardedVideoCompleted {
    // There is no AdType here because the event name already tells the kind: rv_finish for a
    // rewarded video, it_finish for an interstitial. UGS is left out of both and hears of a
    // completed ad through EventAdCompleted, which does carry the type.
    std::string AdPlacement;
    ANALYTICS_EVENT(EventAdRewardedVideoCompleted, "!Firebase !GameAnalytics !UGS AppsFlyer=rv_finish(placement)",
                    AdPlacement)
};
struct EventAdInterstitialCompleted {
    std::string AdPlacement;
    ANALYTICS_EVENT(EventAdInterstitialCompleted, "!Firebase !GameAnalytics !UGS AppsFlyer=it_finish(placement)",
                    AdPlacement)
};

// Money

struct EventVirtualCurrencyEarned {
    int VirtualCurrencyId = 0, VirtualCurrencyAmount = 0;
    std::string VirtualCurrencyEarnedChannel;
    // An int can't say that it was never set: a MissionId left alone is 0, the same as a mission
    // numbered 0. Whoever reads the data can't tell the two apart.
    int MissionId = 0;
    ANALYTICS_EVENT(EventVirtualCurrencyEarned,
                    "!AppsFlyer UGS=virtualCurrencyEarned(virtualCurrencyID,virtualCurrencyAmount,"
                    "virtualCurrencyEarnedChannel,missionID)",
                    VirtualCurrencyId, VirtualCurrencyAmount, VirtualCurrencyEarnedChannel, MissionId)
};
struct EventVirtualCurrencySpent {
    int VirtualCurrencyId = 0, VirtualCurrencyAmount = 0;
    std::string VirtualCurrencySpentReason;
    // IsWelcomeBack is an int, so it is sent as a number. As a bool it would become true or false
    // for UGS and the text True or False for Firebase, which changes the type of the parameter.
    int MissionId = 0, BoosterID = 0, BoosterAmount = 0, IsWelcomeBack = 0;
    ANALYTICS_EVENT(EventVirtualCurrencySpent,
                    "!AppsFlyer UGS=virtualCurrencySpent(virtualCurrencyID,virtualCurrencyAmount,"
                    "virtualCurrencySpentReason,missionID,boosterID,boosterAmount,isWelcomeBack)",
                    VirtualCurrencyId, VirtualCurrencyAmount, VirtualCurrencySpentReason, MissionId, BoosterID,
                    BoosterAmount, IsWelcomeBack)
};
struct EventExchangeShopStarted {
    int VirtualCurrencyID = 0, VirtualCurrencyAmount = 0;
    ANALYTICS_EVENT(EventExchangeShopStarted,
                    "!AppsFlyer UGS=exchangeShopStarted(virtualCurrencyID,virtualCurrencyAmount)", VirtualCurrencyID,
                    VirtualCurrencyAmount)
};
struct EventExchangeShopEnded {
    // The earned amount comes before the plain amount, here and in the string. In
    // EventExchangeShopStarted the plain amount is second, so the same place means something else
    // in the two events.
    int VirtualCurrencyID = 0, VirtualCurrencyEarnedAmount = 0, VirtualCurrencyAmount = 0;
    ANALYTICS_EVENT(EventExchangeShopEnded,
                    "!AppsFlyer UGS=exchangeShopEnded(virtualCurrencyID,virtualCurrencyEarnedAmount,"
                    "virtualCurrencyAmount)",
                    VirtualCurrencyID, VirtualCurrencyEarnedAmount, VirtualCurrencyAmount)
};
// The receipt proves the purchase to whoever holds it, so it is for nobody but the service that checks purchases.
struct EventTransaction {
    std::string Store, TransactionId, ProductId;
    // The Adjust service keeps Revenue, Currency and TransactionId of a transaction by these very
    // names and drops the rest. Renaming one of the three fields means changing that filter too.
    double Revenue = 0;
    std::string Currency, Receipt, ReceiptSignature;
    int UserLastPlayedMissionID = 0;
    // The brackets for Firebase and GameAnalytics have seven places: five empty ones for Store to
    // Currency, then a dash each for Receipt and ReceiptSignature. A field put in before Receipt
    // needs one more empty place, or the dashes fall on Currency and Receipt and the signature is
    // no longer covered. Adjust has no such list, since AnalyticsServiceAdjust::LogEvent does the
    // filtering itself.
    ANALYTICS_EVENT(EventTransaction, "!UGS Adjust=@TransactionEventToken Firebase=(,,,,,-,-) GameAnalytics=(,,,,,-,-)",
                    Store, TransactionId, ProductId, Revenue, Currency, Receipt, ReceiptSignature,
                    UserLastPlayedMissionID)
};
struct EventFirstPurchase {
    std::string ProductId;
    // No service is left out here, and only AppsFlyer gets a name of its own for the event.
    ANALYTICS_EVENT(EventFirstPurchase, "AppsFlyer=unique_pu", ProductId)
};

// The player's way through the game

struct EventSceneEntered {
    std::string SceneName;
    ANALYTICS_EVENT(EventSceneEntered, "!AppsFlyer UGS=sceneEntered(sceneName)", SceneName)
};
struct EventIntroStarted {
    // With no name given for UGS and no fields, the event only marks that the moment came.
    // AppsFlyer alone is left out.
    ANALYTICS_EVENT(EventIntroStarted, "!AppsFlyer")
};
struct EventTutorialFinished {
    int TutorialId = 0;
    // A real bool, unlike the int flags of other events: UGS gets true or false, Firebase the text
    // True or False.
    bool IsTutorialSkipped = false;
    ANALYTICS_EVENT(EventTutorialFinished, "!AppsFlyer UGS=tutorialFinished(tutorialID,isTutorialSkipped)", TutorialId,
                    IsTutorialSkipped)
};
struct EventFirstTutorial {
    int Step = 0;
    std::string StepName;
    // The step is sent both as a number and as a name, in that order, so steps can be sorted by
    // one and read by the other.
    ANALYTICS_EVENT(EventFirstTutorial, "!Firebase !GameAnalytics !UGS AppsFlyer=tutorial(step,step_name)", Step,
                    StepName)
};
struct EventUIWindowOpened {
    std::string UIWindowName;
    ANALYTICS_EVENT(EventUIWindowOpened, "!AppsFlyer UGS=uiWindowOpened(uiWindowName)", UIWindowName)
};
struct EventPlayerReturnedOnDay7AndAbove {
    // This key has no EventToken at its end, unlike those of the levels. The setting must be spelt
    // exactly as it stands here.
    ANALYTICS_EVENT(EventPlayerReturnedOnDay7AndAbove, "!UGS !AppsFlyer Adjust=@PlayerReturnedOnDay7AndAbove")
};

// Tasks, season pass, home

struct EventDailyTaskRefresh {
    int TaskId = 0;
    std::string TaskType;
    ANALYTICS_EVENT(EventDailyTaskRefresh, "!AppsFlyer UGS=taskShown(taskID,taskType)", TaskId, TaskType)
};
struct EventDailyTaskGetReward {
    int TaskId = 0;
    std::string TaskType;
    // Sent as a number, and only with the claimed reward: EventDailyTaskRefresh has the same first
    // two parameters and nothing more.
    int RewardClaimed = 0;
    ANALYTICS_EVENT(EventDailyTaskGetReward, "!AppsFlyer UGS=taskRewardClaimed(taskID,taskType,rewardClaimed)", TaskId,
                    TaskType, RewardClaimed)
};
struct EventGuildTaskShown {
    // The three guild events have this one parameter in common, so a task can be followed by its
    // number from shown to refreshed or completed.
    int GuildTaskID = 0;
    ANALYTICS_EVENT(EventGuildTaskShown, "!AppsFlyer UGS=guildTaskShown(guildTaskID)", GuildTaskID)
};
struct EventGuildTaskCompleted {
    int GuildTaskID = 0;
    ANALYTICS_EVENT(EventGuildTaskCompleted, "!AppsFlyer UGS=guildTaskCompleted(guildTaskID)", GuildTaskID)
};
struct EventGuildTaskRefreshed {
    int GuildTaskID = 0;
    ANALYTICS_EVENT(EventGuildTaskRefreshed, "!AppsFlyer UGS=guildTaskRefreshed(guildTaskID)", GuildTaskID)
};
struct EventReturnTaskDailyRewards {
    int LoginDay = 0;
    // UGS calls this group welcomeBack where the structs say Return. Search for both words when
    // looking for its events.
    ANALYTICS_EVENT(EventReturnTaskDailyRewards, "!AppsFlyer UGS=welcomeBackDailyRewards(loginDay)", LoginDay)
};
struct EventReturnTasTaskShown {
    int WelcomeBackTaskID = 0;
    ANALYTICS_EVENT(EventReturnTasTaskShown, "!AppsFlyer UGS=welcomeBackTaskShown(welcomeBackTaskID)",
                    WelcomeBackTaskID)
};
struct EventReturnTaskCompleted {
    int WelcomeBackTaskID = 0, WelcomeBackTaskActivity = 0;
    ANALYTICS_EVENT(EventReturnTaskCompleted,
                    "!AppsFlyer UGS=welcomeBackTaskCompleted(welcomeBackTaskID,welcomeBackTaskActivity)",
                    WelcomeBackTaskID, WelcomeBackTaskActivity)
};
struct EventSeasonStageReached {
    // HasSeasonTicket is a number and not a bool. EventSeasonTicketPurchased sends the same three
    // parameters in the same order, so a change of type or name belongs in both.
    int SeasonEventID = 0, SeasonStage = 0, HasSeasonTicket = 0;
    ANALYTICS_EVENT(EventSeasonStageReached,
                    "!AppsFlyer UGS=seasonStageReached(seasonEventID,seasonStage,hasSeasonTicket)", SeasonEventID,
                    SeasonStage, HasSeasonTicket)
};
struct EventSeasonTicketPurchased {
    int SeasonEventID = 0, SeasonStage = 0, HasSeasonTicket = 0;
    ANALYTICS_EVENT(EventSeasonTicketPurchased,
                    "!AppsFlyer UGS=seasonGoldTicketPurchased(seasonEventID,seasonStage,hasSeasonTicket)",
                    SeasonEventID, SeasonStage, HasSeasonTicket)
};
struct EventDecorationItemUnlock {
    int DecoId = 0, SkinId = 0, UnlockOrder = 0;
    // DecoId, SkinId and UnlockOrder are all ints, so only their order ties them to decoID, skinID
    // and unlockOrder.
    ANALYTICS_EVENT(EventDecorationItemUnlock, "!AppsFlyer UGS=decoSkinUnlocked(decoID,skinID,unlockOrder)", DecoId,
                    SkinId, UnlockOrder)
};

// Styling

struct EventDUTaskSystemTaskStart {
    int TaskID = 0;
    ANALYTICS_EVENT(EventDUTaskSystemTaskStart, "!AppsFlyer UGS=dressUpTaskStarted(dressUpTaskID)", TaskID)
};
struct EventDUTaskSystemTaskComplete {
    int TaskID = 0, Score = 0, Stage = 0;
    // The names change on the way out: Score goes as dressUpGoalValueReached and Stage as
    // userStarReached. The failed task sends the score under the same name but has no stage.
    ANALYTICS_EVENT(EventDUTaskSystemTaskComplete,
                    "!AppsFlyer UGS=dressUpTaskCompleted(dressUpTaskID,dressUpGoalValueReached,userStarReached)",
                    TaskID, Score, Stage)
};
struct EventDUTaskSystemTaskFail {
    int TaskID = 0, Score = 0;
    ANALYTICS_EVENT(EventDUTaskSystemTaskFail,
                    "!AppsFlyer UGS=dressUpTaskFailed(dressUpTaskID,dressUpGoalValueReached)", TaskID, Score)
};
struct EventDUTaskDailyTaskShow {
    int Theme = 0;
    std::string Difficulty;
    // Goal is what the task asks for. The completed and failed events have Score in this place and
    // send it as dressUpGoalValueReached, so the two numbers must not be mixed up.
    int Goal = 0;
    std::string Type;
    ANALYTICS_EVENT(EventDUTaskDailyTaskShow,
                    "!AppsFlyer UGS=dressUpDailyTaskShown(dressUpDailyTaskThem,dressUpDailyTaskDifficulty,"
                    "dressUpDailyTaskGoal,dressUpDailyTaskType)",
                    Theme, Difficulty, Goal, Type)
};
struct EventDUTaskDailyTaskComplete {
    int Theme = 0;
    std::string Difficulty;
    int Score = 0, MissionID = 0;
    std::string Type;
    // MissionID stands between Score and Type, so the type is fifth here but fourth in
    // EventDUTaskDailyTaskShow. EventDUTaskDailyTaskFail has the same layout as this one.
    ANALYTICS_EVENT(EventDUTaskDailyTaskComplete,
                    "!AppsFlyer UGS=dressUpDailyTaskCompleted(dressUpDailyTaskThem,dressUpDailyTaskDifficulty,"
                    "dressUpGoalValueReached,missionID,dressUpDailyTaskType)",
                    Theme, Difficulty, Score, MissionID, Type)
};
struct EventDUTaskDailyTaskFail {
    int Theme = 0;
    std::string Difficulty;
    int Score = 0, MissionID = 0;
    std::string Type;
    ANALYTICS_EVENT(EventDUTaskDailyTaskFail,
                    "!AppsFlyer UGS=dressUpDailyTaskFailed(dressUpDailyTaskThem,dressUpDailyTaskDifficulty,"
                    "dressUpGoalValueReached,missionID,dressUpDailyTaskType)",
                    Theme, Difficulty, Score, MissionID, Type)
};

// Events of the calendar

struct EventAmusementParkSkillShown {
    int SkillId = 0;
    ANALYTICS_EVENT(EventAmusementParkSkillShown, "!AppsFlyer UGS=amusementParkSkillShown(skillID)", SkillId)
};
struct EventAmusementParkSkillSelected {
    int SkillId = 0;
    ANALYTICS_EVENT(EventAmusementParkSkillSelected, "!AppsFlyer UGS=amusementParkSkillSelected(skillID)", SkillId)
};
struct EventAmusementParkEnergyLost {
    std::string LoseEnergyReason;
    // Both numbers follow the reason in the list. The amount is second and the mission third.
    int LoseEnergyAmount = 0, MissionId = 0;
    ANALYTICS_EVENT(EventAmusementParkEnergyLost,
                    "!AppsFlyer UGS=amusementParkEnergyLost(loseEnergyReason,loseEnergyAmount,missionID)",
                    LoseEnergyReason, LoseEnergyAmount, MissionId)
};
struct EventTreasureFound {
    // EventID goes out as activityID, here and in EventOctopusFound. The two events differ in
    // their names alone, so their depths and times can be compared.
    int DivingDepth = 0, DivingTime = 0, EventID = 0;
    ANALYTICS_EVENT(EventTreasureFound, "!AppsFlyer UGS=treasureFound(divingDepth,divingTime,activityID)", DivingDepth,
                    DivingTime, EventID)
};
struct EventOctopusFound {
    int DivingDepth = 0, DivingTime = 0, EventID = 0;
    ANALYTICS_EVENT(EventOctopusFound, "!AppsFlyer UGS=octopusFound(divingDepth,divingTime,activityID)", DivingDepth,
                    DivingTime, EventID)
};
struct EventChristmasDailyLog {
    std::string ChristmasLoginName;
    int ChristmasLoginDays = 0;
    ANALYTICS_EVENT(EventChristmasDailyLog, "!AppsFlyer UGS=christmasDailyLog(christmasLoginName,christmasLoginDays)",
                    ChristmasLoginName, ChristmasLoginDays)
};
// These three share their names: the service compares the events' stages with one another.
struct EventDizivezuveFunStageUp {
    int DizivezuveFunStage = 0;
    // A DizivezuveFunStage of 3 arrives as eventGeneralLvUp with rizavEvirStage 3, exactly as a
    // RizavEvirStage of 3 does. Giving this parameter the name of its field would break the
    // comparison.
    ANALYTICS_EVENT(EventDizivezuveFunStageUp, "!AppsFlyer UGS=eventGeneralLvUp(rizavEvirStage)", DizivezuveFunStage)
};
struct EventDizivezuveFunStageDown {
    int DizivezuveFunStage = 0, MissionID = 0;
    // Going down also names the mission, which neither of the events for going up does.
    ANALYTICS_EVENT(EventDizivezuveFunStageDown, "!AppsFlyer UGS=eventGeneralLvBack(rizavEvirStage,missionID)",
                    DizivezuveFunStage, MissionID)
};
struct EventRizavEvirStageUp {
    int RizavEvirStage = 0;
    ANALYTICS_EVENT(EventRizavEvirStageUp, "!AppsFlyer UGS=eventGeneralLvUp(rizavEvirStage)", RizavEvirStage)
};
struct EventSailBlitzRaceEnded {
    // In the string the two rates belong to the robots of the race, not to the player. The highest
    // comes before the lowest.
    int PlayerRank = 0, MissionID = 0, MaxScoreRate = 0, MinScoreRate = 0;
    ANALYTICS_EVENT(EventSailBlitzRaceEnded,
                    "!AppsFlyer UGS=sailBlitzRaceEnded(userSailBlitzRaceRank,missionID,maxRobotScoreRate,"
                    "minRobotScoreRate)",
                    PlayerRank, MissionID, MaxScoreRate, MinScoreRate)
};
struct EventPuzzleActivityTaskCompleted {
    std::string puzzleName;
    int puzzleActivityTaskID = 0, puzzleActivityTaskRemained = 0;
    // No names follow the event name in the string, so the fields have no others than their own.
    // They start with a small letter, like the names in the other strings; keep to that when
    // adding one.
    ANALYTICS_EVENT(EventPuzzleActivityTaskCompleted, "!AppsFlyer UGS=puzzleActivityTaskCompleted", puzzleName,
                    puzzleActivityTaskID, puzzleActivityTaskRemained)
};

// Duels

struct EventResPKStopMatchmaking {
    int MatchmakingTime = 0;
    // The waiting time goes out as matchTime, the name that EventResPKGameStart also uses for its
    // MatchTime, so waits that ended in a duel and waits given up can be set side by side.
    ANALYTICS_EVENT(EventResPKStopMatchmaking, "!AppsFlyer UGS=pvpActivityQuit(matchTime)", MatchmakingTime)
};
struct EventResPKGameStart {
    int RestaurantID = 0, PetID = 0, PetLevel = 0, MatchTime = 0;
    bool IsDiamondSpent = false;
    ANALYTICS_EVENT(EventResPKGameStart,
                    "!AppsFlyer UGS=pvpActivityStarted(restaurantID,petID,petLevel,matchTime,isDiamondSpent)",
                    RestaurantID, PetID, PetLevel, MatchTime, IsDiamondSpent)
};
struct EventResPKGameEnd {
    std::string Result;
    int RestaurantID = 0, TargetGoal = 0;
    // TargetGoal is sent as activityGoalReached and Result as activityResult. Result comes first
    // although the start event begins with the restaurant.
    ANALYTICS_EVENT(EventResPKGameEnd,
                    "!AppsFlyer UGS=pvpActivityCompleted(activityResult,restaurantID,activityGoalReached)", Result,
                    RestaurantID, TargetGoal)
};

}  // namespace Game

// Which message becomes which event, and what is told with it.
#include "Engine/Data/Format.h"
#include "Engine/Platform/Device.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/ChristmasCalendar/CalendarMessages.h"
#include "Game/Activity/CityCoinsExchange/CoinExchangeMessages.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunMessages.h"
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/ReturnPack/ReturnPackProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskMessages.h"
#include "Game/Activity/RizavEvir/RizavEvirMessages.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/VorazDiving/DivingMessages.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Analytics/AnalyticsEvents.h"
#include "Game/Analytics/AnalyticsServices.h"
#include "Game/Analytics/AnalyticsTracking.h"
#include "Game/BattlePass/SeasonPassMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumableType.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/DressUpTask/StylingResultMessages.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/EarnedCurrencyMessages.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {
namespace {

// Takes a record directly, since AnalyticsEvent converts from one. The event merely points at it,
// and a temporary record is gone after this call, so LogEvent has to read what it needs before it
// returns.
void Log(const AnalyticsEvent& event) {
    AnalyticsTracking::Instance().LogEvent(event);
}

// The level id in the restaurant profile at the moment of the call. Events use it when their
// message doesn't bring a level of its own.
int Mission() {
    return Profile<RestaurantProfile>()->LevelId;
}

// What the player holds at the moment the event is built; the message that caused the event
// doesn't carry it.
int HeldOf(int currencyId) {
    return static_cast<int>(Profile<CurrencyProfile>()->GetCurrencyNumById(currencyId));
}

// Levels that are drawn for the player would share their numbers with the town's.
int FixLevelId(const LevelInfo& level) {
    const std::string id = std::to_string(level.LevelId());
    // A ChampionRank level 10234 becomes 99234: its first two digits give way to 99. An id of one
    // or two digits would have nothing left after the cut and stays as it is, as do the ids of all
    // other level types.
    return level.LevelType == LevelType::ChampionRank && id.size() > 2 ? std::stoi("99" + id.substr(2))
                                                                       : level.LevelId();
}

// Fills the fields that the level events share. Event can be any record that has fields of these
// names; what it has beyond them keeps its default until the caller sets it.
template <class Event>
Event AboutLevel(const LevelInfo& level) {
    // An activity level isn't counted to the city in its row but to the one the player is in.
    // Coins and keys below are those of this city.
    const int city =
        level.LevelType == LevelType::Activity ? Profile<RestaurantProfile>()->CurCityId() : level.Row().CityId;
    Event event;
    event.LevelId = FixLevelId(level);
    event.LevelType = EnumName(level.LevelType);
    event.LevelGoal = EnumName(level.LevelGoal());
    event.LevelGoalTarget = level.Row().GetLevelGoal();
    event.PlayerGems = HeldOf(CurrencyConfig::Gem);
    event.PlayerCoins = HeldOf(CurrencyTypeExtensions::GetCurrencyIdByCityId(CurrencyType::CityCoin, city));
    event.UserHeart = Profile<EnergyProfile>()->PlayerEnergy;
    event.UserKey = Profile<RestaurantProfile>()->QueryKeyCountByCityId(city);
    event.Platform = Device::Current().PlatformName;
    return event;
}

template <class Event>
Event AboutEndedLevel(const LevelInfo& level) {
    Event event = AboutLevel<Event>(level);
    // Without a level manager the field keeps its default, and the event is logged all the same.
    if (auto manager = LevelManager::Instance()) event.LevelGoalReached = manager->LevelGoalReached();
    return event;
}

void LogLevelStart() {
    const LevelInfo& level = ChosenLevel();
    auto event = AboutLevel<EventLevelStarted>(level);
    event.PetId = level.PetId;
    // The level names the pet that goes along, and the profile knows how far that pet has grown.
    event.PetLevel = Profile<PetProfile>()->GetPetLevel(level.PetId);
    event.PetsOwned = Profile<PetProfile>()->GetPetsOwned();
    Log(event);
}

void SendUserProperty() {
    SetAnalyticsUserProperty("Environment", "prod");
    SetAnalyticsUserProperty("MissionID", std::to_string(Mission()));
}

// Only the levels listed here have an event of their own; any other id logs nothing. A new
// milestone needs a case here and a record for its event.
void LogMilestone(int levelId) {
    switch (levelId) {
        case Levels::Numbered(1, 20): return Log(EventLevel20Completed());
        case Levels::Numbered(1, 30): return Log(EventLevel30Completed());
        case Levels::Numbered(2, 70): return Log(EventLevel70Completed());
        case Levels::Numbered(3, 120): return Log(EventLevel120Completed());
        case Levels::Numbered(3, 180): return Log(EventLevel180Completed());
        case Levels::Numbered(10, 360): return Log(EventLevel540Completed());
        default: return;
    }
}

void LogLevelCompleted() {
    const LevelInfo& level = ChosenLevel();
    auto event = AboutEndedLevel<EventLevelCompleted>(level);
    // Coins and stars are known to the manager alone. Without one both fields keep their defaults,
    // but the events below are still logged.
    if (auto manager = LevelManager::Instance()) {
        event.LevelCoinsEarned = static_cast<int>(manager->LevelStatistics->CurGolds);
        event.UserStarReached = manager->LevelScore;
    }
    Log(event);
    // Passes the id as FixLevelId left it, so a champion level whose number was changed isn't
    // taken for the town level with which it shared that number.
    LogMilestone(event.LevelId);
    const LevelEntry& row = level.Row();
    const bool isInTown = level.LevelType == LevelType::Normal || level.LevelType == LevelType::Extra;
    const std::string city = isInTown ? Config<CityConfig>().GetCityNameById(row.CityId) + "_" : "";
    const std::string restaurant = Config<RestaurantConfig>().GetNameByRegionId(row.Region);
    // A normal or extra level 5 of restaurant B in city A is logged as "A_B_5", one of any other
    // type as "B_5".
    Log(EventLevelProgress{event.LevelId, Format("{0}{1}_{2}", city, restaurant, row.RegionLvl)});
}

void LogBoosterUsed(int id, BoosterUsedLocation location) {
    EventBoosterUsed event{.BoosterId = id, .BoosterUsedLocation = EnumName(location)};
    const LevelInfo& level = ChosenLevel();
    // A booster may be used while no level entry is chosen. Mission and restaurant then keep their
    // defaults, because both are read from the level.
    if (level.LevelEntry()) {
        event.MissionId = FixLevelId(level);
        event.RestaurantId = level.Region();
    }
    Log(event);
}

void LogAdsCompleted(AdType type, AdPlacement placement) {
    const std::string place = EnumName(placement);
    // Each completed ad logs this general event. Interstitials and rewarded videos log a second
    // one of their own, which needs only the place since its name already tells the type.
    Log(EventAdCompleted{EnumName(type), place});
    if (type == AdType::Interstitial) Log(EventAdInterstitialCompleted{place});
    if (type == AdType::RewardedVideo) Log(EventAdRewardedVideoCompleted{place});
}

void LogVirtualCurrencySpent(int id, int amount, const CurrencySpentReason& reason) {
    // Channel and booster come from the reason that travels with the message. The level and
    // whether the player counts as returned are read from the profiles when the message arrives.
    Log(EventVirtualCurrencySpent{.VirtualCurrencyId = id,
                                  .VirtualCurrencyAmount = amount,
                                  .VirtualCurrencySpentReason = reason.Channel,
                                  .MissionId = Mission(),
                                  .BoosterID = reason.BoostId,
                                  .BoosterAmount = reason.BoostAmount,
                                  .IsWelcomeBack = Profile<ReturnPackProfile>()->CheckIsDuringReturned()});
}

// The exchange takes what is left of the former city's coins.
int ExchangedCoin(int activatedCity) {
    const auto& cities = Config<CityConfig>();
    const int former = cities.GetPrevCityId(activatedCity);
    // The first city has no former one, and 0 then stands for no coin.
    return former > 0 ? cities.GetCoinIdByCityId(former) : 0;
}
void LogCityCoinsExchangeStart(int activatedCity) {
    const int coin = ExchangedCoin(activatedCity);
    // Asks for the balance only if there is a coin, so with no former city both values are 0.
    Log(EventExchangeShopStarted{coin, coin ? HeldOf(coin) : 0});
}
void LogCityCoinsExchangeEnded(int activatedCity, int earned) {
    const int coin = ExchangedCoin(activatedCity);
    // The coin is worked out again from the same city, so the start and the end of an exchange
    // name the same one. The amount earned comes with the message, the balance is read now.
    Log(EventExchangeShopEnded{coin, earned, coin ? HeldOf(coin) : 0});
}

}  // namespace

// Connects the game's messages to analytics events. The listeners capture nothing: what they need
// beyond the message's arguments they read from profiles, configuration or the chosen level when
// it arrives. To add an event, write its record and register one more message here.
void AnalyticsTracking::RegisterEventSources() {
    using namespace MessageKey;
    // Registers each listener under this object's LifeId. A listener's parameters have to fit
    // those its message is declared with, in number and order.
    auto on = [this](auto message, auto listener) { Messages().RegisterMessage(message, LifeId(this), listener); };
    using Text = const std::string&;

    // Sent once right away, since the message below comes only when the passed level changes; from
    // then on that message keeps MissionID current.
    SendUserProperty();
    on(RestaurantProfile_UpdatePassedLevel, SendUserProperty);

    // The braces fill a record's fields by position, here and in the listeners below. Reordering
    // fields in a record therefore changes what is sent, and between fields of the same type the
    // compiler doesn't notice.
    on(Ads_AdsShow, [](AdType type, AdPlacement place) { Log(EventAdShown{EnumName(type), EnumName(place)}); });
    on(Ads_AdsClick, [](AdType type, AdPlacement place) { Log(EventAdClick{EnumName(type), EnumName(place)}); });
    on(Ads_AdsCompleted, LogAdsCompleted);
    on(Ads_AdsSkipped, [](AdType type, AdPlacement place) { Log(EventAdCompleted{EnumName(type), EnumName(place)}); });

    on(SceneController_SceneEntered, [](Text scene) {
        // Passing through the scene named "Loading" isn't logged, only the scenes entered besides
        // it.
        if (scene != "Loading") Log(EventSceneEntered{scene});
    });
    on(BeginCGWindow_Open, [] { Log(EventIntroStarted()); });
    on(LevelManager_LevelStart, LogLevelStart);
    on(LevelManager_LevelCompleted, LogLevelCompleted);
    on(LevelManager_LevelFailed, [] { Log(AboutEndedLevel<EventLevelFailed>(ChosenLevel())); });
    // Unlike a failed level, a quit one arrives with the message and may be null, in which case
    // nothing is logged. The statistics go unused, as AboutEndedLevel asks the level manager for
    // the goal reached.
    on(LevelManager_LevelQuited, [](const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>& level) {
        if (level) Log(AboutEndedLevel<EventLevelQuited>(*level));
    });
    on(LevelManager_BoosterUsed, LogBoosterUsed);
    on(Guide_Complete, [](int guide, bool isSkipped) { Log(EventTutorialFinished{guide, isSkipped}); });

    // The message brings currency, amount and channel; the level is added from the profile as the
    // currency arrives.
    on(UserResources_GetCurrency, [](int id, int amount, Text channel) {
        Log(EventVirtualCurrencyEarned{id, amount, channel, Mission()});
    });
    on(UserResources_CostCurrency, LogVirtualCurrencySpent);
    on(DailyTask_RefreshTask, [](int task, Text type) { Log(EventDailyTaskRefresh{task, type}); });
    on(DailyTask_RewardClaimed, [](int task, Text type, int progress) {
        Log(EventDailyTaskGetReward{task, type, progress});
    });
    on(Decoration_GetSkin, [](int piece, int skin, int order) { Log(EventDecorationItemUnlock{piece, skin, order}); });

    on(Challenge_SkillShown, [](int skill) { Log(EventAmusementParkSkillShown{skill}); });
    on(Challenge_GetSkill, [](int skill) { Log(EventAmusementParkSkillSelected{skill}); });
    // The mission comes with this message and isn't read from the profile as for the currencies
    // above.
    on(Challenge_TriggerLimit, [](Text reason, int amount, int mission) {
        Log(EventAmusementParkEnergyLost{reason, amount, mission});
    });
    on(UISystem_OpenWindow, [](Text window) { Log(EventUIWindowOpened{window}); });
    // Both messages of the exchange bring the city that was just activated, from which the
    // listeners find the former city's coin.
    on(CoinExchange_ShopActivated, LogCityCoinsExchangeStart);
    on(CoinExchange_ShopClosed, LogCityCoinsExchangeEnded);
    // The message starts with the event's id, the record ends with it: (7, 30, 12) is logged as
    // depth 30, time 12, event 7. The octopus below does the same.
    on(VorazDiving_NextLevel, [](int event, int depth, int time) { Log(EventTreasureFound{depth, time, event}); });
    // The box belongs to the message's signature and has to be accepted, but tells analytics
    // nothing.
    on(VorazDiving_Octopus, [](int event, int depth, int time, const Handle<VorazDivingUICompBox>&) {
        Log(EventOctopusFound{depth, time, event});
    });

    on(GuildSystem_TaskShown, [](int task) { Log(EventGuildTaskShown{task}); });
    on(GuildSystem_TaskCompleted, [](int task) { Log(EventGuildTaskCompleted{task}); });
    on(GuildSystem_TaskRefreshed, [](int task) { Log(EventGuildTaskRefreshed{task}); });
    on(ReturnTask_DailyRewards, [](int day) { Log(EventReturnTaskDailyRewards{day}); });
    on(ReturnTask_Shown, [](int task) { Log(EventReturnTasTaskShown{task}); });
    on(ReturnTask_Completed, [](int task, int activity) { Log(EventReturnTaskCompleted{task, activity}); });
    on(MessageKey::PlayerReturnedOnDay7AndAbove, [] { Log(EventPlayerReturnedOnDay7AndAbove()); });

    // All three values are ints, here and for the ticket below, so a swap would compile and only
    // show up in the reports.
    on(BattlePass_StageChange, [](int event, int stage, int ticket) {
        Log(EventSeasonStageReached{event, stage, ticket});
    });
    on(BattlePass_PurchasedTicket, [](int event, int stage, int ticket) {
        Log(EventSeasonTicketPurchased{event, stage, ticket});
    });
    on(ChristmasCalendar_Login, [](Text name, int day) { Log(EventChristmasDailyLog{name, day}); });
    on(DizivezuveFun_StageUp, [](int stage) { Log(EventDizivezuveFunStageUp{stage}); });
    on(DizivezuveFun_StageDown, [](int stage, int level) { Log(EventDizivezuveFunStageDown{stage, level}); });
    on(RizavEvir_StageUp, [](int stage) { Log(EventRizavEvirStageUp{stage}); });

    on(DressUpTask_SystemTaskStart, [](int task) { Log(EventDUTaskSystemTaskStart{task}); });
    on(DressUpTask_SystemTaskCompleted, [](int task, int score, int stage) {
        Log(EventDUTaskSystemTaskComplete{task, score, stage});
    });
    on(DressUpTask_SystemTaskFail, [](int task, int score) { Log(EventDUTaskSystemTaskFail{task, score}); });
    on(DressUpTask_DailyTaskShow, [](int theme, Text difficulty, int goal, Text type) {
        Log(EventDUTaskDailyTaskShow{theme, difficulty, goal, type});
    });
    // The end of a daily task, whether complete or failed, also tells the player's level, which
    // goes between score and type. The event for showing the task doesn't carry it.
    on(DressUpTask_DailyTaskComplete, [](int theme, Text difficulty, int score, Text type) {
        Log(EventDUTaskDailyTaskComplete{theme, difficulty, score, Mission(), type});
    });
    on(DressUpTask_DailyTaskFail, [](int theme, Text difficulty, int score, Text type) {
        Log(EventDUTaskDailyTaskFail{theme, difficulty, score, Mission(), type});
    });

    on(Sailing_TurnComplate, [](int rank, int mission, int highest, int lowest) {
        Log(EventSailBlitzRaceEnded{rank, mission, highest, lowest});
    });
    on(RestaurantPK_StopMatching, [](int seconds) { Log(EventResPKStopMatchmaking{seconds}); });
    on(RestaurantPK_GameStart, [](int restaurant, int pet, int matchTime, bool spentGems) {
        // The message has only the pet's id; its level is looked up now and goes in third place,
        // right after the id.
        Log(EventResPKGameStart{restaurant, pet, Profile<PetProfile>()->GetPetLevel(pet), matchTime, spentGems});
    });
    on(RestaurantPK_GameEnd, [](Text result, int restaurant, int goal) {
        Log(EventResPKGameEnd{result, restaurant, goal});
    });
    on(Purchase_FirstPurchase, [](Text product) { Log(EventFirstPurchase{product}); });
    on(Puzzle_TaskCompleted, [](Text puzzle, int task, int left) {
        Log(EventPuzzleActivityTaskCompleted{puzzle, task, left});
    });
}

}  // namespace Game

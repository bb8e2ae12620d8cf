// The windows of timed events, by the event server's names for them.
#include <unordered_map>

#include "Game/ActivePack/ActivityPassWindow.h"
#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarWindow.h"
#include "Game/Activity/ChristmasMap/ChristmasMapPreviewWindow.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeWindow.h"
#include "Game/Activity/CustomGift/NewYearGiftWindow.h"
#include "Game/Activity/CustomGift/WeekendGiftWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunPreviewWindow.h"
#include "Game/Activity/GuildPayGift/GuildPayGiftWindow.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Activity/RemoveAd/RemoveAdWindow.h"
#include "Game/Activity/ReturnTask/ReturnTaskWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirPreviewWindow.h"
#include "Game/Activity/Sailing/SailingPreviewWindow.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingPreviewWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"
#include "Game/Activity/VorazFishing/VorazFishingWindow.h"
#include "Game/Activity/WelcomePack/WelcomePackWindow.h"
#include "Game/Ads/AdsGemPackProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Ads/AdsTimesRewardWindow.h"
#include "Game/BattlePass/BattlePassDoubleScoreWindow.h"
#include "Game/BattlePass/BattlePassMainWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/InviteFriend/InviteFriendWindow.h"
#include "Game/MiniMapActivity/MiniMapMainWindow.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/PiggyBank/PiggyBankWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/RestaurantPKMainWindow.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankTopWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankPreviewWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankTopWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankWindow.h"

namespace Game {
namespace {

using Openers = std::unordered_map<std::string_view, void (*)()>;

void Run(const Openers& openers, const std::string& eventName) {
    if (auto found = openers.find(eventName); found != openers.end()) found->second();
}

template <class Window>
void Open() {
    PersistentObjectLocator::Get<UISystem>().Open<Window>().Detach();
}

// What can't be shown without the server says so instead.
template <class Window>
void OpenIf(bool hasData) {
    hasData ? Open<Window>() : Open<NetOffLineWindow>();
}
bool IsOnline() {
    return !NetworkHelper::CheckNetError(false);
}
template <class Window>
void OpenOnline() {
    OpenIf<Window>(IsOnline());
}
template <class Window, class EventProfile>
void OpenOnlineWithConfig() {
    OpenIf<Window>(IsOnline() && Profile<EventProfile>()->EventConfig);
}

// A story that is due at this button comes first.
template <class Window>
void OpenAfterStory(const char* button) {
    if (!DialogueManager::Instance()->CheckDialogueTrigger(TriggerDialogueType::OnButtonClick,
                                                           std::vector<std::string>{button}, Open<Window>))
        Open<Window>();
}

void WithAdvert(AdPlacement placement, void (*open)()) {
    if (!IsOnline()) return Open<NetOffLineWindow>();
    if (AdsProvider::Instance().IsRewardedAdReady(placement)) return open();
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_VIDEO_LOADING"));
}

void OpenEventRestaurants() {
    if (!Profile<MiniMapProfile>()->EventConfig) return Open<NetOffLineWindow>();
    OpenAfterStory<MiniMapMainWindow>("ClickMiniMapButton");
}

void OpenPiggyBank() {
    const auto& config = Profile<PiggyBankProfile>()->PiggyBankConfig;
    OpenIf<PiggyBankWindow>(config && !config->Products.empty());
}

void GoToHolidayMap() {
    Profile<ChristmasMapProfile>()->FromCityId = Profile<RestaurantProfile>()->CurCityId();
    Messages().DispatchMessage(MessageKey::SceneController_JumpScene, std::string(SharedConsts::SceneNameChristmasMap));
}

const Openers Windows{
    {"food_festival", OpenEventRestaurants},
    {"campaign_weekly", OpenOnline<WeekendGiftWindow>},
    {"voraz_diving", Open<VorazDivingWindow>},
    {"campaign_guild_gift", OpenOnline<GuildPayGiftWindow>},
    {"coins_exchange",
     [] {
         if (!Profile<CityCoinsExchangeProfile>()->CheckIsTimeOut()) Open<CityCoinsExchangeWindow>();
     }},
    {"team_tournament", [] { UIWindowHelper::OpenGuildWindow(GuildCenterPage::GuildEventsPage); }},
    {"invite_friend", Open<InviteFriendWindow>},
    {"campaign_new_year", OpenOnline<NewYearGiftWindow>},
    {"general_sailing", OpenOnlineWithConfig<SailingWindow, SailingProfile>},
    {"return_task", Open<ReturnTaskWindow>},
    {"general_dizivezuve_fun", Open<DizivezuveFunMainWindow>},
    {"general_advent_calendar",
     [] {
         OpenIf<ChristmasCalendarWindow>(IsOnline() && Profile<ChristmasCalendarProfile>()->IsSuccessfullyFetchedData);
     }},
    {"general_christmas_map", GoToHolidayMap},
    {"season_pass", Open<BattlePassMainWindow>},
    {"voraz_fishing", Open<VorazFishingWindow>},
    {"campaign_mystery_merchant", OpenOnline<MysteryMerchantWindow>},
    {"piggy_bank", OpenPiggyBank},
    {"welcome_pack", OpenOnline<WelcomePackWindow>},
    {"campaign_remove_ad", Open<RemoveAdWindow>},
    {"ads_times_reward", [] { WithAdvert(AdPlacement::AdsRewardTime, Open<AdsTimesRewardWindow>); }},
    {"campaign_black_friday", OpenOnline<BlackFridayPackWindow>},
    {"ads_gem_pack", [] { WithAdvert(AdPlacement::AdsGemPack, [] { Profile<AdsGemPackProfile>()->WatchAds(); }); }},
    {"activity_pass", Open<ActivityPassWindow>},
    {"champion_rank", Open<ChampionRankWindow>},
    {"smiley_rank", Open<SmileyRankWindow>},
    {"general_rizav_evir", Open<RizavEvirMainWindow>},
    {"cooking_pvp", Open<RestaurantPKMainWindow>},
    {"double_season_pass_points", Open<BattlePassDoubleScoreWindow>},
    {"general_jigsaw_quest", OpenOnlineWithConfig<PuzzleActivityMainWindow, PuzzleActivityProfile>},
};

const Openers PreviewWindows{
    {"voraz_diving", Open<VorazDivingPreviewWindow>},
    {"general_sailing", Open<SailingPreviewWindow>},
    {"general_dizivezuve_fun", Open<DizivezuveFunPreviewWindow>},
    {"general_christmas_map", Open<ChristmasMapPreviewWindow>},
    {"champion_rank", Open<ChampionRankPreviewWindow>},
    {"smiley_rank", Open<SmileyRankPreviewWindow>},
    {"general_rizav_evir", Open<RizavEvirPreviewWindow>},
};

const Openers TopWindows{
    {"smiley_rank", Open<SmileyRankTopWindow>},
    {"champion_rank", Open<ChampionRankTopWindow>},
};

}  // namespace

void UIWindowHelper::OpenAmusementParkWindow() {
    if (CheckAssetIsLackAndDownload(Config<AmusementParkConfig>().GetAllLabel())) return;
    OpenAfterStory<ActivityCenterWindow>("ClickAmusementParkButton");
}

Task<> UIWindowHelper::OpenActivityWindow(std::string eventName) {
    Run(Windows, eventName);
    co_return;
}

Task<> UIWindowHelper::OpenActivityPreviewWindow(std::string eventName) {
    Run(PreviewWindows, eventName);
    co_return;
}

Task<> UIWindowHelper::OpenServerActivityRankTopWindow(std::string eventName) {
    Run(TopWindows, eventName);
    co_return;
}

}  // namespace Game

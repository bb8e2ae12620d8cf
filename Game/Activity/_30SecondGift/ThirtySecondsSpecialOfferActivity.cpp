/*
 * Decides when the offer may come, caches the server's campaign and records showings and
 * purchases. Level messages keep a streak of wins; TriggerActivity weighs it against the clock,
 * the gems and the saved times, sets _triggered and fetches a campaign if the cached one is
 * missing or old. CanAutoOpenWindow then also needs a campaign and the label asset, and
 * OnWindowOpened uses up both trigger and streak. Those two live in memory, while the rest is
 * saved with DataSaver under one file name.
 */
#include "Game/Activity/_30SecondGift/ThirtySecondsSpecialOfferActivity.h"

#include "Game/Activity/SpecialOffer/Campaigns.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

static constexpr const char* File = "ThirtySecondsSpecialOffer";
static constexpr double Hour = 3600, Day = 24 * Hour;

ThirtySecondsSpecialOfferActivity::ThirtySecondsSpecialOfferActivity() {
    using Offer = ThirtySecondsSpecialOfferActivity;
    // Wins count from the moment this object exists, since nothing else subscribes it to the
    // levels.
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &Offer::OnLevelComplete);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, this, &Offer::OnGameFail);
}

void ThirtySecondsSpecialOfferActivity::OnLevelComplete(const std::shared_ptr<LevelStatistics>&,
                                                        const std::shared_ptr<LevelInfo>& level) {
    // Levels of other types neither lengthen the streak nor, in OnGameFail, break it.
    if (level->LevelType == LevelType::Normal) ++_successiveWinCount;
}
void ThirtySecondsSpecialOfferActivity::OnGameFail(const std::shared_ptr<LevelStatistics>&,
                                                   const std::shared_ptr<LevelInfo>& level) {
    if (level->LevelType == LevelType::Normal) _successiveWinCount = 0;
}

bool ThirtySecondsSpecialOfferActivity::CheckActivity(int64_t gemCount, DateTime now) const {
    constexpr int Monday = 1, Friday = 5;
    if (!Game::Config<SystemUnlockConfig>().CheckUnlock(Systems::GiftShop)) return false;
    if (now.DayOfWeek() != Monday && now.DayOfWeek() != Friday) return false;

    // Before the first showing this is the default date, so the pause since then is long enough
    // for either case below.
    const DateTime lastOpen = DataSaver::Load("LastOpenTime", DateTime(), File);
    const double sinceOpen = now - lastOpen;
    // The saved count belongs to the day of the last showing, so on another day it is taken as 0
    // without being rewritten.
    const int showings = lastOpen.Date() == now.Date() ? DataSaver::Load("OccurrenceCountInDay", 0, File) : 0;
    const bool isWellOff = gemCount >= 50;
    // With 50 gems or more, one win, ten minutes since the last showing and fewer than three
    // showings today are enough. With 49 it takes three wins and a full 24 hours.
    if (isWellOff ? _successiveWinCount < 1 || sinceOpen < 10 * 60 || showings > 2
                  : _successiveWinCount < 3 || sinceOpen < Day)
        return false;
    return now - DataSaver::Load("LastBuyTime", DateTime(), File) >= 7 * Day;
}

void ThirtySecondsSpecialOfferActivity::TriggerActivity() {
    _triggered = CheckActivity(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem), TimeKit::GetLocalTime());
    // The fetch isn't awaited. Until it ends, CanAutoOpenWindow goes by the cached campaign, if
    // there is one; a first campaign can make it true later without another trigger.
    if (_triggered && NeedUpdateData()) FetchData().Detach();
}

bool ThirtySecondsSpecialOfferActivity::CanAutoOpenWindow() const {
    return _triggered && Config() && AssetUpdateHelper::Instance().IsExistsAsset("Label_ThirtySecondsGift");
}

// What the server has said

std::optional<CampaignConfig> ThirtySecondsSpecialOfferActivity::Config() const {
    // An empty ProductId stands for no campaign, whether none was ever saved or the last request
    // brought nothing.
    auto config = DataSaver::Load("ServerCache", CampaignConfig{}, File);
    return config.ProductId.empty() ? std::nullopt : std::optional(std::move(config));
}

// The age is measured in UTC, as FetchData saves it, so a change of time zone doesn't affect it,
// unlike the days of the offer.
bool ThirtySecondsSpecialOfferActivity::NeedUpdateData() const {
    return !Config() || DateTime::UtcNow() - DataSaver::Load("ServerCacheTime", DateTime(), File) > Hour;
}

// Without an answer the old offer is over.
Task<> ThirtySecondsSpecialOfferActivity::FetchData() {
    const std::optional<CampaignConfig> answer = co_await AskForCampaign(Name);
    DataSaver::Save("ServerCache", answer.value_or(CampaignConfig{}), File);
    // Saved after a failed request too, but that doesn't hold back the next one: an empty campaign
    // makes NeedUpdateData true whatever the time.
    DataSaver::Save("ServerCacheTime", DateTime::UtcNow(), File);
}

// What the player has done

void ThirtySecondsSpecialOfferActivity::OnWindowOpened() {
    const DateTime now = TimeKit::GetLocalTime();
    // Has to be read before LastOpenTime is overwritten below, or each showing would seem to fall
    // on the same day as the last. A second showing today saves 2, the first one of a new day 1.
    const bool isSameDay = DataSaver::Load("LastOpenTime", DateTime(), File).Date() == now.Date();
    DataSaver::Save("OccurrenceCountInDay", isSameDay ? DataSaver::Load("OccurrenceCountInDay", 0, File) + 1 : 1, File);
    DataSaver::Save("LastOpenTime", now, File);
    // The next offer has to be earned with new wins.
    _successiveWinCount = 0;
    _triggered = false;
}
void ThirtySecondsSpecialOfferActivity::OnConverted() {
    // Saved without the time of day, so the pause of seven days ends at midnight: after a purchase
    // on Monday at 20:00, the next Monday passes from 00:00 on.
    DataSaver::Save("LastBuyTime", TimeKit::GetLocalTime().Date(), File);
}

}  // namespace Game

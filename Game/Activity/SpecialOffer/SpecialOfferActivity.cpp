/*
 * Keeps one special offer per name and decides whether it can be sold and whether its window may
 * open by itself. The event comes from the server through OnServerDataFetched, or from the offer's
 * own file when Data is first asked; the other getters go through Data and fall back to neutral
 * values without an event. The marks for bought and seen stand in the same file, so a new event
 * wipes them together with the old data.
 */
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"

#include <map>

#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

struct SpecialOffers : Singleton<SpecialOffers> {
    // The map owns the offers through pointers, so handles given out by Of stay good when more
    // names are added.
    std::map<std::string, std::unique_ptr<SpecialOfferActivity>> ByName;
};

Handle<SpecialOfferActivity> SpecialOfferActivity::Of(const std::string& name) {
    auto& offer = SpecialOffers::Instance().ByName[name];
    if (!offer) offer = std::make_unique<SpecialOfferActivity>(name);
    return offer.get();
}

const InGameEvent* SpecialOfferActivity::Data() const {
    // An event id of -1 stands for a file without an event, so the file is read once and not again
    // on each call. The pointer returned is good only until the next event replaces _data.
    if (!_data)
        _data = std::make_shared<InGameEvent>(DataSaver::Load("ServerCache", InGameEvent{.EventId = -1}, File()));
    return _data->EventId == -1 ? nullptr : _data.get();
}

int SpecialOfferActivity::EventId() const {
    return Data() ? Data()->EventId : -1;
}
std::optional<CampaignConfig> SpecialOfferActivity::Config() const {
    return Data() ? std::optional(Data()->ConvertConfig<CampaignConfig>()) : std::nullopt;
}
DateTime SpecialOfferActivity::StartDateTime() const {
    return Data() ? TimeKit::GetDateTime(Data()->StartTime) : DateTime();
}
DateTime SpecialOfferActivity::EndDateTime() const {
    return Data() ? TimeKit::GetDateTime(Data()->EndTime) : DateTime();
}
float SpecialOfferActivity::ShownDiscount() const {
    return Data() ? Config()->Discount : 0;
}

bool SpecialOfferActivity::IsConverted() const {
    return DataSaver::Load("IsConverted", false, File());
}
void SpecialOfferActivity::OnConverted() {
    // Saved before the message goes out, so whoever refreshes on it already finds the offer
    // unavailable.
    DataSaver::Save("IsConverted", true, File());
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _name);
}

ActivityStatus SpecialOfferActivity::GetStatus() const {
    const bool isOn = Data() && !IsConverted() && TimeKit::GetTimeSpanByDate(EndDateTime()) > 0;
    return isOn ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}
bool SpecialOfferActivity::CanAutoOpenWindow() {
    // OnSeen sets both marks: the flag holds for this run, the saved one for later runs.
    return AutoOpenWindow && !DataSaver::Load("IsSeen", false, File()) && GetStatus() == ActivityStatus::IsActive &&
           AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels());
}

void SpecialOfferActivity::OnSeen() {
    AutoOpenWindow = false;
    DataSaver::Save("IsSeen", true, File());
}

bool SpecialOfferActivity::NeedUpdateData() const {
    const int deadTime = Game::Config<ActivityConfig>().GetDeadTimeByActivityName(_name);
    // The span to a past time is negative, hence the minus: -600 gives 10, which is over a dead
    // time of 5 but not over one of 10. A negative dead time turns updates off.
    return deadTime >= 0 && -TimeKit::GetTimeSpanByDate(_lastUpdateTime) / 60 > deadTime;
}

void SpecialOfferActivity::OnServerDataFetched(const InGameEvent* event) {
    // Set even when no event came, so an empty answer also waits out the dead time.
    _lastUpdateTime = TimeKit::GetServerTimeUtc();
    if (!event) return;
    (void)event->ConvertConfig<CampaignConfig>();  // throws when it is damaged; then the old offer stays as it is
    // Must be worked out before _data is replaced, since EventId reads it. The same id only
    // refreshes the data and keeps the bought and seen marks.
    const bool isNew = event->EventId != EventId();
    // Clearing comes before the save below, or it would take the new event with it.
    if (isNew) DataSaver::CacheOf(File()).Clear();  // and with it that the last one was bought
    _data = std::make_shared<InGameEvent>(*event);
    DataSaver::Save("ServerCache", *event, File());
    if (isNew) Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _name);
}

}  // namespace Game

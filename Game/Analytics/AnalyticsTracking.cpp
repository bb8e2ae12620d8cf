/*
 * Picks, once after the login, the analytics services that hear of this player, and hands each
 * event to those of them that it names. Initialize keeps the user and the country, registers the
 * event sources, then starts every service whose row in Services fits both the installing store
 * and the country. LogEvent looks only into the map filled there, so events from before Initialize
 * are dropped.
 */
#include "Game/Analytics/AnalyticsTracking.h"

#include <algorithm>

#include "Engine/Platform/Device.h"
#include "Game/Analytics/AnalyticsServices.h"

namespace Game {
namespace {

struct Enabled {
    AnalyticsService Service;
    std::vector<AnalyticsStore> Stores;
    std::vector<std::string> Countries;  // none: all
};
using enum AnalyticsStore;
// Store and country must both fit. An Amazon player in the US gets the first three services but
// not UGS, and one from Xiaomi gets none, as no row lists that store. An installer that Installers
// doesn't have counts as Unknown, which three rows accept.
const std::vector<Enabled> Services{
    {AnalyticsService::Adjust, {GooglePlay, AppStore, Amazon, Unknown}, {}},
    {AnalyticsService::Firebase, {GooglePlay, AppStore, Amazon, Unknown}, {}},
    {AnalyticsService::GameAnalytics, {GooglePlay, AppStore, Amazon, Unknown}, {}},
    {AnalyticsService::UGS, {GooglePlay, AppStore}, {"US", "CA", "GB", "AU", "FR", "JP", "KR", "GE", "TW"}}};

const std::map<std::string, AnalyticsStore, std::less<>> Installers{
    {"com.android.vending", GooglePlay}, {"com.google.android.feedback", GooglePlay},
    {"com.amazon.venezia", Amazon},      {"com.microsoft.windowsstore", WindowsStore},
    {"com.xiaomi.market", Xiaomi},       {"com.oppo.market", Oppo},
    {"com.huawei.appmarket", Huawei},    {"com.lenovo.leos.appstore", Lenovo},
    {"com.asus.appmarket", Asus},        {"com.zing.zalo", Zalo}};

}  // namespace

AnalyticsTracking::AnalyticsTracking() = default;
AnalyticsTracking::~AnalyticsTracking() = default;

AnalyticsStore AnalyticsTracking::GetStore() {
    const auto store = Installers.find(Device::Current().InstallerName);
    return store == Installers.end() ? Unknown : store->second;
}

void AnalyticsTracking::Initialize(const std::string& userId, const std::string& countryCode) {
    if (_initialized) return;
    _userId = userId;
    _countryCode = countryCode;
    // RegisterTrackingServices reads both members, so they are set before it. The flag comes last:
    // an event sent while the sources are still registering is dropped.
    RegisterEventSources();
    RegisterTrackingServices();
    _initialized = true;
}

void AnalyticsTracking::RegisterTrackingServices() {
    const AnalyticsStore store = GetStore();
    for (const auto& [service, stores, countries] : Services)
        if (std::ranges::count(stores, store) && (countries.empty() || std::ranges::count(countries, _countryCode)))
            _trackingServices[service] = StartAnalyticsService(service, _userId);
}

void AnalyticsTracking::LogEvent(const AnalyticsEvent& event) {
    if (!_initialized) return;
    for (AnalyticsService service : event.Services())
        if (const auto tracking = _trackingServices.find(service); tracking != _trackingServices.end())
            tracking->second->LogEvent(event.EventNameByService(service), event.ParamsByService(service));
}

}  // namespace Game

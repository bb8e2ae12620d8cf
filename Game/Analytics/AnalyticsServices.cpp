/*
 * Turns events into JSON and hands them to the services, each in the form it takes. LogEvent of a
 * service filters or converts the parameters, and Tell then writes them to a file, posts them to
 * an address, or both, as the settings say. Ad revenue and user properties go to Tell directly,
 * without a service object. The origin of an installation takes a longer way: the Adjust service
 * compares it with the saved one when it is built, reports it to UGS and the game's server, and
 * saves it only after the server has answered.
 */
#include "Game/Analytics/AnalyticsServices.h"

#include <fstream>

#include "Engine/Core/Log.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Http.h"
#include "Engine/Data/Json.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Server/DataModels/InstallReferral.h"
#include "Game/Server/DataModels/PlayerData.h"

namespace Game {
namespace {

// Both ways out are optional and independent. With neither AnalyticsFile nor the address of the
// service set, the event is dropped without a word. The key of the address is made from the
// service's name, so Firebase reads FirebaseAddress.
void Tell(AnalyticsService service, const std::string& event, Json parameters) {
    const std::string name = EnumName(service);
    if (std::string file = Settings::Get("AnalyticsFile"); !file.empty())
        std::ofstream(file, std::ios::app) << DateTime::LocalNow().ToText("HH:mm:ss") << " " << name << " " << event
                                           << " " << parameters.ToText() << "\n";
    if (std::string address = Settings::Get(name + "Address"); !address.empty())
        Http::Send(Http::PostJson(address, Json::Object({{"event", event}, {"parameters", parameters}}).ToText()), {});
}

// Tries one type after another, as the value holds a single one. What is none of these and no text
// either becomes an empty text.
Json ToJson(const Value& value) {
    if (const int* number = value.As<int>()) return *number;
    if (const bool* flag = value.As<bool>()) return *flag;
    if (const float* number = value.As<float>()) return *number;
    if (const double* number = value.As<double>()) return *number;
    return value.Or<std::string>("");
}
// Texts are taken as they are, because ToText of a JSON text would add quotes. So 7 gives "7",
// true gives "True" and abc stays abc.
std::string ToText(const Value& value) {
    if (const bool* flag = value.As<bool>()) return *flag ? "True" : "False";
    const Json json = ToJson(value);
    return json.IsText() ? json.AsText() : json.ToText();
}
Json ToJson(const AnalyticsParameters& parameters, bool asTexts) {
    Json object = Json::Object();
    for (const auto& [name, value] : parameters) object.Set(name, asTexts ? Json(ToText(value)) : ToJson(value));
    return object;
}

class AnalyticsServiceFirebase : public IAnalyticsService {
    void LogEvent(const std::string& eventName, const AnalyticsParameters& eventParameters) override {
        // Numbers stay numbers, but a bool goes as the text True or False.
        Json typed = Json::Object();
        for (const auto& [name, value] : eventParameters)
            typed.Set(name, value.Is<bool>() ? Json(ToText(value)) : ToJson(value));
        Tell(AnalyticsService::Firebase, eventName, typed);
    }
};

// Counts sessions by itself and takes no events.
class AnalyticsServiceGameAnalytics : public IAnalyticsService {
    void LogEvent(const std::string&, const AnalyticsParameters&) override {}
};

class AnalyticsServiceUGS : public IAnalyticsService {
public:
    // Without a user id the service exists but sends nothing. The id is looked at only here, so
    // one that comes later needs a new service object.
    explicit AnalyticsServiceUGS(const std::string& userId) : _isReady(!userId.empty()) {}
    void LogEvent(const std::string& eventName, const AnalyticsParameters& eventParameters) override {
        if (_isReady && eventName != "Transaction")
            Tell(AnalyticsService::UGS, eventName, ToJson(eventParameters, false));
    }

private:
    bool _isReady;
};

// Without the setting the key itself serves as the event name. LogEvent of Adjust recognises a
// transaction by this value, so it must match what EventTransaction names after its @.
std::string TransactionToken() {
    return Settings::Get("TransactionEventToken", "TransactionEventToken");
}

}  // namespace

// The caller owns the service and must expect null, which is what AppsFlyer gives. Building the
// Adjust service can already send the installation's origin.
std::unique_ptr<IAnalyticsService> StartAnalyticsService(AnalyticsService service, const std::string& userId) {
    switch (service) {
        case AnalyticsService::Adjust: return std::make_unique<AnalyticsServiceAdjust>();
        case AnalyticsService::Firebase: return std::make_unique<AnalyticsServiceFirebase>();
        case AnalyticsService::GameAnalytics: return std::make_unique<AnalyticsServiceGameAnalytics>();
        case AnalyticsService::UGS: return std::make_unique<AnalyticsServiceUGS>(userId);
        case AnalyticsService::AppsFlyer: break;  // for no store so far
    }
    return nullptr;
}

void SetAnalyticsUserProperty(const std::string& name, const std::string& value) {
    Tell(AnalyticsService::Firebase, "UserProperty", Json::Object({{name, value}}));
}

void ReportAdRevenue(const AdImpression& from) {
    Tell(AnalyticsService::Adjust, "AdRevenue",
         Json::Object({{"Source", from.Platform},
                       {"Revenue", from.Dollars},
                       {"Currency", "USD"},
                       {"Network", from.Network},
                       {"Unit", from.Unit},
                       {"Placement", from.Placement}}));
    // The same impression goes out under two event names with equal values, so adding up both
    // would count the revenue twice.
    for (const char* event : {"ad_impression", "custom_ad_impression"})
        Tell(AnalyticsService::Firebase, event,
             Json::Object({{"ad_platform", from.Platform},
                           {"ad_source", from.Network},
                           {"ad_unit_name", from.Unit},
                           {"ad_format", from.Format},
                           {"currency", "USD"},
                           {"value", from.Dollars}}));
}

// Where the installation comes from is told once, and of a player: without an account it waits for a later start.
static constexpr const char *OriginFile = "Origin", *OriginKey = "Told";
// Joins what makes one origin differ from another, for example "Summer|Ads|" with no click label.
// Cost and creative are not part of it, so a change in them alone is not told again.
static std::string OriginOf(const InstallAttribution& from) {
    return from.Campaign + "|" + from.Network + "|" + from.ClickLabel;
}
static std::string ToldOrigin() {
    return DataSaver::Load<std::string>(OriginKey, "", OriginFile);
}

// The attribution is taken by value, since the coroutine can go on after the caller's object is
// gone. An error with code 0 does not count as heard: the task ends unsaved, and a later start
// tries again. If only the referral fails this way, both requests are repeated then.
static Task<> TellServer(InstallAttribution from) {
    // What the server has refused, it refuses again.
    auto hasHeard = [](const ServerAnswer<ResultEmpty>& answer) { return answer || answer.Error->ErrorCode != 0; };
    UpdateUserAttributionRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Network = from.Network;
    request.Campaign = from.Campaign;
    request.CostAmount = from.CostAmount;
    request.CostCurrency = from.CostCurrency;
    if (!hasHeard(co_await ServerHttpApi::UpdateUserAttribution(request))) co_return;
    if (!from.ClickLabel.empty()) {
        InstallReferralRequest referral;
        referral.UserId = LoginUtils::GetBackendId();
        referral.ReferrerId = from.ClickLabel;
        if (!hasHeard(co_await ServerHttpApi::InstallReferral(referral))) co_return;
    }
    // Saved last, so that an origin counts as told only when every request needed has been heard.
    DataSaver::Save(OriginKey, OriginOf(from), OriginFile);
}

AnalyticsServiceAdjust::AnalyticsServiceAdjust() {
    InstallAttribution attribution{.Campaign = Settings::Get("InstallCampaign"),
                                   .Network = Settings::Get("InstallNetwork"),
                                   .ClickLabel = Settings::Get("InstallReferrer")};
    // A campaign alone is not enough: a network or a click label must be there as well.
    const bool isKnown = !attribution.Network.empty() || !attribution.ClickLabel.empty();
    if (isKnown && !LoginUtils::GetBackendId().empty() && OriginOf(attribution) != ToldOrigin())
        OnAttributionChanged(attribution);
}

void AnalyticsServiceAdjust::LogEvent(const std::string& eventName, const AnalyticsParameters& eventParameters) {
    AnalyticsParameters sent = eventParameters;
    if (eventName == TransactionToken()) {
        // Of a transaction only these three parameters leave for Adjust, which keeps the receipt
        // and its signature out. The event's own string does not exclude them for this service.
        std::erase_if(sent, [](const auto& parameter) {
            return parameter.first != "Revenue" && parameter.first != "Currency" && parameter.first != "TransactionId";
        });
    }
    // A transaction keeps its types, so Revenue stays a number. Every other event has all its
    // values sent as texts.
    Tell(AnalyticsService::Adjust, eventName, ToJson(sent, eventName != TransactionToken()));
}

// Keeps what stands before the second underscore: "US_Video_May" gives "US_Video". With fewer than
// two underscores the whole name is kept, and an empty one counts as "Organic".
std::string AnalyticsServiceAdjust::GetAttributionChannelFromCampaignName(const std::string& campaign) {
    const size_t first = campaign.find('_');
    const size_t second = first == std::string::npos ? first : campaign.find('_', first + 1);
    return campaign.empty() ? "Organic" : campaign.substr(0, second);
}

void AnalyticsServiceAdjust::OnAttributionChanged(const InstallAttribution& from) {
    // UGS is told at once, without waiting for the server, so it can hear the same origin again at
    // a later start if the server gave no answer.
    Tell(AnalyticsService::UGS, "adjustAttribution",
         Json::Object({{"acquisitionChannel", GetAttributionChannelFromCampaignName(from.Campaign)},
                       {"adjAttrActivityKind", "UNKNOWN"},
                       {"adjAttrAdgroup", from.Adgroup},
                       {"adjAttrCampaign", from.Campaign},
                       {"adjAttrCostAmount", static_cast<float>(from.CostAmount)},
                       {"adjAttrCostCurrency", from.CostCurrency},
                       {"adjAttrCostType", from.CostType},
                       {"adjAttrCreative", from.Creative},
                       {"adjAttrNetwork", from.Network},
                       {"adjAttrTrackerName", from.TrackerName},
                       {"adjAttrTrackerToken", from.TrackerToken}}));

    TellServer(from).Detach();
}

}  // namespace Game

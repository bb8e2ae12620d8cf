// The outside services that analytics knows, each with its own way to take an event. Their clients can't be had
// everywhere, so what one would send goes, as JSON, to the address that a setting named like the service gives
// ("FirebaseAddress"), and to nobody without it. To read along:
//
//     ./play --setting AnalyticsFile=events.txt
#pragma once

#include <memory>
#include <string>

#include "Game/Analytics/AnalyticsEvent.h"

namespace Game {

class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;
    virtual void LogEvent(const std::string& eventName, const AnalyticsParameters& eventParameters) = 0;
};

std::unique_ptr<IAnalyticsService> StartAnalyticsService(AnalyticsService service, const std::string& userId);

// What brought the player here, as the attribution service tells it once it knows.
struct InstallAttribution {
    std::string Campaign, Adgroup, Creative, Network, TrackerName, TrackerToken;
    std::string ClickLabel;  // the player who has invited this one
    std::string CostType, CostCurrency;
    double CostAmount = 0;
};

// What is known of the player as long as nothing else is said.
void SetAnalyticsUserProperty(const std::string& name, const std::string& value);

// An advert was seen, and paid for.
struct AdImpression {
    std::string Platform, Network, Unit, Format, Placement;
    double Dollars = 0;
};
void ReportAdRevenue(const AdImpression& impression);

class AnalyticsServiceAdjust : public IAnalyticsService {
public:
    AnalyticsServiceAdjust();
    void LogEvent(const std::string& eventName, const AnalyticsParameters& eventParameters) override;

    static void OnAttributionChanged(const InstallAttribution& attribution);
    // "Spring_Video_2" is the channel "Spring_Video"; no campaign is "Organic".
    static std::string GetAttributionChannelFromCampaignName(const std::string& campaign);
};

}  // namespace Game

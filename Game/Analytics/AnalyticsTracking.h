// The one place through which the game reports what happens to the analytics services. It listens to the game's
// messages (AnalyticsEventSources.cpp); whoever has something that no message tells says it here:
//
//     AnalyticsTracking::Instance().LogEvent(EventFirstTutorial{.Step = 3210001, .StepName = "tap_pan"});
//
// Nothing leaves the computer unless a service is configured; see AnalyticsServices.h for how to read along.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Analytics/AnalyticsEvent.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class IAnalyticsService;

ENUM(AnalyticsStore, Unknown, AppStore, GooglePlay, Amazon, WindowsStore, Xiaomi, Oppo, Huawei, Lenovo, Samsung, Asus,
     Zalo)

class AnalyticsTracking : public Object, public Singleton<AnalyticsTracking> {
public:
    AnalyticsTracking();
    ~AnalyticsTracking() override;

    void Initialize(const std::string& userId, const std::string& countryCode);  // once, after the login
    void LogEvent(const AnalyticsEvent& event);                                  // until then nothing is kept
    static AnalyticsStore GetStore();                                            // that installed the game

private:
    void RegisterEventSources();
    void RegisterTrackingServices();

    bool _initialized = false;
    std::string _userId, _countryCode;
    std::map<AnalyticsService, std::unique_ptr<IAnalyticsService>> _trackingServices;
};

}  // namespace Game

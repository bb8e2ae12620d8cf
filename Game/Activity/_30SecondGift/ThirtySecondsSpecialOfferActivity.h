// An offer for whoever wins in a row, on Mondays and Fridays: it shows itself in the town for a moment, and then it is
// gone. All its days and pauses follow the device's clock.
#pragma once

#include <memory>
#include <optional>

#include "Engine/Core/Task.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

struct CampaignConfig;
struct LevelInfo;
struct LevelStatistics;

class ThirtySecondsSpecialOfferActivity : public Singleton<ThirtySecondsSpecialOfferActivity>, public Object {
public:
    static constexpr const char* Name = "thirty_seconds_offer";

    ThirtySecondsSpecialOfferActivity();

    bool CheckActivity(int64_t gemCount, DateTime now) const;  // it may come
    void TriggerActivity();                                    // on each way to the town
    bool CanAutoOpenWindow() const;
    std::optional<CampaignConfig> Config() const;

    void OnWindowOpened();
    void OnConverted();

private:
    bool NeedUpdateData() const;
    Task<> FetchData();
    void OnLevelComplete(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnGameFail(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    int _successiveWinCount = 0;
    bool _triggered = false;
};

}  // namespace Game

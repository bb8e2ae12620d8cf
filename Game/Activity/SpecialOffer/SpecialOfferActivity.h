// A pack that the event server offers for some days, until it is bought. What the server last said, and whether the
// pack was bought, stand in a small file of their own, so the offer is there at once after a new start.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/Entity/IActivity.h"

namespace Game {

struct CampaignConfig;

class SpecialOfferActivity : public Object,
                             public IActivity,
                             public IActivityServer,
                             public ISideMenuTime,
                             public ISideMenuDiscount {
public:
    explicit SpecialOfferActivity(std::string name) : _name(std::move(name)) {}

    static Handle<SpecialOfferActivity> Of(const std::string& name);  // one in a session

    bool AutoOpenWindow = true;  // its window hasn't been seen in this run
    void OnSeen();               // it asks only once

    int EventId() const;  // -1: none
    std::optional<CampaignConfig> Config() const;
    bool IsConverted() const;  // bought
    void OnConverted();

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    std::string GetActivityName() const override { return _name; }
    DateTime StartDateTime() const override;
    DateTime EndDateTime() const override;
    float ShownDiscount() const override;

    bool NeedUpdateData() const override;
    void OnServerDataFetched(const InGameEvent* event) override;

private:
    const InGameEvent* Data() const;
    std::string File() const { return "SpecialOffer_" + _name; }

    std::string _name;
    DateTime _lastUpdateTime;
    mutable std::shared_ptr<InGameEvent> _data;  // read from the file when it is first needed
};

}  // namespace Game

// The card of a wave challenge: when it is open, how many chances are left today, what it pays, and the way into it.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Game/Activity/AmusementPark/CompActivityBase.h"

namespace Game {

class CommonCurrencyHudComponent;
class RedPointNodeBase;
struct AmusementParkEntry;
struct AmusementParkEventEntry;
struct Reward;

ENUM(ActivityState, Normal, NoChance, Unopened, Locked)

class CompActivityItem : public CompActivityBase {
public:
    void Initialize(std::shared_ptr<AmusementParkEventEntry> event, Handle<CommonCurrencyHudComponent> purse);
    void CheckGuide() override;
    void RefreshUI() override;

private:
    void ShowWhatItIs();
    std::vector<Reward> Rewards() const;
    ActivityState State() const;
    void ClickPlayButton();
    Task<> BuyTicket();
    void StartChallenge();

    std::shared_ptr<AmusementParkEventEntry> _profile;
    const AmusementParkEntry* _row = nullptr;
    Handle<CommonCurrencyHudComponent> _purse;
    Handle<RedPointNodeBase> _redPoint;
};

// One of the things that it pays.
class CompRewardItem : public UIComponent {
public:
    void Initialize(const Reward& reward);
};

}  // namespace Game

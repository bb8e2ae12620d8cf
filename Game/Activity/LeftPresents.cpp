/*
 * Gathers what players left uncollected in ended events and grants it in the town.
 * GiveLeftPresents leads: KeepOfEndedEvents lets the events add their rest, Receive empties the
 * list and grants it, and a window shows what was granted. Rewards is the one store between them
 * and is saved after each change.
 */
#include "Game/Activity/LeftPresents.h"

#include <utility>

#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER_CLASS(LeftPresentsProfile);
REGISTER(UncountedProfile{LeftPresentsProfile::SimpleName});

void LeftPresentsProfile::Keep(const std::vector<Reward>& more) {
    if (more.empty()) return;
    Rewards.insert(Rewards.end(), more.begin(), more.end());
    SaveToCache();
    StoreAtFrameEnd();
}

void LeftPresentsProfile::KeepOfEndedEvents() {
    for (const Handle<IActivity>& activity : PersistentObjectLocator::Get<ActivityManager>().Activities()) {
        auto event = activity.As<BaseActivity>();
        // Skips what has no event (-1), still runs or pays by itself.
        if (!event || event->EventId == -1 || event->GetEndRemainTime() > 0 || event->PaysItself()) continue;
        // A grown list is the sign that the event left something; only then is its entry closed.
        const size_t before = Rewards.size();
        event->KeepUncollected();
        // The town has shown its entry for the sake of the prize.
        if (Rewards.size() > before) CloseEntry(*event);
    }
}

Granted LeftPresentsProfile::Receive(const std::string& channel) {
    if (Rewards.empty()) return {};
    // Emptied and saved before the grant, so a second call finds nothing to grant again.
    const std::vector<Reward> rewards = std::exchange(Rewards, {});
    SaveToCache();
    return RewardHelper::Grant(rewards, channel);
}

static Task<> GiveLeftPresents(ModalWindowTrigger& town) {
    Handle<LeftPresentsProfile> left = Profile<LeftPresentsProfile>();
    // Comes before Receive, so events that ended just now are paid on this visit.
    left->KeepOfEndedEvents();
    auto shown = std::make_shared<CommonRewardWindowData>();
    shown->Rewards = left->Receive("LeftPresents");
    if (shown->Rewards.IsEmpty()) return {};
    shown->Subtitle = StringUtils::GetLocalizedString("EVENT_LEFT_PRESENTS");
    town.EnqueueWindow<CommonRewardWindow>(shown, ModalWindowQueue::AtEnd, true);
    return {};
}
REGISTER(TownPopup{GiveLeftPresents, 6, true});

}  // namespace Game

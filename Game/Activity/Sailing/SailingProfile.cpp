#include "Game/Activity/Sailing/SailingProfile.h"

#include <algorithm>

#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(SailingProfile);
REGISTER(GameActivity{[] { return Profile<SailingProfile>(); }});

ActivityStatus SailingProfile::GetStatus() const {
    NotBuilt("SailingProfile::GetStatus");
    return ActivityStatus::Unavailable;
}

int SailingProfile::GetRank(const std::string&) const {
    NotBuilt("SailingProfile::GetRank");
    return -1;
}

MenuCaption SailingProfile::GetMenuCaption() const {
    return GetStatus() == ActivityStatus::IsJustShow ? MenuCaption::Play : MenuCaption::Usual;
}

std::optional<int> SailingProfile::ShownRank() const {
    const auto& players = EventParameters.PlayerDatas;
    auto self = std::ranges::find_if(players, &SailingPlayerData::IsSelf);
    bool isRacing = GetStatus() == ActivityStatus::IsActive && EventParameters.SailingState != SailingState::WaitJoin;
    return isRacing && self != players.end() ? std::optional(GetRank(self->Id)) : std::nullopt;
}

void SailingProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::Sailing_RefreshEntry, this, &SailingProfile::RefreshEntry);
}
void SailingProfile::RemoveMessages() {
    Messages().RemoveMessage(MessageKey::Sailing_RefreshEntry, this, &SailingProfile::RefreshEntry);
}

// After the race its entry leaves the town.
void SailingProfile::RefreshEntry() {
    switch (GetStatus()) {
        case ActivityStatus::IsActive:
        case ActivityStatus::IsJustShow:
        case ActivityStatus::SettledAndWaitReceiveRewards:
            return Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
        default: Messages().DispatchMessage(MessageKey::ServerActivityEntryClosed, GetActivityName());
    }
}

}  // namespace Game

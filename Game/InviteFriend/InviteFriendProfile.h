// The friends who came because the player invited them. Each of the first five pays her some gems; who has come, the
// server knows.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"

namespace Game {

class Granted;
struct InstallReferral;

struct InvitedFriendData {
    std::string UserId;  // empty: nobody has come yet
    std::string DisplayName;
    std::string AvatarUrl;
    bool IsClaimed = false;
    bool IsAskedFor = false;  // the gems were, and she hasn't got them
    bool IsOwed = false;      // yet the server has counted them
    RECORD(InvitedFriendData, UserId, DisplayName, AvatarUrl, IsClaimed, IsAskedFor, IsOwed)
};

class InviteFriendProfile : public BaseActivity, public IMessageReceiver {
public:
    static constexpr int SystemId = 402017;  // that opens it
    static constexpr int MaxInviteCount = 5;

    InviteFriendProfile() { ActivityName = "invite_friend"; }
    std::vector<InvitedFriendData> InstallPlayerData;  // in the order in which they came; none before the first look

    std::string InstallLink() const;  // with an invitation before it
    void InviteFriend();
    // From the server, now and then. False when it can't be asked.
    Task<bool> UpdateInstallFriendInfo();

    static int GemsFor(int place);  // from 0
    // The gems are the player's when it ends. Nothing: the server can't be asked, and nothing has changed.
    Task<std::optional<Granted>> Claim(std::string friendId);

    bool CanShowRedPoint() const;  // gems wait
    ActivityStatus GetStatus() const override;
    RedPointEventType GetRedPointEventType() const override { return RedPointEventType::InviteFriend; }
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(InviteFriendProfile, BaseActivity, InstallPlayerData)

private:
    void Take(const std::vector<InstallReferral>& referrals);
    Task<> LookWhoHasCome();
    int PlaceOf(const std::string& friendId) const;  // -1: nowhere

    static constexpr double Hours = 60 * 60, Never = -1e9;
    double _lastRequestTime = Never, _requestInterval = 20 * Hours;  // on the engine's clock
};

}  // namespace Game

/*
 * Keeps five seats for invited friends, fills them from the server's list and pays the gems of
 * each seat once. Entering a scene with a session ticket starts a look, but the server is asked
 * only when the interval since its last answer has passed. A claim marks the seat, saves, asks the
 * server and then grants; the marks decide whether a reward the server calls claimed was paid
 * here, is still owed, or went elsewhere. Seats are found by friend id, and an empty id means a
 * free seat.
 */
#include "Game/InviteFriend/InviteFriendProfile.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Data/WebAddress.h"
#include "Engine/Platform/Device.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/InviteFriend/InviteFriendWindow.h"
#include "Game/Server/DataModels/InstallReferral.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WebView/WebViewManager.h"

namespace Game {

REGISTER_CLASS(InviteFriendProfile);

// Fills in who asks and from which country, which both requests of this file need.
template <class Request>
static Request Question() {
    Request request;
    request.UserId = LoginUtils::GetBackendId();
    request.CountryCode = Profile<PlayerProfile>()->CountryCode;
    return request;
}

int InviteFriendProfile::GemsFor(int place) {
    // The clamp keeps odd places inside the table: -1 pays 25 like the first seat, 7 pays 50 like
    // the last.
    constexpr int Gems[MaxInviteCount] = {25, 30, 35, 40, 50};
    return Gems[std::clamp(place, 0, MaxInviteCount - 1)];
}

bool InviteFriendProfile::CanShowRedPoint() const {
    return std::any_of(InstallPlayerData.begin(), InstallPlayerData.end(),
                       [](const InvitedFriendData& invited) { return !invited.UserId.empty() && !invited.IsClaimed; });
}

ActivityStatus InviteFriendProfile::GetStatus() const {
    // Over only when all five seats are claimed; before the first look the list is empty, counts 0
    // and leaves it open.
    const bool isOver = std::ranges::count(InstallPlayerData, true, &InvitedFriendData::IsClaimed) >= MaxInviteCount;
    return !isOver && Config<SystemUnlockConfig>().CheckUnlock(SystemId) ? ActivityStatus::IsActive
                                                                         : ActivityStatus::Unavailable;
}

// Inviting

std::string InviteFriendProfile::InstallLink() const {
    return StringUtils::GetLocalizedString("INVITE_LINK_TIP") + " \n " + WebViewManager::InvitePage() +
           EscapeForAddress(LoginUtils::GetBackendId());
}

void InviteFriendProfile::InviteFriend() {
    if (WebViewManager::InvitePage().empty())
        return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
    Guarded("inviting friends", [this] {
        if (!Device::Current().Share(InstallLink()))
            UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("INVITE_COPIED"));
        // Shortens the wait from 20 hours to 5. The interval isn't among the saved fields, so the
        // next start has 20 again.
        _requestInterval = 5 * Hours;  // somebody may come soon
    });
}

// Who has come

void InviteFriendProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::SceneController_SceneEntered, *this, [this](const std::string&) {
        if (!BackendSession::Instance().Ticket.empty()) LookWhoHasCome().Detach();
    });
}
void InviteFriendProfile::RemoveMessages() {
    Messages().RemoveMessage(*this);
}

Task<> InviteFriendProfile::LookWhoHasCome() {
    co_await UpdateInstallFriendInfo();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_InviteFriend);
}

Task<bool> InviteFriendProfile::UpdateInstallFriendInfo() {
    // True here means that the last answer is recent enough, not that the server was asked. Never
    // lies so far back that the first call after a start gets through.
    if (Clock::UnscaledTime() - _lastRequestTime <= _requestInterval) co_return true;
    // Take only fills seats that exist, and the window reads all five by index, so they must be
    // there before the answer is.
    InstallPlayerData.resize(MaxInviteCount);
    auto answer = co_await ServerHttpApi::GetInstallReferrals(Question<GetInstallReferralsRequest>());
    if (!answer) co_return false;
    Take(answer->InstallReferrals);
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_InviteFriend);
    SaveToCache();
    // Set only after an answer: a failed request leaves the old time, and the next call asks
    // again.
    _lastRequestTime = Clock::UnscaledTime();
    co_return true;
}

int InviteFriendProfile::PlaceOf(const std::string& friendId) const {
    auto found = std::ranges::find(InstallPlayerData, friendId, &InvitedFriendData::UserId);
    return found == InstallPlayerData.end() ? -1 : static_cast<int>(found - InstallPlayerData.begin());
}

// A known friend keeps the seat, and with it the gems that seat pays; a new one gets the first
// free seat. When all five are taken, a sixth is passed over.
void InviteFriendProfile::Take(const std::vector<InstallReferral>& referrals) {
    for (const InstallReferral& referral : referrals) {
        int place = PlaceOf(referral.ReferralId);
        if (place < 0) place = PlaceOf("");
        if (place < 0 || referral.ReferralId.empty()) continue;
        InvitedFriendData& invited = InstallPlayerData[static_cast<size_t>(place)];
        invited.UserId = referral.ReferralId;
        invited.DisplayName = referral.DisplayName;
        invited.AvatarUrl = referral.AvatarUrl;
        // Claimed on the server but asked for here means that the answer got lost: the gems are
        // owed. Claimed without having been asked for here means that they were paid already, and
        // the seat is closed.
        invited.IsOwed = referral.RewardsClaimed && invited.IsAskedFor;
        invited.IsClaimed = referral.RewardsClaimed && !invited.IsOwed;
    }
}

// The answer may be lost, or the game end before it comes. So what was asked for is written down first, and what the
// server says later tells whether it counted.
Task<std::optional<Granted>> InviteFriendProfile::Claim(std::string friendId) {
    const int place = PlaceOf(friendId);
    // An empty id would match a free seat, so it is turned away.
    if (place < 0 || friendId.empty()) co_return std::nullopt;
    InvitedFriendData* invited = &InstallPlayerData[static_cast<size_t>(place)];
    if (invited->IsClaimed) co_return std::nullopt;
    // An owed seat skips the server, which has counted the claim already, and goes straight to the
    // grant.
    if (!invited->IsOwed) {
        const bool wasAskedFor = std::exchange(invited->IsAskedFor, true);
        SaveToCache();
        GameSave::StoreCacheFile(true);
        auto request = Question<ClaimReferralRewardsRequest>();
        request.ReferralId = friendId;
        auto answer = co_await ServerHttpApi::ClaimReferralRewards(request);
        // The list may have changed during the wait, so the pointer is taken afresh after each
        // one.
        invited = &InstallPlayerData[static_cast<size_t>(place)];
        if (!answer) {
            // With error code 0 the mark stays set, so that a later look can still find the gems
            // owed.
            if (answer.Error->ErrorCode == 0) co_return std::nullopt;
            // The server refused. The mark goes back to what it was before this call, or a reward
            // taken on another device would look owed: with false Take closes the seat, with true
            // from an earlier lost answer it becomes owed and is paid below.
            invited->IsAskedFor = wasAskedFor;
            _lastRequestTime = Never;
            if (!co_await UpdateInstallFriendInfo() || !InstallPlayerData[static_cast<size_t>(place)].IsOwed)
                co_return std::nullopt;
            invited = &InstallPlayerData[static_cast<size_t>(place)];
        }
    }
    // Another claim for the same friend may have finished during the wait. Nothing is awaited from
    // here to the grant, so only the first one pays.
    if (invited->IsClaimed) co_return std::nullopt;
    invited->IsClaimed = true;
    invited->IsAskedFor = invited->IsOwed = false;
    SaveToCache();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_InviteFriend);
    co_return RewardHelper::Grant({{CurrencyConfig::Gem, GemsFor(place)}}, InviteFriendWindow::ClassViewName);
}

}  // namespace Game

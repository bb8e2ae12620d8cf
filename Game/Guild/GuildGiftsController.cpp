/*
 * Fetches the heart requests and the gift messages, picks out what the player can still take, and
 * decides whether a badge should show. Each successful pull replaces its list as a whole, and the
 * other methods work on the lists as last pulled. The flags and the ids already seen live in
 * GuildInformationProfile, so they outlast the controller. After the flags change, the badges are
 * notified, since they read them from there.
 */
#include "Game/Guild/GuildGiftsController.h"

#include <algorithm>

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"

namespace Game {

Task<> GuildGiftsController::PullDataRequest() {
    auto hearts = PullHeartHelpRequest(), gifts = PullGiftRequest();  // at the same time
    co_await hearts;
    co_await gifts;
}
Task<> GuildGiftsController::PullHeartHelpRequest() {
    const int team = GuildManager::Instance().TeamId();
    if (auto answer = co_await GuildServer::Ask(ServerHttpApi::GetHelpRequsts, {.TeamId = team}))
        _heartHelp = Shared(answer->Messages);
}
Task<> GuildGiftsController::PullGiftRequest() {
    const int team = GuildManager::Instance().TeamId();
    if (auto answer = co_await GuildServer::Ask(ServerHttpApi::GetMessagesWithGifts, {.TeamId = team}))
        _gifts = Shared(answer->Messages);
}

// The help page comes back unfiltered. The gifts are filtered anew at each call, on a copy, which
// drops those already claimed, without content, sent by the player or unknown to this game.
GuildGiftsController::Messages GuildGiftsController::GetMessagesByType(GuildGiftsPage page) const {
    if (page == GuildGiftsPage::Help) return _heartHelp;
    Messages shown = _gifts;
    std::erase_if(shown, [own = LoginUtils::GetBackendId()](const auto& message) {
        return message->GiftsClaimed || message->Gifts.empty() || message->SenderId == own ||
               !CheckMessageAvailability(*message);
    });
    return shown;
}

// Gifts come with purchases, which name a product, and with a new level of the guild.
bool GuildGiftsController::CheckMessageAvailability(const TeamMessage& message) {
    auto purchase = ReadContent<MsgPurchase>(message);
    if (!purchase) return false;
    // The first condition that holds decides. GuildManager is asked only about a named product
    // without GUILD_SALE in it, and only while GuildChatExtendPackage is found.
    return purchase->Product.empty() || purchase->Product.find("GUILD_SALE") != std::string::npos ||
           !UIPackage::Find("GuildChatExtendPackage") || GuildManager::CheckMessageAvailability(message);
}

bool GuildGiftsController::CheckHeartMessageIsCanClaim(const TeamMessage& message) {
    auto request = ReadContent<MsgHeartHelp>(message);
    // Each helper stands for one heart: with 3 helpers and 2 claimed, one still waits; with 3
    // claimed, none does. A message whose content cannot be read has nothing to claim.
    return request && request->HeartClaimed < static_cast<int>(request->Helpers.size());
}

static bool IsAnyNew(const GuildGiftsController::Messages& messages, const std::vector<int>& seen) {
    // One message with an unseen id is enough, and an empty list has nothing new.
    return std::ranges::any_of(
        messages, [&seen](const auto& message) { return std::ranges::find(seen, message->MsgId) == seen.end(); });
}
bool GuildGiftsController::IsCanShowClaimHeartRedPoint() const {
    // Only the copied list of pointers is thinned out; the help page still shows every request.
    Messages claimable = _heartHelp;
    std::erase_if(claimable, [](const auto& message) { return !CheckHeartMessageIsCanClaim(*message); });
    return IsAnyNew(claimable, Profile<GuildInformationProfile>()->CheckedUpCanClaimHeartMsgIds);
}
bool GuildGiftsController::IsCanShowClaimGiftRedPoint() const {
    return IsAnyNew(GetMessagesByType(GuildGiftsPage::Gift),
                    Profile<GuildInformationProfile>()->CheckedUpCanClaimGiftMsgIds);
}

static void TellBadges() {
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildHeartOrGiftCanClaim);
}

void GuildGiftsController::ShowGuildGiftsWindowHandler(GuildGiftsPage page) const {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    const bool isHelp = page == GuildGiftsPage::Help;
    // A reference into the profile, so the changes below are what gets saved.
    std::vector<int>& seen = isHelp ? guild->CheckedUpCanClaimHeartMsgIds : guild->CheckedUpCanClaimGiftMsgIds;
    // The ids are replaced, not added to, so those of vanished messages do not pile up.
    seen.clear();
    for (const auto& message : GetMessagesByType(page)) seen.push_back(message->MsgId);
    (isHelp ? guild->NeedShowHeartCanClaimRedPoint : guild->NeedShowGiftCanClaimRedPoint) = false;
    // The flag is cleared and saved before the badges are told, as they read it when they answer.
    guild->SaveToCache();
    TellBadges();
}

Task<> GuildGiftsController::CheckRedPoint() {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    // A separate inbox that lives in the coroutine's frame, so the check needs no open window and
    // leaves a window's lists alone.
    GuildGiftsController inbox;
    co_await inbox.PullDataRequest();
    // The profile may have gone while the server was asked, so the handle is tested again after
    // the wait.
    if (!guild) co_return;
    // The inbox started empty, so a page that could not be fetched counts as having nothing new.
    guild->NeedShowHeartCanClaimRedPoint = inbox.IsCanShowClaimHeartRedPoint();
    guild->NeedShowGiftCanClaimRedPoint = inbox.IsCanShowClaimGiftRedPoint();
    TellBadges();
}

}  // namespace Game

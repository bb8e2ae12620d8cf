/*
 * Runs the guild's gift packs as an event that the game starts itself. The start time, the number
 * left of each pack and the purchases not yet reported stand in a save file of their own; whether
 * the window has opened is a flag of the object. The status is worked out from the file at each
 * call. Purchases go to the server through a queue in that file, one after the other.
 */
#include "Game/Activity/GuildGift/GuildGiftProfile.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/GuildGift/GuildPayGiftWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Server/DataModels/TeamMessage.h"

namespace Game {

static constexpr const char* File = "GuildGift";

void GuildGiftProfile::TellMenus() {
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GuildGiftProfile::Name);
}

// The menus are told last, so that whoever asks for the status on hearing it finds the new run
// already saved.
void GuildGiftProfile::TryStartNewActivity() {
    DataSaver::Save("LastStartTime", TimeKit::GetServerTimeUtc(), File);
    DataSaver::Save("RemainPurchasableNumber", std::vector(Packs.size(), TotalPurchasableNumber), File);
    _haveOpened = false;
    _haveClaimedTournamentReward = true;
    TellMenus();
}

void GuildGiftProfile::TryOpenWindow() {
    if (GetStatus() == ActivityStatus::IsActive && !_haveOpened && _haveClaimedTournamentReward)
        Windows().Open<GuildPayGiftWindow>().Detach();
}

DateTime GuildGiftProfile::StartDateTime() const {
    return DataSaver::Load("LastStartTime", DateTime(), File);
}

std::vector<int> GuildGiftProfile::PurchasableNumbers() const {
    std::vector<int> left = DataSaver::Load("RemainPurchasableNumber", std::vector<int>(), File);
    // A missing or short list is filled up with zeros and a longer one is cut, so there is one
    // number for each pack. Before the first run every pack thus has 0 left.
    left.resize(Packs.size());
    return left;
}

void GuildGiftProfile::SetPurchasableNumber(int rank, int purchasableNumber) {
    std::vector<int> left = PurchasableNumbers();
    const int last = static_cast<int>(left.size()) - 1;
    // Both values are pulled into range. With three packs, rank 5 changes the last one and rank -1
    // the first. There must be at least one pack, or the range for the rank would be empty.
    left[static_cast<size_t>(std::clamp(rank, 0, last))] = std::clamp(purchasableNumber, 0, TotalPurchasableNumber);
    DataSaver::Save("RemainPurchasableNumber", left, File);
}

std::vector<Reward> GuildGiftProfile::GetPartnerRewardsByRank(std::string_view product) const {
    auto pack = std::ranges::find(Packs, product, &GuildPack::Product);
    // An unknown product, like a bundle that isn't in the table, gives no rewards.
    if (pack == Packs.end()) return {};
    const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(pack->PartnersBundle);
    return bundle ? bundle->BundledRewards : std::vector<Reward>();
}

ActivityStatus GuildGiftProfile::GetStatus() const {
    const DateTime now = TimeKit::GetServerTimeUtc();
    // One pack with something left is enough. Once all are sold out the event is over, even before
    // its end date; both dates themselves still belong to it.
    const bool isOn = std::ranges::any_of(PurchasableNumbers(), [](int left) { return left > 0; }) &&
                      now >= StartDateTime() && now <= EndDateTime();
    return isOn ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

bool GuildGiftProfile::CanAutoOpenWindow() {
    return GetStatus() == ActivityStatus::IsActive && !_haveOpened &&
           AssetUpdateHelper::Instance().IsExistsAsset(GetAssetLabels());
}

// Reports wait in the file until the server has answered.

static std::vector<std::string> Unsent() {
    return DataSaver::Load("UnsentPurchases", std::vector<std::string>(), File);
}

void GuildGiftProfile::Report(const std::string& product) {
    std::vector<std::string> unsent = Unsent();
    unsent.push_back(product);
    // Saved before anything is sent, so a failed request doesn't lose the purchase. Buying the
    // same product twice leaves two entries.
    DataSaver::Save("UnsentPurchases", unsent, File);
    SendReports().Detach();
}

Task<> GuildGiftProfile::SendReports() {
    // Only one run sends at a time. A purchase reported meanwhile isn't forgotten: the loop reads
    // the file again in each round.
    if (_isReporting || !ServerExchange::HasServer()) co_return;
    _isReporting = true;
    Handle<GuildGiftProfile> self = this;
    // Clears the flag on every way out, a failed request included; left set, it would block all
    // later reports. The handle is tested because the profile may be gone after the wait.
    AtScopeEnd done([self] {
        if (self) self->_isReporting = false;
    });
    while (self && !Unsent().empty()) {
        SendPurchaseMessageRequest request;
        request.UserId = LoginUtils::GetBackendId();
        request.Product = Unsent().front();
        request.MinVersion = "1.2.0";
        // On failure the report stays at the front, and the next call starts with it.
        if (!co_await ServerHttpApi::SendPurchaseMessage(request)) co_return;
        // Read again, since Report may have added to the file during the wait. If A was sent and B
        // came in, the file holds A, B; taking off the front leaves B, while saving the older list
        // would lose it.
        std::vector<std::string> unsent = Unsent();
        if (!unsent.empty()) unsent.erase(unsent.begin());
        DataSaver::Save("UnsentPurchases", unsent, File);
    }
}

}  // namespace Game

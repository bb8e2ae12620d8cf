/*
 * Keeps the open claims in the profile and settles each of them by its id. An Asking puts its
 * claim on the list and on the disk before the request goes out; End or a later Look takes it off
 * again, and Settle pays out only what it still finds there. Both ways can reach the same claim,
 * so its place on the list is what decides who pays. g_asked keeps Look from asking about claims
 * whose own request is still running, and g_late holds what Look brought until TakeLate fetches
 * it.
 */
#include "Game/Claims/Claims.h"

#include <algorithm>
#include <set>
#include <utility>

#include "Engine/Data/Digest.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Server/DataModels/CountedClaims.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

REGISTER_CLASS(ClaimsProfile);
REGISTER(UncountedProfile{ClaimsProfile::SimpleName});

namespace {

// A multiset, because two Askings can wait for the same id; the first to end must not lift the
// mark of the other.
std::multiset<std::string> g_asked;  // whoever waits for the answer settles them
Granted g_late;

std::vector<OpenClaim>& Open() {
    return Profile<ClaimsProfile>()->Open;
}

void Forget(const std::string& id) {
    std::erase_if(Open(), [&](const OpenClaim& claim) { return claim.Id == id; });
    Profile<ClaimsProfile>()->SaveToCache();
    StoreAtFrameEnd();
}

// Once, whoever brings the news. Who can't pay yet keeps it open.
Granted Settle(const std::string& id) {
    const auto found = std::ranges::find(Open(), id, &OpenClaim::Id);
    if (found == Open().end()) return {};
    // A copy, since Forget erases the element that found points to.
    const Claim claim = *found;
    Handle<CurrencyProfile> purse = Profile<CurrencyProfile>();
    // Checked before Forget: with a price of 50 and only 30 gems the claim stays on the list and
    // nothing is granted.
    if (claim.Gems > 0 && !purse->CheckCurrencyNumById(CurrencyConfig::Gem, claim.Gems)) return {};
    Forget(id);
    if (claim.Gems > 0) purse->SubCurrencyNumById(CurrencyConfig::Gem, claim.Gems, {claim.Channel});
    for (const ClaimSettled& kind : Registered<ClaimSettled>::All())
        if (kind.Channel == claim.Channel) kind.Act(claim.Count);
    return claim.Brings.empty() ? Granted() : RewardHelper::Grant(claim.Brings, claim.Channel);
}

}  // namespace

bool Claims::IsOpen(const std::string& channel) {
    return std::ranges::find(Open(), channel, &OpenClaim::Channel) != Open().end();
}

Task<> Claims::Look() {
    GetCountedClaimsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    constexpr size_t Most = 50;  // the others next time
    for (const OpenClaim& claim : Open())
        if (request.Ids.size() < Most && !g_asked.contains(claim.Id)) request.Ids.push_back(claim.Id);
    if (request.Ids.empty()) co_return;
    const auto answer = co_await ServerHttpApi::GetCountedClaims(request);
    if (!answer) co_return;
    // Goes over the ids of the request and not over Open(), from which Settle and Forget erase. A
    // claim that was settled during the wait gives an empty Granted here.
    for (const std::string& id : request.Ids)
        std::ranges::count(answer->Counted, id) ? g_late.Add(Settle(id)) : Forget(id);
}

void Claims::ShowLater(const Granted& brought) {
    g_late.Add(brought);
}
Granted Claims::TakeLate() {
    return std::exchange(g_late, {});
}

Claims::Asking::Asking(const Claim& claim, std::string request) {
    // The same request text takes up the old id, so the server hears of one claim and not of two.
    const auto open = std::ranges::find(Open(), request, &OpenClaim::Request);
    _isNew = open == Open().end();
    if (_isNew) {
        _id = std::string(ClaimPrefix) + Engine::ToHex(Engine::RandomBytes(16));
        Open().push_back({claim, _id, std::move(request)});
        Profile<ClaimsProfile>()->SaveToCache();
        GameSave::StoreCacheFile(true);
    } else {
        _id = open->Id;
    }
    g_asked.insert(_id);
}
Claims::Asking::~Asking() {
    g_asked.erase(g_asked.find(_id));
}

// Whoever is refused what he had asked for before may have it already: the next look tells.
Granted Claims::Asking::End(const std::optional<ResultError>& error) {
    if (!error) return Settle(_id);
    // An error with code 0 is no refusal: the claim stays open for a later Look.
    const bool isRefused = error->ErrorCode != 0;
    if (isRefused && _isNew) Forget(_id);
    return {};
}

}  // namespace Game

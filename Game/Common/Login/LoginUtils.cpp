/*
 * Answers from two sources who the player is: the running session or the signed-in service first,
 * the PlayerProfile in the save otherwise. Names and picture addresses are sent on only with a
 * connection and an open account, and nobody waits for the outcome. Other players' pictures are
 * downloaded to files named after their ids. The first-login reward comes from the configuration,
 * with a fixed amount to fall back on.
 */
#include "Game/Common/Login/LoginUtils.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Platform/Device.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Download/DownloadUtils.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/Server/ServerAddress.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {
namespace {

constexpr size_t PfDisplayNameMinLength = 3, PfDisplayNameMaxLength = 25;
constexpr int FirstLoginReward = 1700051;

// Empty while there is no save: a letter to the support may be about that.
std::string Saved(std::string PlayerProfile::*id) {
    // The save is looked for first, because the profile is read out of it. The member pointer
    // picks which of the profile's ids is returned.
    return PersistentObjectLocator::Has<GameSave>() ? (*Profile<PlayerProfile>()).*id : "";
}
bool CanSend(const std::string& text) {
    return !text.empty() && NetworkHelper::CheckConnections() && UserLogin::Instance()->IsBackendLoggedIn();
}

}  // namespace

std::string LoginUtils::GetBackendId() {
    std::string current = UserLogin::Instance()->BackendId();
    return current.empty() ? Saved(&PlayerProfile::BackendId) : current;
}
std::string LoginUtils::GetFaceBookId() {
    IdentityProvider& service = IdentityProvider::Of(IdentityKind::Facebook);
    // While the service is signed in its own id counts, even over a different one in the save.
    return service.IsSignedIn() ? service.UserId() : Saved(&PlayerProfile::FacebookId);
}

std::string LoginUtils::GetFacebookAvatarUrlFromFacebookUserId(const std::string& userId) {
    std::string service = Settings::Get("GraphApi");
    // Without the configured service address there is nothing to put the id behind, so the result
    // is empty as it is for an empty id.
    if (userId.empty() || service.empty()) return "";
    return service + userId + "/picture?width=108&height=108";
}

Task<> LoginUtils::DownloadAvatar(std::string userId, std::string avatarUrl) {
    // The id came from a server and names a file.
    constexpr std::string_view Allowed = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    // Neither a dot nor a slash is allowed, so the path built below stays directly in the
    // persistent folder.
    bool isName = !userId.empty() && userId.find_first_not_of(Allowed) == std::string::npos;
    std::string server = ServerAddress();
    avatarUrl = ReachableAddress(std::move(avatarUrl));
    // The slash is part of the comparison, so a host whose name merely begins like the server's
    // does not match. Plain http passes for the game's own server alone; any other address must be
    // https.
    bool isOfServer = server.starts_with("http") && avatarUrl.starts_with(server + "/");
    if (!isName || (!isOfServer && !avatarUrl.starts_with("https://"))) return {};
    // Other players read the address, so the game's own token joins it only here.
    std::string service = Settings::Get("GraphApi");
    // The token is appended with an ampersand, which relies on the address having a query already,
    // as the one built by GetFacebookAvatarUrlFromFacebookUserId has.
    if (!service.empty() && avatarUrl.starts_with(service))
        avatarUrl += "&access_token=" + Settings::Get("FacebookApp") + "|" + Settings::Get("FacebookClientToken");
    std::string path = Device::Current().PersistentFolder + "/" + userId;
    return DownloadUtils::DownloadAndSaveFile(avatarUrl, path + ".png", path + "Temp.png");
}

void LoginUtils::UpdateBackendDisplayName(const std::string& name) {
    if (!CanSend(name)) return;
    std::string sent(Substring(name, 0, PfDisplayNameMaxLength));
    // Short names are filled up with spaces to the minimum: "Al" is sent with one space behind it,
    // and a name of 40 characters was cut to 25 above.
    for (size_t length = CharacterCount(sent); length < PfDisplayNameMinLength; ++length) sent += ' ';
    BackendAPICoroutines::UpdateUserTitleDisplayName(sent).Detach();
}
void LoginUtils::UpdatePlayerPersonalPhoto(const std::string& url) {
    if (CanSend(url)) BackendAPICoroutines::UpdateAvatarUrl(url).Detach();
}

std::vector<Reward> LoginUtils::GetFirstLoginReward() {
    const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(FirstLoginReward);
    // A bundle missing from the configuration still gives the player 50 gems.
    return bundle ? bundle->BundledRewards : std::vector<Reward>{{CurrencyConfig::Gem, 50}};
}
bool LoginUtils::CheckNeedShowFirstLoginReward() {
    Handle<UserLogin> login = UserLogin::Instance();
    // An Apple link counts only where Apple login is supported; elsewhere the Facebook link alone
    // decides.
    return !login->IsLinked(IdentityKind::Facebook) &&
           !(login->IsAppleLoginSupported() && login->IsLinked(IdentityKind::Apple));
}

}  // namespace Game

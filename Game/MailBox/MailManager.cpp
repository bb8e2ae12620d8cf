#include "Game/MailBox/MailManager.h"

#include <algorithm>
#include <tuple>

#include "Engine/Core/Frame.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SceneManagement/SceneJumpMessages.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/MailBox/MailProfile.h"
#include "Game/MailBox/MailWindow.h"

namespace Game {
namespace {

bool IsAmong(int id, const std::vector<int>& ids) {
    return std::ranges::find(ids, id) != ids.end();
}

template <class Request>
Request About(std::vector<int> ids) {
    Request request;
    request.UserId = LoginUtils::GetBackendId();
    request.MailIds = std::move(ids);
    return request;
}

// Presents that this version of the game doesn't know can be neither shown nor given.
void KeepWhatIsKnown(Letter& letter) {
    letter.HasUnknownPresents = std::erase_if(letter.Rewards, [](const Reward& reward) {
        return reward.ImageUrl().empty();
    }) > 0;
}

}  // namespace

REGISTER_CLASS(MailProfile);
REGISTER(UncountedProfile{MailProfile::SimpleName});

void MailManager::Init() {
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, *this,
                               [this](const std::string&) { NotifyRedPoint().Detach(); });
}

bool MailManager::GetRedPointStatus() const {
    return std::ranges::any_of(_mails, [](const auto& letter) { return letter->NeedsAttention(); });
}

Task<> MailManager::NotifyRedPoint() {
    constexpr double BetweenLooks = 60, BetweenDownloads = 20 * 60 * 60;  // seconds
    const double now = Clock::UnscaledTime();
    const bool isLoggedIn = !BackendSession::Instance().Ticket.empty();
    if (isLoggedIn && now - _lastLook > BetweenLooks) {
        _lastLook = now;
        if (!GetRedPointStatus() && now - _lastDownload > BetweenDownloads) co_await GetMails();
    }
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_MainMailBtn);
}

Task<bool> MailManager::GetMails() {
    if (_download.IsDone()) _download = Download();
    return _download;
}

Task<bool> MailManager::Download() {
    constexpr size_t FullPage = 30;
    constexpr int MostPages = 50;
    GetMailsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Lang = Localization::CodeOf(Profile<GameSettingProfile>()->CurLanguage());
    Letters letters;
    for (int page = 0; page < MostPages; ++page) {
        auto answer = co_await ServerHttpApi::GetMails(request);
        _lastDownload = Clock::UnscaledTime();
        if (!answer) co_return false;
        for (const Mail& mail : answer->Mails) letters.push_back(std::make_shared<Letter>(Letter{mail}));
        if (answer->Mails.size() < FullPage) break;
        request.LastMailId = answer->Mails.back().MailId;
    }
    _mails = std::move(letters);
    std::vector<int>& askedFor = Profile<MailProfile>()->AskedFor;
    for (const auto& letter : _mails) {
        KeepWhatIsKnown(*letter);
        letter->IsOwed = letter->IsClaimed && IsAmong(letter->MailId, askedFor);
        if (letter->IsOwed) letter->IsClaimed = false;
    }
    std::erase_if(askedFor, [this](int id) { return Chosen({id}).empty(); });
    std::ranges::stable_sort(_mails, {}, [](const auto& letter) {
        return std::tuple(letter->IsRead, letter->IsClaimed, -letter->MailId);
    });
    _lastLook = Clock::UnscaledTime();
    NotifyRedPoint().Detach();
    co_return true;
}

Letters MailManager::Chosen(const std::vector<int>& ids) const {
    Letters chosen;
    for (const auto& letter : _mails)
        if (IsAmong(letter->MailId, ids)) chosen.push_back(letter);
    return chosen;
}

Task<bool> MailManager::ReadMail(std::vector<int> ids) {
    if (!co_await ServerHttpApi::ReadMails(About<ReadMailsRequest>(ids))) co_return false;
    for (const auto& letter : Chosen(ids)) letter->IsRead = true;
    NotifyRedPoint().Detach();
    co_return true;
}

Task<bool> MailManager::DeleteMail(std::vector<int> ids) {
    if (!co_await ServerHttpApi::DeleteMails(About<DeleteMailsRequest>(ids))) co_return false;
    std::erase_if(_mails, [&](const auto& letter) { return IsAmong(letter->MailId, ids); });
    NotifyRedPoint().Detach();
    co_return true;
}

Task<std::optional<Granted>> MailManager::ClaimMail(std::vector<int> ids) {
    Handle<MailProfile> profile = Profile<MailProfile>();
    // The second time with what the server knows better: a letter that another device has emptied, an answer that got
    // lost.
    for (bool isLast : {false, true}) {
        std::vector<int> asked, isNew;
        for (const auto& letter : Chosen(ids)) {
            if (!letter->HoldsPresents() || letter->IsOwed) continue;
            asked.push_back(letter->MailId);
            if (!IsAmong(letter->MailId, profile->AskedFor)) isNew.push_back(letter->MailId);
        }
        if (asked.empty()) break;
        profile->AskedFor.insert(profile->AskedFor.end(), isNew.begin(), isNew.end());
        profile->SaveToCache();
        GameSave::StoreCacheFile(true);
        auto answer = co_await ServerHttpApi::ClaimMailsRewards(About<ClaimMailsRewardsRequest>(asked));
        if (answer) break;
        const bool isRefused = answer.Error->ErrorCode != 0;
        if (isRefused) std::erase_if(profile->AskedFor, [&](int id) { return IsAmong(id, isNew); });
        if (isLast || !isRefused || !co_await GetMails()) co_return std::nullopt;
    }
    co_return Take(Chosen(ids));
}

// In one step, which reaches the disk as a whole.
std::optional<Granted> MailManager::Take(const Letters& letters) {
    std::vector<Reward> presents;
    std::vector<int>& askedFor = Profile<MailProfile>()->AskedFor;
    for (const auto& letter : letters) {
        if (letter->HoldsPresents()) presents.insert(presents.end(), letter->Rewards.begin(), letter->Rewards.end());
        letter->IsClaimed = true;
        letter->IsOwed = false;
        std::erase(askedFor, letter->MailId);
    }
    Profile<MailProfile>()->SaveToCache();
    NotifyRedPoint().Detach();
    return RewardHelper::Grant(presents, MailWindow::ClassViewName);
}

}  // namespace Game

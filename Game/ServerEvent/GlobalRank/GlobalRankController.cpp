/*
 * Pulls a ranking from the server and makes it agree with what the game knows of the player. Pull
 * asks for one kind of ranking, and ProcessResult adds the player if he is not in the answer, puts
 * in his own figure, sorts again and numbers the places. The result stays in _rankList, from which
 * GetRankNum and PlayerInfo read until the next answer replaces it.
 */
#include "Game/ServerEvent/GlobalRank/GlobalRankController.h"

#include <algorithm>

#include "Game/Achievement/AchievementProfile.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

static const char* StatisticOf(RankMethod method) {
    switch (method) {
        case RankMethod::Stars: return StatisticNames::Stars;
        case RankMethod::Levels: return StatisticNames::Levels;
        case RankMethod::Achievements: return StatisticNames::Achievements;
        case RankMethod::Hearts: return StatisticNames::CustomerHearts;
    }
    // Reached only with a value that is none of the four; a new ranking needs a case here and in
    // OwnFigure.
    throw std::invalid_argument("there is no such ranking");
}

static int OwnFigure(RankMethod method) {
    switch (method) {
        case RankMethod::Stars: return Profile<RestaurantProfile>()->GetSumStar();
        // A negative level counts as none.
        case RankMethod::Levels: return std::max(0, Profile<RestaurantProfile>()->MaxPassLvl());
        case RankMethod::Achievements: return Profile<AchievementProfile>()->GetCompleteNumOfAchievements();
        case RankMethod::Hearts: return Profile<PlayerBehaviorProfile>()->CollectCustomerHearts;
    }
    throw std::invalid_argument("there is no such ranking");
}

GlobalRankController::GlobalRankController() : _countryCode(Profile<PlayerProfile>()->CountryCode) {}

Task<bool> GlobalRankController::Pull(RankMethod method, std::string country) {
    // ProcessResult and PlayerInfo choose the player's figure by this, so it must be set before
    // the answer comes.
    _currentMethod = method;
    GetLeaderboardRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.StatisticName = StatisticOf(method);
    request.MaxResultsCount = MaxPullCount;
    request.CountryCode = std::move(country);
    auto answer = co_await ServerHttpApi::GetLeaderboard(request);
    // Without an answer the list of the last pull stays, and the caller gets false.
    if (answer) ProcessResult(std::move(answer->Leaderboard));
    co_return static_cast<bool>(answer);
}

void GlobalRankController::ProcessResult(std::vector<UserLeaderboardEntry> players) {
    const std::string self = LoginUtils::GetBackendId();
    if (std::ranges::find(players, self, &UserProfile::UserId) == players.end()) {
        // PlayerInfo prefers the entry in _rankList, which may come from another ranking. Emptied
        // first, the list makes it build a fresh one.
        _rankList.clear();
        players.push_back(PlayerInfo());
    }
    auto own = std::ranges::find(players, self, &UserProfile::UserId);
    // The game's own figure replaces the server's, which is why the list has to be sorted again.
    own->StatValue = OwnFigure(_currentMethod);
    // Kept now, because the numbering below overwrites it.
    const int placeOnServer = own->Position;
    std::ranges::stable_sort(players, [&self](const auto& a, const auto& b) {
        // At equal figures the player stands behind the others: with 40 against 40 the other one
        // comes first. The rest keep the server's order.
        return a.StatValue != b.StatValue ? a.StatValue > b.StatValue : b.UserId == self && a.UserId != self;
    });
    for (size_t i = 0; i < players.size(); ++i) players[i].Position = static_cast<int>(i) + 1;
    if (players.size() > MaxPullCount) {
        // A player who comes last is kept as an extra row beyond the limit. If the limit were 100,
        // a place of 340 on the server would stay 340, while one of 0 would become 101. If someone
        // else is last, the list is cut to the limit.
        if (players.back().UserId == self)
            players.back().Position = std::max(MaxPullCount + 1, placeOnServer);
        else
            players.resize(MaxPullCount);
    }
    _rankList = std::move(players);
}

UserLeaderboardEntry GlobalRankController::PlayerInfo() const {
    const std::string self = LoginUtils::GetBackendId();
    // An entry already in the list carries its place; one built below has none from the server.
    if (auto own = std::ranges::find(_rankList, self, &UserProfile::UserId); own != _rankList.end()) return *own;
    UserLeaderboardEntry player;
    player.StatValue = OwnFigure(_currentMethod);
    player.UserId = self;
    player.DisplayName = Profile<PlayerProfile>()->PlayerName;
    player.AvatarUrl = Profile<PlayerProfile>()->GetAvatarUrl();
    player.DressUps = Profile<CharacterDressUpProfile>()->InUseItems;
    player.MakeUps = Profile<CharacterCustomizationProfile>()->InUseItems;
    player.PetId = Profile<PlayerProfile>()->LevelPetId;
    player.PetDressUps = Profile<PetDressUpProfile>()->QueryUseItemsByPetId(player.PetId);
    return player;
}

int GlobalRankController::GetRankNum(const std::string& userId) const {
    auto found = std::ranges::find(_rankList, userId, &UserProfile::UserId);
    // The stored place, not the index: the extra row at the end may be numbered far beyond its
    // index. For a user who isn't listed it is -1.
    return found == _rankList.end() ? -1 : found->Position;
}

}  // namespace Game

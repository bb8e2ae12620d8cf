/*
 * Holds what one duel knows in memory and works out what follows from it. The server's texts
 * become the level, the two scores, the clock and a map from logical ids to session ids; comparing
 * that map with the session id on the ticket tells which side is the player's own. So the ticket
 * and the ids must be in place before scores or emojis arrive, as these are sorted by them.
 * Settling then compares the rating kept at construction with the opponent's on the ticket, and
 * the skill draw looks at the scores and the clock.
 */
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/DuelRating.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"

namespace Game {

static constexpr const char* Channel = "Duel";

// A file of levels for developers, in the server's own form.
struct RegionTestClass {
    std::vector<LevelEntry> RegionTest;
    RECORD(RegionTestClass, RegionTest)
};

// A negative pet id, meaning no choice, becomes 0. The rating is copied here because settling
// needs the one from before the match, even if the profile's has changed by then.
RestaurantPKRuntimeData::RestaurantPKRuntimeData()
    : PetId(std::max(0, RestaurantPKManager::Instance().PlayerSelectedPetId)),
      UsedProps(RestaurantPKManager::Instance().PlayerSelectedPropsId),
      UserOldActivityScore(Profile<RestaurantPKProfile>()->Score) {}

// The level

static Task<std::shared_ptr<LevelEntry>> LoadLocalLevelData() {
    const int region = RestaurantPKManager::Instance().RegionTestId;
    // With -1 no test level is wanted, so the file isn't even loaded.
    if (region == -1) co_return nullptr;
    auto file = co_await AssetsManager::Instance().LoadAssetAsync<BytesAsset>("RestaurantPK/RegionTest.txt");
    RegionTestClass levels;
    // Without the file the list stays empty, the search finds nothing, and the server's level is
    // used.
    if (file) FromJsonText(file->Bytes, levels);
    auto found = std::ranges::find(levels.RegionTest, region, &LevelEntry::Region);
    const bool isThere = found != levels.RegionTest.end();
    Log::Info(Format("{0} test levels, {1} for restaurant {2}", levels.RegionTest.size(), isThere ? "one" : "none", region),
              Channel);
    co_return isThere ? std::make_shared<LevelEntry>(*found) : nullptr;
}

// The message is taken by value because the text must outlive the wait for the local file. A local
// test level goes before the server's, and the message is then not read at all. Listeners are told
// only when a level has been taken.
Task<> RestaurantPKRuntimeData::SetLevelData(std::string message) {
    auto local = co_await LoadLocalLevelData();
    if (local ? TakeLevel(local) : TakeLevel(message))
        Messages().DispatchMessage(MessageKey::RestaurantPK_ReceivedLevelData);
}

bool RestaurantPKRuntimeData::TakeLevel(const std::string& message) {
    // Read into a fresh object, so that a text that fails halfway leaves the present level as it
    // was.
    auto level = std::make_shared<Game::LevelEntry>();
    return Guarded("reading the duel's level", [&] { FromJsonText(message, *level); }) && TakeLevel(std::move(level));
}

// It plays in the place of its restaurant's last level. Where this game has no such restaurant yet, it stays as it is.
bool RestaurantPKRuntimeData::TakeLevel(std::shared_ptr<Game::LevelEntry> level) {
    if (level->Region <= 0) return false;
    const auto& levels = Config<LevelConfig>();
    // Ids and level numbers come from this game's own table, while the rest of the entry stays as
    // it was sent.
    if (const auto* last = levels.QueryById(levels.GetMaxLevelIdByRegion(level->Region))) {
        level->Id = last->Id;
        level->CityId = last->CityId;
        level->CityLvl = last->CityLvl;
        level->TotalLvl = last->TotalLvl;
        level->RegionLvl = last->RegionLvl;
    }
    level->LevelType = LevelType::RestaurantPK;
    LevelEntry = std::move(level);
    return true;
}

// A caller may change the copy without touching the duel's own level. Null as long as there is
// none.
std::shared_ptr<LevelEntry> RestaurantPKRuntimeData::GetLevelEntryDeepCopy() const {
    return LevelEntry ? std::make_shared<Game::LevelEntry>(DeepCopy(*LevelEntry)) : nullptr;
}

// Who is who

void RestaurantPKRuntimeData::SetPlayerLogicalIds(const std::string& message) {
    MessageLevelStart start;
    FromJsonText(message, start);
    // Entries are added or replaced, not cleared, so ids from SetPlayerAccepted survive this
    // message.
    for (const PlayerLogicalId& player : start.LogicalIds) _sessionIds[player.LogicalId] = player.PlayerSessionId;
}

void RestaurantPKRuntimeData::SetPlayerAccepted(const std::string& message) {
    MessagePlayerAccepted player;
    FromJsonText(message, player);
    // An empty session id would overwrite a known one and make that player unrecognizable.
    if (!player.PlayerSessionId.empty()) _sessionIds[player.LogicalId] = player.PlayerSessionId;
}

int RestaurantPKRuntimeData::GetSelfLogicalId() const {
    for (const auto& [id, session] : _sessionIds)
        if (MatchmakingTicket && session == MatchmakingTicket->PlayerSessionId) return id;
    return -1;
}

// Without a ticket nobody can be told apart as the player himself, so the lowest known id is
// returned.
int RestaurantPKRuntimeData::GetOpponentLogicalId() const {
    for (const auto& [id, session] : _sessionIds)
        if (!MatchmakingTicket || session != MatchmakingTicket->PlayerSessionId) return id;
    return -1;
}

// False covers the opponent, an id nobody has announced, and the time before there is a ticket.
bool RestaurantPKRuntimeData::IsSelfLogicalId(int logicalId) const {
    auto player = _sessionIds.find(logicalId);
    if (player == _sessionIds.end()) {
        Log::Error(Format("nobody has said who player {0} of the duel is; {1} are known", logicalId, _sessionIds.size()),
                   Channel);
        return false;
    }
    return MatchmakingTicket && player->second == MatchmakingTicket->PlayerSessionId;
}

const MatchmakingPlayer* RestaurantPKRuntimeData::QueryOpponentData() const {
    if (!MatchmakingTicket) return nullptr;
    for (const MatchmakingPlayer& player : MatchmakingTicket->MatchmakingPlayers)
        if (player.PlayerSessionId != MatchmakingTicket->PlayerSessionId) return &player;
    return nullptr;
}

const UserRankData* RestaurantPKRuntimeData::GetUserRankData(bool isSelf) const {
    const std::string self = LoginUtils::GetBackendId();
    // Both comparisons must agree: for the player his own row matches, otherwise the first row of
    // somebody else. The pointer leads into the stored list, so it doesn't outlast the next
    // SetUserRankData.
    auto found = std::ranges::find_if(_userRankData, [&](const auto& row) { return (row.UserId == self) == isSelf; });
    return found == _userRankData.end() ? nullptr : &*found;
}

// How it stands

void RestaurantPKRuntimeData::TakeScores(const std::string& message) {
    MessageLevelScore told;
    FromJsonText(message, told);
    for (const PlayerScore& score : told.Scores)
        (IsSelfLogicalId(score.Id) ? SelfPlayerScore : OpponentPlayerScore) = score;
}

void RestaurantPKRuntimeData::SetLevelScore(const std::string& message) {
    TakeScores(message);
}

void RestaurantPKRuntimeData::SetLevelEnd(const std::string& message) {
    // Clock, waiting emoji and end flag are set before the text is read, so the level counts as
    // ended even if reading throws.
    LevelRemainingTime = WaitDisplayOpponentEmoji = 0;
    IsLevelEnd = true;
    TakeScores(message);
}

void RestaurantPKRuntimeData::SetLevelRemainingTime(const std::string& message) {
    int seconds = 0;
    const char* end = message.data() + message.size();
    // The whole text must be a number that fits: "75" is taken, while "", "75s" or an overflow
    // leaves the last value, without an exception.
    auto [rest, error] = std::from_chars(message.data(), end, seconds);
    if (error == std::errc() && rest == end) LevelRemainingTime = seconds;
}

void RestaurantPKRuntimeData::SetPlayerEmoji(const std::string& message) {
    MessageEmoji emoji;
    FromJsonText(message, emoji);
    const int self = GetSelfLogicalId();
    // The player's own emoji coming back is dropped, as is any that arrives before his id is
    // known. A newer one replaces one not shown yet.
    if (self != -1 && self != emoji.LogicalId) WaitDisplayOpponentEmoji = emoji.EmojiId;
}

void RestaurantPKRuntimeData::AddSelfSkillScore(int points) {
    if (points == 0) return;
    SelfSkillScore += points;
    Log::Info(Format("skills bring {0}, {1} by now", points, SelfSkillScore), Channel);
    Messages().DispatchMessage(MessageKey::RestaurantPK_SelfSkillScoreChanged);
}

// The result

RestaurantPKResult RestaurantPKRuntimeData::QueryOpponentResult() const {
    using enum RestaurantPKResult;
    return PKResult == Win ? Fail : PKResult == Fail ? Win : Tie;
}

int RestaurantPKRuntimeData::GetKFactorValue(int rating) const {
    return KFactorOf(rating, Config<RestaurantPKCustomizeConfig>().ScoreFactor);
}

// An opponent missing from the ticket counts with a rating of 0. The change is worked out from the
// old rating and assigned, not added up, so settling again replaces the first outcome.
void RestaurantPKRuntimeData::SettleGameScore(RestaurantPKResult result) {
    PKResult = result;
    const MatchmakingPlayer* opponent = QueryOpponentData();
    SelfAddActivityScore = DuelRatingChange(UserOldActivityScore, opponent ? opponent->Score : 0,
                                            GetKFactorValue(UserOldActivityScore), result);
    Log::Info(Format("rating {0} {1} after a duel against {2}", UserOldActivityScore, SelfAddActivityScore,
                     opponent ? opponent->Score : 0),
              Channel);
}

// Skills

// Only who is behind near the end gets a black hole; the further, the rather.
static bool DrawsBlackHole(const RestaurantPKRuntimeData& match) {
    constexpr int LastSeconds = 75;
    const auto own = static_cast<float>(match.SelfRestaurantScore()),
               other = static_cast<float>(match.OpponentRestaurantScore());
    // This also catches 0 against 0, which would otherwise divide by zero below.
    if (own >= other || match.LevelRemainingTime > LastSeconds) return false;
    // The gap is taken relative to the opponent's score. 40 against 100 gives 0.6, and so a chance
    // of about 0.55. Gaps under about a fifth stay at 0.25, and those over about two thirds at
    // 0.6.
    const float chance = std::clamp(0.8f * std::pow((other - own) / other, 0.72f), 0.25f, 0.6f);
    return Random::Shared().Ratio() < chance;
}

// The black hole has its own draw first. If that fails it leaves this local list, so its weight
// doesn't count among the others.
const RestaurantPKSkillEntry* RestaurantPKRuntimeData::RandomSkill() const {
    auto skills = Config<RestaurantPKSkillConfig>().QueryActivateSkill();
    auto blackHole = std::ranges::find(skills, RestaurantPKSkillType::BlackHole, &RestaurantPKSkillEntry::SkillType);
    if (blackHole != skills.end()) {
        if (DrawsBlackHole(*this)) return *blackHole;
        skills.erase(blackHole);
    }
    if (skills.empty()) return nullptr;
    int total = 0;
    for (const auto* skill : skills) total += skill->RandomWeight;
    int drawn = Random::Shared().Range(0, total);
    // Each weight is taken off until the number falls below 0. With weights 30, 50 and 20, a drawn
    // 35 leaves 5 after the first and -45 after the second, which is dealt.
    for (const auto* skill : skills)
        if ((drawn -= skill->RandomWeight) < 0) return skill;
    // Reached only when the drawn number isn't below the total weight.
    return skills.front();
}

// For developers

void RestaurantPKRuntimeData::InitResultTestData(int ownScore, int opponentScore) {
    auto score = [](int id, int total) {
        // Four equal rounded shares needn't add up to the total: for 10 each is 2 or 3, which
        // makes 8 or 12.
        const int quarter = HalfToEven(total * 0.25);
        return PlayerScore{id, total, quarter, quarter, quarter, quarter, 0};
    };
    SelfPlayerScore = score(0, ownScore);
    OpponentPlayerScore = score(1, opponentScore);
    using enum RestaurantPKResult;
    PKResult = ownScore > opponentScore ? Win : ownScore < opponentScore ? Fail : Tie;
    const int step = PKResult == Win ? 1 : PKResult == Fail ? -1 : 0;

    Handle<RestaurantPKProfile> season = Profile<RestaurantPKProfile>();
    // Works backwards from the present rating, so that the window can count up to it: with 100
    // now, a win started at 95, a loss at 103, a tie at 100.
    UserOldActivityScore = season->Score - (step > 0 ? 5 : step < 0 ? -3 : 0);
    MatchmakingPlayer self{.UserId = LoginUtils::GetBackendId(),
                           .PlayerSessionId = "a",
                           .DisplayName = "a",
                           .AvatarUrl = "2700001",
                           .DressUps = Profile<CharacterDressUpProfile>()->InUseItems,
                           .MakeUps = Profile<CharacterCustomizationProfile>()->InUseItems,
                           .Rank = season->GetSelfRank(),
                           .Score = UserOldActivityScore,
                           .UserAttributes = {}};
    // The opponent starts as a copy and so wears the player's own clothes and make-up.
    MatchmakingPlayer other = self;
    other.UserId = other.PlayerSessionId = other.DisplayName = "b";
    other.Rank = 105;
    other.Score = 10;
    MatchmakingTicket = {.TicketId = "a",
                         .Status = MatchmakingStatus::COMPLETED,
                         .IpAddress = "",
                         .Port = "",
                         .PlayerSessionId = "a",
                         .MatchId = "1",
                         .MatchmakingPlayers = {self, other}};
    // These ids match the scores made above, and "a" is the session on the ticket, so the lookups
    // find the player as 0 and the opponent as 1.
    _sessionIds = {{0, "a"}, {1, "b"}};
    // The ranks after the match: a win moves the player up 3 places, but not below 0, and the
    // opponent from 105 to 106, with his rating going from 10 to 7. A loss does the reverse, to
    // 104 and 15.
    _userRankData = {{self.UserId, std::max(0, self.Rank - 3 * step), season->Score},
                     {"b", 105 + step, step > 0 ? 7 : step < 0 ? 15 : 10}};
}

}  // namespace Game

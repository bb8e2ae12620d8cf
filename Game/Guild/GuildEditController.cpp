/*
 * Prepares a guild for the editor and sends the result to the server. GetGuildDataFromCache has to
 * run before SubmitGuildEditData, which dereferences EditGuild and lets HasGuild choose between
 * updating and founding. The shapes, the logos and the random suggestions are drawn from
 * GuildConfig.
 */
#include "Game/Guild/GuildEditController.h"

#include <algorithm>
#include <sstream>
#include <tuple>

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

void GuildEditController::GetGuildDataFromCache() {
    HasGuild = GuildManager::Instance().PlayerHasGuild();
    // Relies on PlayerHasGuild being true only while GuildMainCache and its MyTeamInfo exist.
    EditGuild = HasGuild ? std::make_shared<TeamProfile>(*GuildManager::Instance().GuildMainCache->MyTeamInfo)
                         : std::make_shared<TeamProfile>();
}

// Both go on without their window.

template <class Request>
static Request RequestFor(const TeamProfile& guild) {
    // Founding and updating share these five fields. Only an update has a TeamId, which its caller
    // adds.
    Request request;
    request.Name = guild.Name;
    request.Type = guild.Type;
    request.Emblem = guild.Emblem;
    request.Requirement = guild.Requirement;
    request.Description = guild.Description;
    return request;
}
// The guild is taken by value, so the coroutine keeps its own copy when the controller is gone
// before the answer comes.
static Task<bool> Found(TeamProfile guild) {
    const int price = Config<GuildConfig>().GuildCreateSpend;
    // Too few gems end the matter before the server is asked.
    if (!Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price, true)) co_return false;
    const auto founded = co_await GuildServer::AskFor({.Gems = price, .Channel = "GuildEditWindow"},
                                                      ServerHttpApi::CreateTeam, RequestFor<CreateTeamRequest>(guild));
    // A question that failed has no Answer and gives false.
    co_return bool(founded.Answer);
}
static Task<bool> Update(TeamProfile guild) {
    auto request = RequestFor<UpdateTeamProfileRequest>(guild);
    request.TeamId = guild.TeamId;
    if (!co_await GuildServer::Ask(ServerHttpApi::UpdateTeamProfile, request)) co_return false;
    // Comes after the server's consent, so a refused edit never shows in the game.
    GuildManager::Instance().EditTeamInfo(guild);
    co_return true;
}
Task<bool> GuildEditController::SubmitGuildEditData() const {
    return HasGuild ? Update(*EditGuild) : Found(*EditGuild);
}

template <class Part>
static std::vector<Part> InOrder(std::vector<Part> parts) {
    // Sorts by Order, and by Id where that is equal: (2, 7), (1, 9), (1, 4) become (1, 4), (1, 9),
    // (2, 7). The list is a copy, so the config keeps its own order.
    std::ranges::sort(parts, {}, [](const Part& part) { return std::tuple(part.Order, part.Id); });
    return parts;
}
std::vector<GuildShape> GuildEditController::Shapes() {
    return InOrder(Config<GuildConfig>().GuildShapes);
}
std::vector<GuildLogo> GuildEditController::Logos() {
    return InOrder(Config<GuildConfig>().GuildLogos);
}

TeamEmblem GuildEditController::RandomGuildLogo() {
    const GuildConfig& rules = Config<GuildConfig>();
    // Draws an index into BadgeColors, not the colour itself.
    auto color = [&rules] { return Random::Shared().Range(0, static_cast<int>(rules.BadgeColors.size())); };
    TeamEmblem emblem;
    emblem.Frame = rules.GetRandomShape();
    emblem.Logo = rules.GetRandomLogo();
    emblem.FrameColor = color();
    emblem.BgColor = color();
    // Has to follow the choice of the logo. One that takes no colour keeps the default LogoColor.
    if (rules.CheckLogoImageHasColor(emblem.Logo)) emblem.LogoColor = color();
    return emblem;
}

// What names a text stands for its words in the player's language.
static std::string DrawWord(const std::vector<std::string>& listed) {
    // Each text is split at its spaces, so "Royal Golden" and "Happy" make a pool of three words,
    // and a name gets one word from each list.
    std::vector<std::string> words;
    for (const std::string& each : listed) {
        const std::string* text = Localization::Find(each);
        // A text that Localization does not know is used as it stands.
        std::istringstream all(text ? *text : each);
        for (std::string word; all >> word;) words.push_back(word);
    }
    return Random::Shared().Pick(words);
}

std::string GuildEditController::RandomGuildName() {
    const GuildConfig& rules = Config<GuildConfig>();
    if (rules.GuildNameFirst.empty() || rules.GuildNameSecond.empty()) return {};
    // Drawn in a statement of its own, because the operands of + have no fixed order and both
    // draws use the same random source.
    std::string first = DrawWord(rules.GuildNameFirst);
    return first + " " + DrawWord(rules.GuildNameSecond);
}

int GuildEditController::GetPlayerMaxStars() {
    // Integer division rounds down to a multiple of five: 47 gives 45, and 4 gives 0.
    return Profile<RestaurantProfile>()->MaxPassLvl() / 5 * 5;
}

}  // namespace Game

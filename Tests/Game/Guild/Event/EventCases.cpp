// The guild's events on each of their days, for the tests that look at every window.
#include "Game/Guild/Event/GuildEventHelpWindow.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/Guild/Event/EventWorld.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

using Results = GetTeamTournamentLeaderboardResult;

// Enters the guild, then puts the tournament at a point of its time. The two numbers add up to its
// length, which is 72 hours for each day below. Two members are enough to take part, so the guild
// of eight qualifies.
std::shared_ptr<void> AtTheTable(double hoursLeft, double hoursSince, const Results& answer) {
    auto world = InGuildWith(answer);
    Schedule(*Profile<GuildTournamentProfile>(), 2000001, hoursLeft, hoursSince);
    Profile<GuildTournamentProfile>()->EventConfig.MemberNumRequirement = 2;
    return world;
}
std::shared_ptr<void> OnSaturday() {
    return AtTheTable(30, 42, SevenGuilds());
}
// Minus 8 hours since the start means that it begins in 8 hours, and 80 hours are left until the
// end.
std::shared_ptr<void> OnThursday() {
    return AtTheTable(80, -8, SevenGuilds());
}
// The requirement is raised to 20 after AtTheTable, which would set it back to 2. Neither the
// guild nor the player has points, because a score could let a small guild stay in.
std::shared_ptr<void> TooFew() {
    Results nobodyYet = SevenGuilds(0);
    nobodyYet.UserData.Score = 0;
    auto world = AtTheTable(30, 42, nobodyYet);
    Profile<GuildTournamentProfile>()->EventConfig.MemberNumRequirement = 20;
    return world;
}
// The end was 3600 seconds ago and settling takes 7200, so the result is still being counted.
// AtTheTable writes only the member requirement into the configuration, so the duration can be set
// before it. With 180 points the guild stands above the best rival's 171.
std::shared_ptr<void> Counting() {
    Profile<GuildTournamentProfile>()->EventConfig.SettleDuration = 7200;
    return AtTheTable(-1, 73, SevenGuilds(180));
}

// Three hours after the end. The player's own score of 21 is put into the profile, the same number
// that SevenGuilds gives in its answer.
std::shared_ptr<void> OnMonday() {
    auto world = AtTheTable(-3, 75, SevenGuilds());
    Profile<GuildTournamentProfile>()->Score = 21;
    return world;
}

// A running cupboard with 50 hours left. The score is what the eight have brought together, and
// opened is the last door whose content was taken. The window is kept from opening by itself, so
// that the case shows only what it asks for.
std::shared_ptr<void> AtNight(int opened, int score) {
    auto world = InGuildWith(EightHelpers(score));
    Handle<GuildChestsProfile> chests = Profile<GuildChestsProfile>();
    Schedule(*chests, 1900001, 50);
    chests->ChangeAutoOpenWindow(false);
    chests->ClaimedIn = chests->EventId;
    chests->LocalClaimedStage = opened;
    return world;
}
// 17 points are short of the 30 for the first door.
std::shared_ptr<void> FirstNight() {
    return AtNight(0, 17);
}
// Sets the cupboard up as running and then moves its end to five hours ago. 96 points reach the
// doors at 30 and 80 but not the one at 150, and none has been opened, so two are still owed.
std::shared_ptr<void> AfterTheLastNight() {
    auto world = AtNight(0, 96);
    Handle<GuildChestsProfile> chests = Profile<GuildChestsProfile>();
    Schedule(*chests, 1900001, -5, 100);
    chests->StageRewards = EightHelpers().StageRewards;
    chests->RemoteGuildScore = 96;
    return world;
}
// Three doors are open, the last at 150 points, and 170 are not yet the 240 of the fourth.
std::shared_ptr<void> ThirdDoor() {
    return AtNight(3, 170);
}

// These stand above the cases because objects at namespace scope are initialised from top to
// bottom within a file, and the cases copy them.
const GuildCenterWindowParameter Tournament{GuildCenterPage::GuildEventsPage},
    Cupboard{GuildCenterPage::GuildActivityPage};
REGISTER(WindowCase{"GuildCenterWindow", Tournament, Place::Town, OnSaturday, "Tournament"});
REGISTER(WindowCase{"GuildCenterWindow", Tournament, Place::Town, OnThursday, "TournamentSoon"});
REGISTER(WindowCase{"GuildCenterWindow", Tournament, Place::Town, TooFew, "TournamentTooFew"});
REGISTER(WindowCase{"GuildCenterWindow", Tournament, Place::Town, Counting, "TournamentCounting"});
// The plain guild has no scheduled event and no answering server, which is how this page looks
// when nothing is on. CupboardOver below does the same.
REGISTER(WindowCase{"GuildCenterWindow", Tournament, Place::Town, InGuild, "TournamentOver"});
REGISTER(WindowCase{"GuildCenterWindow", Cupboard, Place::Town, FirstNight, "Cupboard"});
REGISTER(WindowCase{"GuildCenterWindow", Cupboard, Place::Town, ThirdDoor, "CupboardThird"});
REGISTER(WindowCase{"GuildCenterWindow", Cupboard, Place::Town, InGuild, "CupboardOver"});
REGISTER(WindowCase{"GuildEventHelpWindow", GuildEventHelpWindowParameter{}, Place::Town, InGuild});
REGISTER(WindowCase{"GuildEventPreviewWindow", {}, Place::Town, OnSaturday});
REGISTER(WindowCase{"GuildEventPreviewWindow", {}, Place::Town, OnMonday, "PrizeWaits"});
REGISTER(WindowCase{"GuildChestsPreviewWindow", {}, Place::Town, FirstNight});
REGISTER(WindowCase{"GuildChestsPreviewWindow", {}, Place::Town, AfterTheLastNight, "PrizeWaits"});
REGISTER(WindowCase{"GuildChestsHelpWindow"});

}  // namespace
}  // namespace Game

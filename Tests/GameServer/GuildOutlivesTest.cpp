// What a guild was promised outlives its service.
#include <algorithm>
#include <filesystem>
#include <map>
#include <random>

#include "Tests/GameServer/GuildTest.h"
#include "Tests/GameServer/OnlineProgram.h"

namespace GameServer {
namespace {

using namespace ServerHttpApi;

// Drops the server again and again while four members write to their guild, then checks what the
// folder has kept. Each round starts a program on the same folder, sends waves of eight requests
// and ends the program at a random moment; a last program reads everything back. What was answered
// must be there exactly once; what wasn't may be there or not, but not twice. The fixture makes
// the folder and removes it afterwards.
class GuildOutlives : public GuildTest {
protected:
    GuildOutlives() { std::filesystem::create_directories(Folder); }
    ~GuildOutlives() override { std::filesystem::remove_all(Folder); }

    const std::string Folder = std::filesystem::temp_directory_path() / ("guild-outlives-" + std::to_string(getpid()));
};

// All of them write at the same time, until somebody pulls the plug.
TEST_F(GuildOutlives, AKillAmidWhatItsMembersWrite) {
    std::vector<Person> people;
    std::map<std::string, int> answered;  // texts
    int soup = 0, xpBefore = 0, xpAnswered = 0, xpSent = 0, said = 0;
    // A fixed seed, so every run draws the same four lifetimes, each from 100 to 299 ms.
    std::mt19937 chance(7);
    for (int round = 0; round < 4; ++round) {
        auto program = std::make_unique<Program>(Folder);
        Settings::Set("GameServer", program->Address);
        // Only the first round founds the guild; later rounds must find it and its members in the
        // folder.
        if (!soup) {
            for (const char* name : {"Ann", "Ben", "Eve", "Otto"}) people.push_back(Come(name));
            soup = Found(people[0]);
            for (size_t i = 1; i < people.size(); ++i) Join(people[i], soup);
            xpBefore = Ask(people[0], GetTeamLobby)->TeamLobby->TeamProfile.Xp;
        }
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(100 + chance() % 200);
        bool isKilled = false;
        while (!isKilled) {
            std::vector<std::pair<std::string, Task<ServerAnswer<SendMessageResult>>>> texts;
            std::vector<Task<ServerAnswer<AddTeamXpResult>>> work;
            for (const Person& person : people) {
                BackendSession::Instance().Ticket = person.Ticket;
                auto text = Of<SendTextMessageRequest>(soup);
                text.UserId = person.Id;
                // The number runs on through all rounds, so a text that is found twice was stored
                // twice.
                text.Text = "No. " + std::to_string(++said);
                texts.emplace_back(text.Text, SendTextMessage(text));
                auto add = Of<AddTeamXpRequest>(soup);
                add.UserId = person.Id;
                add.AddXp = 1;
                ++xpSent;
                work.push_back(AddTeamXp(add));
            }
            // The program goes while a wave may still be under way. The wait ends once all eight
            // tasks are done, failed ones included.
            WaitUntil([&] {
                if (!isKilled && std::chrono::steady_clock::now() > end) program.reset(), isKilled = true;
                return std::ranges::all_of(texts, [](auto& each) { return each.second.IsDone(); }) &&
                       std::ranges::all_of(work, [](auto& each) { return each.IsDone(); });
            });
            for (auto& [text, sending] : texts) answered[text] += bool(sending.await_resume());
            for (auto& adding : work) xpAnswered += bool(adding.await_resume());
        }
    }
    Program last(Folder);
    std::map<std::string, int> found;
    auto page = Of<GetMessagesRequest>(soup);
    page.Limit = 50;
    // Reads backwards: the first message of a page is where the next page sets out from, until one
    // comes back empty.
    for (std::vector<TeamMessage> read; !(read = Ask(people[1], GetMessages, page)->Messages).empty();) {
        for (const TeamMessage& message : read)
            if (message.MsgType == MsgTypes::TEXT && !IsCook(message.SenderId))
                ++found[message.ConvertContent<MsgText>().Text];
        page.MsgId = read[0].MsgId;
        page.Past = true;
    }
    // Each wave has four such requests, so more than ten waves' worth must have succeeded, or the
    // kills prove little.
    EXPECT_GT(xpAnswered, 40);
    for (const auto& [text, times] : answered)
        if (times) EXPECT_EQ(found[text], 1) << text;
    for (const auto& [text, times] : found) EXPECT_LE(times, 1) << text;
    const TeamLobby lobby = *Ask(people[2], GetTeamLobby)->TeamLobby;
    // An unanswered request may have counted before the kill, so only a range is certain.
    EXPECT_GE(lobby.TeamProfile.Xp, xpBefore + xpAnswered);
    EXPECT_LE(lobby.TeamProfile.Xp, xpBefore + xpSent);
    EXPECT_EQ(People(people[3], soup).size(), people.size());
}

}  // namespace
}  // namespace GameServer

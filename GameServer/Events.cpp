// The calendar of timed events, and where each player stands in them.
#include "GameServer/Events.h"

#include <algorithm>

#include "Engine/Data/TextTree.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/DataModels/Offers.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/DataModels/SeasonPass.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/DataModels/TeamChest.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "GameServer/RankEvents.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS eventPlayers (
        EventId INTEGER, PlayerId TEXT REFERENCES players, Score INTEGER DEFAULT 0, IsJoined INTEGER DEFAULT 0,
        PRIMARY KEY (EventId, PlayerId));
)"});

constexpr int64_t Day = 86400;
constexpr int64_t FirstMonday = 4 * Day;  // after the beginning of Unix time
constexpr int64_t KnownAhead = Day;       // how long before its beginning an event is told of
constexpr int RunsOfAnEvent = 100'000;

// The record that a kind's configuration is, as JSON.
using ReadConfig = Json (*)(const Engine::TextLine& line);
template <class Config>
Json Read(const Engine::TextLine& line) {
    Config config;
    Engine::FromText(line, 1, config);
    return Json::Parse(ToJsonText(config, FieldNames::Wire));
}

struct Kind {
    std::string_view Name;
    ReadConfig Config;
};
constexpr Kind Kinds[] = {{InGameEventNames::SMILEY_RANK, Read<RankEventConfig>},
                          {InGameEventNames::CHAMPION_RANK, Read<RankEventConfig>},
                          {InGameEventNames::SEASON_PASS, Read<SeasonPassConfig>},
                          {InGameEventNames::ACTIVITY_PASS, Read<ActivityPassConfig>},
                          {InGameEventNames::PIGGY_BANK, Read<PiggyBankConfig>},
                          {InGameEventNames::BLACK_FRIDAY, Read<CampaignConfig>},
                          {InGameEventNames::WEEKLY, Read<CampaignConfig>},
                          {InGameEventNames::New_Year, Read<CampaignConfig>},
                          {InGameEventNames::FASHION_SALE, Read<FashionSaleConfig>},
                          {InGameEventNames::ADVENT_CALENDAR, Read<AdventCalendarConfig>},
                          {InGameEventNames::CHRISTMAS_MAP, Read<ChristmasMapConfig>},
                          {InGameEventNames::FOOD_FESTIVAL, Read<MiniMapConfig>},
                          {InGameEventNames::VORAZ_DIVING, Read<VorazDiving>},
                          {InGameEventNames::VORAZ_FISHING, Read<VorazFishingConfig>},
                          {InGameEventNames::BLOOM_BOOM, Read<RizavEvirConfig>},
                          {InGameEventNames::DIZIVEZUVE_FUN, Read<DizivezuveFunConfig>},
                          {InGameEventNames::WAVE_RUNNERS, Read<SailConfig>},
                          {InGameEventNames::PUZZLE_ACTIVE, Read<PuzzleConfig>},
                          {InGameEventNames::TEAM_TOURNAMENT, Read<TeamTournamentConfig>},
                          {InGameEventNames::TEAM_CHEST, Read<TeamChestConfig>},
                          {InGameEventNames::RESTAURANT_PK, Read<CookingPvpConfig>}};

struct Turn {
    std::string Theme;
    Json Config;
};

struct Row {
    int Number = 0;
    std::string Name;
    int64_t From = 0, Length = 0, Every = 0;  // seconds
    std::vector<Turn> Turns;                  // its runs are like these, one after the other

    InGameEvent Run(int64_t index) const {
        const int64_t start = FirstMonday + From + index * Every;
        const auto& [theme, config] = Turns[static_cast<size_t>(index) % Turns.size()];
        return {Name, theme, Number * RunsOfAnEvent + static_cast<int>(index), start, start + Length, config, {}};
    }
    // While its ranking is settled and its results are shown.
    static int64_t Afterwards(const InGameEvent& run) {
        return run.Config["settleDuration"].AsInt() + run.Config["resultDuration"].AsInt();
    }
    static EventStatus StatusOf(const InGameEvent& run, int64_t now) {
        if (now < run.StartTime) return EventStatus::INACTIVE;
        if (now < run.EndTime) return EventStatus::ACTIVE;
        return now < run.EndTime + run.Config["settleDuration"].AsInt() ? EventStatus::PENDING
                                                                        : EventStatus::RESULT_READY;
    }
    // The run that goes on, has just ended or is about to begin.
    std::optional<InGameEvent> RunAt(int64_t now) const {
        InGameEvent run = Run((now - FirstMonday - From) / Every);
        return now < run.EndTime + Afterwards(run) ? run : RunAfter(run, now);
    }
    std::optional<InGameEvent> RunAfter(const InGameEvent& run, int64_t now) const {
        InGameEvent next = Run(run.EventId % RunsOfAnEvent + 1);
        return now >= next.StartTime - KnownAhead ? std::optional(next) : std::nullopt;
    }
};

std::vector<Row> LoadCalendar() {
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Calendar.txt"));
    std::vector<Row> rows;
    for (const Engine::TextLine& line : tree.Lines()) {
        Turn turn{line["theme"].AsText(line[2].AsText()), {}};
        auto kind = std::ranges::find(Kinds, std::string_view(line[2].AsText()), &Kind::Name);
        const Engine::TextLine* config = line.Child("config");
        if (kind != std::end(Kinds)) turn.Config = kind->Config(config ? *config : Engine::TextLine());
        if (!rows.empty() && rows.back().Number == line[1].AsInt()) {
            rows.back().Turns.push_back(std::move(turn));
            continue;
        }
        auto seconds = [&line](const char* days) { return static_cast<int64_t>(line[days].AsDouble() * Day); };
        Row row{line[1].AsInt(), line[2].AsText(), seconds("from"), seconds("days"), seconds("every"), {}};
        if (row.Every < row.Length || row.Every <= 0) {
            line.Report("an event lasts some days and comes again later");
            continue;
        }
        row.Turns.push_back(std::move(turn));
        rows.push_back(std::move(row));
    }
    tree.LogErrors();
    return rows;
}
const std::vector<Row>& Calendar() {
    static const std::vector<Row> rows = LoadCalendar();
    return rows;
}

struct Standing {
    int Score = 0;
    bool IsJoined = false;
    EventStatus Status = EventStatus::INACTIVE;
    RECORD(Standing, Score, IsJoined, Status)
};

// What this row has for the player now. Whoever still waits for the results of an earlier run hears of that one first.
std::optional<InGameEvent> EventFor(Call& call, const Row& row, int boundTo) {
    const bool isOlder = boundTo / RunsOfAnEvent == row.Number;
    std::optional<InGameEvent> event = isOlder ? row.Run(boundTo % RunsOfAnEvent) : row.RunAt(call.Now);
    if (event && !isOlder && HasTakenPrize(call, event->EventId)) event = row.RunAfter(*event, call.Now);
    if (!event) return {};
    Standing standing = call.Data
                            .First<Standing>("SELECT * FROM eventPlayers WHERE EventId = ? AND PlayerId = ?",
                                             event->EventId, call.PlayerId)
                            .value_or(Standing());
    standing.Status = row.StatusOf(*event, call.Now);
    event->Data = Json::Parse(ToJsonText(standing, FieldNames::Wire));
    return event;
}

REGISTER(Answers(ServerHttpApi::GetInGameEvents, [](Call& call, const GetInGameEventRequest& request) {
    GetInGameEventsResult result{.ServerTime = call.Now};
    for (const auto& [activity, boundTo] : request.QueryEvents) {
        auto row = std::ranges::find(Calendar(), activity, &Row::Name);
        if (row == Calendar().end()) continue;
        if (std::optional<InGameEvent> event = EventFor(call, *row, boundTo))
            result.InGameEvents.push_back(std::move(*event));
    }
    return result;
}));

}  // namespace

std::optional<EventRun> FindEvent(int eventId, int64_t now) {
    auto row = std::ranges::find(Calendar(), eventId / RunsOfAnEvent, &Row::Number);
    if (row == Calendar().end()) return {};
    InGameEvent run = row->Run(eventId % RunsOfAnEvent);
    const EventStatus status = Row::StatusOf(run, now);
    return EventRun{std::move(run), status};
}

}  // namespace GameServer

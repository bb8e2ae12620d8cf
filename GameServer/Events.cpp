// The calendar of timed events, and where each player stands in them.
#include "GameServer/Events.h"

#include <algorithm>

#include "Engine/Data/TextTree.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/EventKind.h"
#include "GameServer/Days.h"
#include "GameServer/DuelSeason.h"
#include "GameServer/RankEvents.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// NoteTakesPart writes a row here when a player joins. A player without one counts as Score 0 and
// not joined, which EventFor fills in.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS eventPlayers (
        EventId INTEGER, PlayerId TEXT REFERENCES players, Score INTEGER DEFAULT 0, IsJoined INTEGER DEFAULT 0,
        PRIMARY KEY (EventId, PlayerId));
)"});

// A run's id is the event's number times this, plus the run's index: run 3 of event 11 is 1100003.
// Dividing gives back the number and the remainder gives the index, so an index must stay below
// this or it would read as a run of the next event.
constexpr int RunsOfAnEvent = 100'000;

struct Turn {
    std::string Theme;
    Json Config;
    int Month = 0;  // all runs that begin in it are this one, and no others are; 0: any
};

struct Row {
    int Number = 0;
    std::string Name;
    int64_t From = 0, Length = 0, Every = 0, Ahead = 0;  // seconds
    int Level = 0;                                       // nobody hears of it before
    std::vector<Turn> Turns;                  // its runs are like these, one after the other

    // Works out a run from its index alone; nothing about runs is stored. With from=0 days=5
    // every=7, run 2 starts 14 days after FirstMonday and ends on day 19.
    InGameEvent Run(int64_t index) const {
        const int64_t start = FirstMonday + From + index * Every;
        const Turn& turn = TurnOf(index, start);
        return {Name, turn.Theme, Number * RunsOfAnEvent + static_cast<int>(index), start, start + Length, turn.Config, {}};
    }
    const Turn& TurnOf(int64_t index, int64_t start) const {
        // The month in which the run starts decides, even if it goes on into the next one.
        auto seasonal = std::ranges::find(Turns, TimeKit::GetDateTime(start).Month(), &Turn::Month);
        if (seasonal != Turns.end()) return *seasonal;
        std::vector<const Turn*> others;  // only these take turns, so none has two in a row
        for (const Turn& turn : Turns)
            if (turn.Month == 0) others.push_back(&turn);
        // With two turns of month 0 and one of month 12, run 4 takes the first of the two (4 % 2 =
        // 0) unless it starts in December. If every turn has a month and none fits, the first one
        // serves. Turns is never empty, since ReadEvent adds one before it stores the row.
        return others.empty() ? Turns.front() : *others[static_cast<size_t>(index) % others.size()];
    }
    // The strictest of the row's level and the two that the config may ask for.
    int LevelOf(const InGameEvent& run) const {
        int level = Level;
        for (const char* asked : {"requirement", "requirementToShow"})
            level = std::max(level, static_cast<int>(run.Config[asked].AsInt()));
        return level;
    }
    // While its ranking is settled and its results are shown.
    static int64_t Afterwards(const InGameEvent& run) {
        return run.Config["settleDuration"].AsInt() + run.Config["resultDuration"].AsInt();
    }
    // Each end belongs to the next state: at EndTime itself the run is no longer ACTIVE.
    // RESULT_READY has no end here; RunAt decides how long a run is still shown.
    static EventStatus StatusOf(const InGameEvent& run, int64_t now) {
        if (now < run.StartTime) return EventStatus::INACTIVE;
        if (now < run.EndTime) return EventStatus::ACTIVE;
        return now < run.EndTime + run.Config["settleDuration"].AsInt() ? EventStatus::PENDING
                                                                        : EventStatus::RESULT_READY;
    }
    // The run that goes on, has just ended or is about to begin.
    std::optional<InGameEvent> RunAt(int64_t now) const {
        // The index of the latest start. On day 16 with every=7 that is 16 / 7 = 2, the run that
        // began on day 14. Once its results have been shown too, only the next run is left to
        // offer.
        InGameEvent run = Run((now - FirstMonday - From) / Every);
        return now < run.EndTime + Afterwards(run) ? run : RunAfter(run, now);
    }
    // Looks one run ahead and no further, and gives nothing until Ahead seconds before that run
    // starts.
    std::optional<InGameEvent> RunAfter(const InGameEvent& run, int64_t now) const {
        InGameEvent next = Run(run.EventId % RunsOfAnEvent + 1);
        return now >= next.StartTime - Ahead ? std::optional(next) : std::nullopt;
    }
};

std::vector<Row> g_calendar;

const EventKind* FindKind(const std::string& name) {
    for (const EventKind& kind : Registered<EventKind>::All())
        if (kind.Name() == name) return &kind;
    return nullptr;
}

Turn ReadTurn(const Engine::TextLine& line, const EventKind& kind) {
    for (const Engine::TextLine& child : line.Children)
        if (!kind.ReadConfig || &child != line.Child("config"))
            child.Report(kind.ReadConfig ? "an event has one config and nothing else" : "this event has nothing to configure");
    Turn turn{line["theme"].AsText(kind.Name()), {}, line["month"].AsInt(0)};
    if (turn.Month < 0 || turn.Month > 12) line.Report("a year has the months 1 to 12");
    const Engine::TextLine* config = line.Child("config");
    // Without a config the kind's reader still gets an empty line, so it decides itself what an
    // absent config means.
    if (kind.ReadConfig) turn.Config = Json::Parse(kind.ReadConfig(config ? *config : Engine::TextLine()));
    return turn;
}

void ReadEvent(const Engine::TextLine& line) {
    if (!line.Is("event") || line.Words.size() != 3)
        return line.Report("an event is written: event 11 smiley_rank from=0 days=5 every=7");
    const int number = line[1].AsInt();
    const std::string name = line[2].AsText();
    const EventKind* kind = FindKind(name);
    if (!kind) return line.Report("no event is called " + name + "; its folder says REGISTER(EventKind::…)");
    Turn turn = ReadTurn(line, *kind);
    Row* last = g_calendar.empty() ? nullptr : &g_calendar.back();
    // A line that repeats number and name right after its event adds a turn to it. The times and
    // the level are not read from such a line, so they stay those of the first.
    if (last && last->Number == number && last->Name == name) {
        last->Turns.push_back(std::move(turn));
        return line.ReportUnused();
    }
    // Both must be unique, since FindEvent looks for the number and players ask by name. A
    // repeated event with another one in between ends here too.
    for (const Row& row : g_calendar)
        if (row.Number == number || row.Name == name)
            return line.Report("there is already an event " + std::to_string(row.Number) + " " + row.Name);
    auto seconds = [](double days) { return static_cast<int64_t>(days * Day); };
    Row row{.Number = number,
            .Name = name,
            .From = seconds(line["from"].AsDouble()),
            .Length = seconds(line["days"].AsDouble()),
            .Every = seconds(line["every"].AsDouble()),
            .Ahead = seconds(line["ahead"].AsDouble(0)),
            .Level = line["level"].AsInt(0),
            .Turns = {}};
    line.ReportUnused();
    // Runs may follow each other without a gap but must not overlap, because RunAt knows one
    // current run. Every must not be 0, as RunAt and AwaitedRun divide by it.
    if (row.Every < row.Length || row.Every <= 0) return line.Report("an event lasts some days and comes again later");
    row.Turns.push_back(std::move(turn));
    g_calendar.push_back(std::move(row));
}

struct Standing {
    int Score = 0;
    bool IsJoined = false;
    // Not a column of eventPlayers; EventFor sets it from the clock.
    EventStatus Status = EventStatus::INACTIVE;
    RECORD(Standing, Score, IsJoined, Status)
};

// The last run that is over, if its prize still waits for the player.
std::optional<InGameEvent> AwaitedRun(Call& call, const Row& row) {
    // Counted from the end of the first run. With days=5 every=7, day 13 gives 8, and 8 / 7 = 1 is
    // the run of days 7 to 12. Before the first end the division would round up to 0 and name a
    // run that is not over, hence the check for negative values.
    const int64_t since = call.Now - FirstMonday - row.From - row.Length;
    if (since < 0) return {};
    InGameEvent last = row.Run(since / row.Every);
    const bool isAwaited = AwaitsDuelPrize(call, last.EventId) || AwaitsPrize(call, last.EventId);
    return isAwaited ? std::optional(last) : std::nullopt;
}

// What this row has for the player now. Whoever still waits for the results of an earlier run hears of that one first,
// also when his progress has forgotten it.
std::optional<InGameEvent> EventFor(Call& call, const Row& row, int boundTo) {
    // boundTo is the id of a run that the player's game holds on to. If it belongs to this row, he
    // gets exactly that run, whatever the time; otherwise the clock chooses.
    const bool isOlder = boundTo / RunsOfAnEvent == row.Number;
    std::optional<InGameEvent> event = isOlder ? row.Run(boundTo % RunsOfAnEvent) : row.RunAt(call.Now);
    if (event && !isOlder && HasTakenPrize(call, event->EventId)) event = row.RunAfter(*event, call.Now);
    // Comes after the step to the next run, so that a waiting prize wins over it.
    if (!isOlder)
        if (std::optional<InGameEvent> awaited = AwaitedRun(call, row)) event = awaited;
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
        auto row = std::ranges::find(g_calendar, activity, &Row::Name);
        // Such an activity is left out without an error, so the answer can hold fewer events than
        // were asked for.
        if (row == g_calendar.end() || request.LevelPlayed < row->Level) continue;
        if (std::optional<InGameEvent> event = EventFor(call, *row, boundTo))
            result.InGameEvents.push_back(std::move(*event));
    }
    return result;
}));

}  // namespace

void ReadCalendar(const Engine::TextTree& calendar) {
    g_calendar.clear();
    // The order of the lines matters, since ReadEvent compares each with the event before it.
    for (const Engine::TextLine& line : calendar.Lines()) ReadEvent(line);
}

// Gives a run for any index of a known event, also one long over or far off, so callers must look
// at Status.
std::optional<EventRun> FindEvent(int eventId, int64_t now) {
    auto row = std::ranges::find(g_calendar, eventId / RunsOfAnEvent, &Row::Number);
    if (row == g_calendar.end()) return {};
    InGameEvent run = row->Run(eventId % RunsOfAnEvent);
    const EventStatus status = Row::StatusOf(run, now);
    // Read before the run is moved into the result.
    const int level = row->LevelOf(run);
    return EventRun{std::move(run), status, level};
}

void NoteTakesPart(Call& call, int eventId, const std::string& player) {
    // Joining again changes nothing, and the Score of an existing row is kept.
    call.Data.Run(
        "INSERT INTO eventPlayers (EventId, PlayerId, IsJoined) VALUES (?, ?, 1) "
        "ON CONFLICT DO UPDATE SET IsJoined = 1",
        eventId, player);
}

std::optional<EventRun> FindRunningEvent(const std::string& name, int64_t now) {
    auto row = std::ranges::find(g_calendar, name, &Row::Name);
    std::optional<InGameEvent> run = row == g_calendar.end() ? std::nullopt : row->RunAt(now);
    // RunAt also returns runs that have ended or are still to come; these are dropped here.
    if (!run || Row::StatusOf(*run, now) != EventStatus::ACTIVE) return {};
    const int level = row->LevelOf(*run);
    return EventRun{std::move(*run), EventStatus::ACTIVE, level};
}

}  // namespace GameServer

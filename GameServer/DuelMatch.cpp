/*
 * Leads a duel through its phases, Waiting, Running, Counting, Aftermath and Over, though End can
 * cut it short from an earlier one. Messages from the two lines reach Receive and change seats and
 * scores at once, while Tick moves the clock, lets a cook play and changes the phase when its time
 * is up. Between ticks _now stands still, so what a message finds out about time is as old as the
 * last tick. The level goes out when both regions are known, and play begins when both are ready.
 * Settle then turns the last scores into ratings.
 */
#include "GameServer/DuelMatch.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "Engine/Data/Digest.h"
#include "Engine/Data/TextTree.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Seconds
constexpr int64_t LongestWay = 20;   // until both are on the line
constexpr int64_t LongestWait = 60;  // until both stand in their kitchens
constexpr int64_t LastCoins = 1;     // for what is still on its way when the time is up
constexpr int64_t Aftermath = 30;    // in which they may still greet each other
constexpr int64_t Farewell = 10;     // of who is left alone: he has won

// A ping goes back as it came, so this bounds what a device can have echoed. A longer one gets no
// answer.
constexpr size_t LongestPing = 100;  // bytes

using Levels = std::vector<std::shared_ptr<const LevelEntry>>;

// Read at the first call and kept from then on, so a change to the list shows after a restart. The
// order counts for the first level: SendLevel falls back on it when no region fits.
const Levels& AllLevels() {
    static const Levels levels = [] {
        Levels read;
        Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Duels.txt"));
        for (const Engine::TextLine& line : tree.Lines()) {
            auto level = std::make_shared<LevelEntry>();
            Engine::FromText(line, 1, *level);
            read.push_back(level);
        }
        tree.LogErrors();
        return read;
    }();
    return levels;
}

// Two random bytes make a number from 0 to 65535: bytes 1 and 2 give 258, and below 10 that leaves
// 8. The casts keep a byte from 128 up from counting as negative where char is signed. The limit
// must be above 0, which SendLevel sees to by asking only for a list that isn't empty.
int RandomNumber(int below) {
    const std::string bytes = Engine::RandomBytes(2);
    return (static_cast<unsigned char>(bytes[0]) << 8 | static_cast<unsigned char>(bytes[1])) % below;
}

// Text that can't be read as the record gives an empty result, which Receive treats as a message
// not sent.
template <class Record>
std::optional<Record> Read(const std::string& text) {
    try {
        Record record;
        FromJsonText(text, record);
        return record;
    } catch (const Engine::RecordError&) {
        return {};
    }
}

// What two touches a second earn in the best kitchen. Results come from the devices: who lies within it isn't found
// out.
int MostEarned(const LevelEntry& level, int seconds) {
    constexpr double Quickest = 3.5;  // times the best goal, which is one touch a second in a middling kitchen
    constexpr double Delay = 5;  // of messages
    // The last goal counts as the best one, so a level needs at least one.
    const double best = level.Goal.Value.back();
    // The limit grows with the time played, so a high result can't come early. With a best goal of
    // 1000 in a duel of 60 seconds, 25 seconds allow 3.5 * 1000 * 30 / 60 = 1750.
    return static_cast<int>(Quickest * best * (seconds + Delay) / SecondsOf(level));
}

// What the game works out for a black hole.
int MostStolen(const PlayerScore& thief, const PlayerScore& other) {
    constexpr int MostByChance = 119;
    constexpr float ShareOfGap = 0.4f;
    if (thief.Score <= thief.Skill) return 0;  // he has served nobody, which alone charges a skill
    const auto gap = static_cast<float>(other.Score - thief.Score);
    // With 100 against 600 the gap is 500 and the result 200. A gap of 100 gives 40, which is
    // raised to 119, or to what the other one has if that is less: of 80 coins at most 80 can go.
    // Taking the smaller number as lower bound also keeps it from passing the upper one, which
    // clamp doesn't allow.
    return std::clamp(static_cast<int>(std::lround(ShareOfGap * gap)), std::min(MostByChance, other.Score), other.Score);
}

}  // namespace

DuelMatch::DuelMatch(const Call& call, Seat first, Seat second)
    : _id(Engine::ToHex(Engine::RandomBytes(8))),
      _season(DuelSeason::Now(call)),
      _seats{std::move(first), std::move(second)},
      _now(call.Now),
      _made(call.Now),
      _phaseEnd(call.Now + LongestWait) {
    // A cook sends no messages, so his seat gets at once what a player has to tell. The highest
    // possible region leaves the choice of level to the player's, and being ready leaves Begin
    // waiting for the player alone.
    for (int i = 0; i < 2; ++i) {
        _seats[i].Score.Id = i;
        if (!_seats[i].Cook) continue;
        _seats[i].Region = INT_MAX;
        _seats[i].IsReady = true;
    }
}

MatchmakingTicket DuelMatch::TicketOf(int seat) const {
    MatchmakingTicket ticket;
    ticket.Status = MatchmakingStatus::COMPLETED;
    ticket.MatchId = _id;
    ticket.PlayerSessionId = _seats[seat].Token;
    for (const Seat& each : _seats) {
        ticket.MatchmakingPlayers.push_back(each.Player);
        // The copied player gets the name that this reader may know: his own token for himself, a
        // hash for his opponent.
        ticket.MatchmakingPlayers.back().PlayerSessionId = NameFor(seat, each);
    }
    return ticket;
}

int DuelMatch::FindSeat(const std::string& token) const {
    // A cook's seat has a token as well, but no line may take it.
    for (int i = 0; i < 2; ++i)
        if (!_seats[i].Cook && _seats[i].Token == token) return i;
    return -1;
}

std::string DuelMatch::NameFor(int reader, const Seat& seat) const {
    // Compares addresses, so the seat must be the one in _seats: a copy would count as the
    // opponent's. The same token gives the same hash, so a player has one name for his opponent in
    // the ticket, on entering and at the start.
    return &seat == &_seats[reader] ? seat.Token : Engine::Sha256(seat.Token).substr(0, 16);
}

// What comes and goes

void DuelMatch::Send(int seat, const SessionMessage& message) {
    // A cook, or a player who has gone or not come yet, has no line; the message is dropped for
    // him.
    if (auto line = _seats[seat].Line) line->Send(message.ToBytes());
}
void DuelMatch::SendAll(const SessionMessage& message) {
    for (int seat = 0; seat < 2; ++seat) Send(seat, message);
}
void DuelMatch::SendScores(int code) {
    // Both corrections come before the message, so that the devices see the scores that Settle
    // would judge by.
    FavourWhoStays();
    SeeWhoIsBehind();
    SendAll(SessionMessage::Of(code, MessageLevelScore{{_seats[0].Score, _seats[1].Score}}));
}

// He has won, whatever he has sold by then.
void DuelMatch::FavourWhoStays() {
    // One coin is enough to lead against the empty score of who has left: 0 to 0 would be a tie, 1
    // to 0 is a win.
    for (int i = 0; i < 2; ++i)
        if (_seats[1 - i].HasLeft && _seats[i].Score.Score <= 0) _seats[i].Score = {.Id = i, .Score = 1, .Earnings = 1};
}

// Games deal black holes near the end, and only then.
void DuelMatch::SeeWhoIsBehind() {
    constexpr int64_t LastSeconds = 75;
    // Once given, the right stays until a black hole uses it up, even if he catches up meanwhile.
    // At 70 seconds left, 300 against 450 gives it to the first; equal scores give it to nobody.
    if (_phase != Phase::Running || Left() > LastSeconds) return;
    for (int i = 0; i < 2; ++i)
        if (_seats[i].Score.Score < _seats[1 - i].Score.Score) _seats[i].MayRob = true;
}

bool DuelMatch::Enter(int index, const std::shared_ptr<WebLine>& line) {
    Seat& seat = _seats[index];
    // A seat that was left stays closed, so a player whose line breaks can't come back into the
    // same match.
    if (seat.Line || seat.HasLeft || IsOver()) return false;
    // The line is set before the messages below, so he too hears that he has been accepted.
    seat.Line = line;
    line->Send(SessionMessage{.Code = SessionMessage::Login}.ToBytes());
    for (int other = 0; other < 2; ++other)
        Send(other, SessionMessage::Of(MatchmakingOpCode::SMsgPlayerAccepted,
                                       MessagePlayerAccepted{NameFor(other, seat), index}));
    return true;
}

void DuelMatch::Leave(int index) {
    const int other = 1 - index;
    _seats[index].Line = nullptr;
    _seats[index].HasLeft = true;
    Send(other, {.Code = MatchmakingOpCode::SMsgPlayerDisconnect});
    // Against a cook this is the way out in every phase, since a cook has no line: the match ends
    // at once and Settle isn't reached.
    if (_phase == Phase::Waiting || !_seats[other].Line) return End();
    if (_phase != Phase::Running) return;
    // Who goes has lost. The other one needn't cook for nobody until the end.
    _phaseEnd = std::min(_phaseEnd, _now + Farewell);
    // With 90 seconds left, 10 remain; with 4 left it stays at 4. HasLeft is set by now, so
    // SendScores gives the other one his coin if he has none. Whoever goes after the time is up
    // keeps his score.
    _seats[index].Score = {.Id = index};
    SendScores(MatchmakingOpCode::SMsgGameScore);
}

void DuelMatch::Decline() {
    if (_phase == Phase::Waiting) End();
}

void DuelMatch::Receive(int index, const SessionMessage& message) {
    Seat& seat = _seats[index];
    switch (message.Code) {
        case MatchmakingOpCode::MsgPing:
            if (message.Payload.size() <= LongestPing) Send(index, message);
            return;
        case MatchmakingOpCode::CMsgPlayerStatistics:
            if (auto statistics = Read<MessagePlayerStatistics>(message.Payload); statistics && seat.Region < 0) {
                // A negative number would read as not told yet and hold back the level. Since a
                // region is taken once, the second of the two to arrive sends the level, and sends
                // it once. Against a cook the player's own is enough.
                seat.Region = std::max(0, statistics->Region);
                if (_seats[1 - index].Region >= 0) SendLevel();
            }
            return;
        case MatchmakingOpCode::CMsgSceneReady: seat.IsReady = true; return;
        case MatchmakingOpCode::CMsgPlayerScore:
            if (auto score = Read<MessageNewScore>(message.Payload)) TakeScore(index, *score);
            return;
        // Whoever sends it is who he is, whatever the message says.
        case MatchmakingOpCode::CMsgPlayerEmoji:
            if (auto emoji = Read<MessageEmoji>(message.Payload)) {
                emoji->LogicalId = index;
                SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgPlayerEmoji, *emoji));
                if (const auto& cook = _seats[1 - index].Cook) cook->Hear(emoji->EmojiId, _now);
            }
            return;
        case MatchmakingOpCode::CMsgPlayerUseItem:
            if (auto skill = Read<MessageUseItem>(message.Payload)) TakeSkill(index, *skill);
            return;
    }
}

// A result that nobody can reach doesn't count; the last possible one stays.
void DuelMatch::TakeScore(int index, MessageNewScore score) {
    Seat& seat = _seats[index];
    if (_phase != Phase::Running && _phase != Phase::Counting) return;
    const int most = MostEarned(*_level, SecondsPlayed());
    // He may believe that a skill has taken more than there was: that part alone doesn't count.
    if (score.Skill > seat.Stolen) {
        // With a score of 500, of which 200 by skills, where only 120 were granted, 420 remain and
        // 120 of them count as taken. The wide type keeps the sum from overflowing on numbers a
        // device makes up.
        score.Score = static_cast<int>(std::max<int64_t>(0, int64_t{score.Score} - score.Skill + seat.Stolen));
        score.Skill = seat.Stolen;
    }
    // What skills took is left out of the limit. A negative share counts the other way: a score of
    // 400 with -100 stands for 500 earned.
    const int64_t earned = int64_t{score.Score} - score.Skill;
    auto isPart = [most](int part) { return part >= 0 && part <= most; };
    if (score.Score < 0 || earned > most || score.Skill < -most || !isPart(score.Combo) ||
        !isPart(score.Tips) || !isPart(score.PetAssist) || !isPart(score.Earnings))
        return;
    seat.Score = {index, score.Score, score.Combo, score.Tips, score.PetAssist, score.Earnings, score.Skill};
    SendScores(MatchmakingOpCode::SMsgGameScore);
}

void DuelMatch::TakeSkill(int index, MessageUseItem skill) {
    constexpr int FewestSeconds = 6;  // that it takes to charge one
    Seat &seat = _seats[index], &other = _seats[1 - index];
    // The first skill is free at once, the third needs 12 seconds played.
    if (_phase != Phase::Running || seat.Skills * FewestSeconds > SecondsPlayed()) return;
    ++seat.Skills;
    skill.LogicalId = index;
    skill.TargetLogicalId = 1 - index;
    // The right to rob is looked at after the kind of skill, so other skills don't use it up.
    const bool robs = IsBlackHole(skill.ItemId) && std::exchange(seat.MayRob, false);
    const auto most = static_cast<float>(robs ? MostStolen(seat.Score, other.Score) : 0);
    // What isn't a number would pass through clamp unchanged, and turning it into an int is
    // undefined. Without the right to rob the limit is 0, and the skill works without taking
    // coins.
    skill.Value = std::isfinite(skill.Value) ? std::clamp(skill.Value, 0.0f, most) : 0;
    // TakeScore lets the thief's share by skills rise to this sum, so it must grow before his next
    // score arrives.
    seat.Stolen += static_cast<int>(skill.Value);
    if (other.Cook) other.Cook->Suffer(skill);
    SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgPlayerUseItem, skill));
}

// The course of the match

void DuelMatch::SendLevel() {
    if (AllLevels().empty()) return End();
    // The lower region decides, so that neither gets a level from a restaurant he hasn't reached.
    const int region = std::min(_seats[0].Region, _seats[1].Region);
    Levels known;
    std::ranges::copy_if(AllLevels(), std::back_inserter(known),
                         [region](const auto& level) { return level->Region <= region; });
    _level = known.empty() ? AllLevels().front() : known[static_cast<size_t>(RandomNumber(static_cast<int>(known.size())))];
    SendAll({.Code = MatchmakingOpCode::SMsgGameData, .Payload = ToJsonText(*_level)});
}

void DuelMatch::Begin() {
    _phase = Phase::Running;
    _begun = _now;
    _phaseEnd = _now + SecondsOf(*_level);
    for (int seat = 0; seat < 2; ++seat) {
        if (_seats[seat].Cook) _seats[seat].Cook->Begin(*_level);
        MessageLevelStart start;
        // Each player gets the same seat numbers, but with the names that he himself knows.
        for (int i = 0; i < 2; ++i) start.LogicalIds.push_back({NameFor(seat, _seats[i]), i});
        Send(seat, SessionMessage::Of(MatchmakingOpCode::SMsgGameStart, start));
    }
}

void DuelMatch::LetCookPlay(int index) {
    Seat &seat = _seats[index], &other = _seats[1 - index];
    if (!seat.Cook) return;
    if (seat.Cook->CookUntil(SecondsPlayed())) {
        // A cook's score is made here and so goes past the limits of TakeScore.
        seat.Score = seat.Cook->Score();
        seat.Score.Id = index;
        SendScores(MatchmakingOpCode::SMsgGameScore);
    }
    if (auto skill = seat.Cook->UseSkill(SecondsPlayed(), other.Score.Score))
        SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgPlayerUseItem, MessageUseItem{index, 1 - index, *skill, 0}));
}

void DuelMatch::Tick(Call& call) {
    // Comes first, as Left and SecondsPlayed count from it in everything below.
    _now = call.Now;
    for (int seat = 0; seat < 2; ++seat)
        if (auto emote = _seats[seat].Cook ? _seats[seat].Cook->Say(_now) : std::nullopt)
            SendAll(SessionMessage::Of(MatchmakingOpCode::SMsgPlayerEmoji, MessageEmoji{seat, *emote}));
    // The switch below reads the phase after this, so a match that begins here plays its first
    // tick right away.
    if (_phase == Phase::Waiting && _level && _seats[0].IsReady && _seats[1].IsReady) Begin();
    switch (_phase) {
        case Phase::Waiting: {
            auto isThere = [](const Seat& seat) { return seat.Line || seat.Cook; };
            if (Left() == 0 || (_now - _made > LongestWay && !std::ranges::all_of(_seats, isThere))) End();
            return;
        }
        case Phase::Running:
            for (int seat = 0; seat < 2; ++seat) LetCookPlay(seat);
            SeeWhoIsBehind();
            // Ticks come more often than seconds pass, so the time goes out only when it has
            // changed. The -1 it starts with makes the first tick send it.
            if (std::exchange(_told, Left()) != Left())
                SendAll({.Code = MatchmakingOpCode::SMsgGameTick, .Payload = std::to_string(Left())});
            if (Left() > 0) return;
            _phase = Phase::Counting;
            _phaseEnd = _now + LastCoins;
            return;
        case Phase::Counting:
            if (Left() > 0) return;
            _phase = Phase::Aftermath;
            _phaseEnd = _now + Aftermath;
            // Ratings are stored before the devices hear of the end, because TakeRating refuses a
            // rating higher than the stored one.
            Settle(call);
            return SendScores(MatchmakingOpCode::SMsgGameEnd);
        case Phase::Aftermath:
            if (Left() == 0) End();
            return;
        case Phase::Over: return;
    }
}

void DuelMatch::Settle(Call& call) {
    // Needed here as well: leaving during Counting sends no scores, so nobody has corrected them
    // yet.
    FavourWhoStays();
    for (int i = 0; i < 2; ++i) {
        const Seat &seat = _seats[i], &other = _seats[1 - i];
        const int lead = seat.Score.Score - other.Score.Score;
        if (seat.Cook) seat.Cook->SeeResult(lead, _now);
        if (seat.Cook || seat.HasLeft) continue;
        using enum RestaurantPKResult;
        // The opponent's rating is the one from before the match, so it doesn't matter which seat
        // is settled first.
        _season.Settle(call, seat.Player.UserId, other.Player.Score, lead > 0 ? Win : lead < 0 ? Fail : Tie);
    }
}

void DuelMatch::End() {
    // The phase changes before the lines close, so a further call, as from Leave, does nothing.
    // The next round of Duels::Tick then drops the match.
    if (std::exchange(_phase, Phase::Over) == Phase::Over) return;
    SendAll({.Code = MatchmakingOpCode::SMsgSessionEnd});
    for (Seat& seat : _seats)
        if (auto line = seat.Line) line->Close();
}

}  // namespace GameServer

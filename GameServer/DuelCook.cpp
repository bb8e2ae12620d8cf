/*
 * Plays one cook's side of a duel by the clock, without any cooking. Begin has to come first: it
 * draws the total to be earned and the first times for a guest and a skill. CookUntil then turns
 * passing seconds into score, while Suffer takes some away and UseSkill strikes back when the cook
 * is behind. Hear and SeeResult leave one emote waiting, which Say hands out when its time has
 * come.
 */
#include "GameServer/DuelCook.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "Engine/Data/TextTree.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

constexpr double DoublePrices = 30;  // seconds at the end

// Read from the file at the first call and kept, so later changes to it aren't noticed.
const std::vector<RestaurantPKSkillEntry>& AllSkills() {
    static const std::vector<RestaurantPKSkillEntry> skills = [] {
        std::vector<RestaurantPKSkillEntry> read;
        Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("RestaurantPKSkillConfig.txt"));
        for (const Engine::TextLine& line : tree.Lines()) Engine::FromText(line, 0, read.emplace_back());
        return read;
    }();
    return skills;
}
// Those that the dice deals.
const std::vector<int>& Skills() {
    static const std::vector<int> skills = [] {
        std::vector<int> dealt;
        for (const RestaurantPKSkillEntry& skill : AllSkills())
            if (skill.Flag != -1 && skill.RandomWeight > 0) dealt.push_back(skill.Id);
        return dealt;
    }();
    return skills;
}

// What somebody of that rating earns: the level's goals say it for slow, middling and quick people. Without a rating it
// is less than even the slow have, so that everybody wins his first duels.
double UsualResult(const LevelEntry& level, int rating) {
    constexpr double Middling = 170, Quick = 400, Beginner = 0.7;  // ratings, and a share
    const std::vector<int>& goals = level.Goal.Value;
    // With goals of 100, 200 and 300, a rating of 0 gives 70, 85 gives 135, 170 gives 200 and 285
    // gives 250. Beyond 400 the line simply goes on: 630 gives 400.
    if (rating < Middling) return std::lerp(Beginner * goals[0], goals[1], rating / Middling);
    return std::lerp(goals[1], goals[2], (rating - Middling) / (Quick - Middling));
}

}  // namespace

bool IsBlackHole(int skill) {
    auto found = std::ranges::find(AllSkills(), skill, &RestaurantPKSkillEntry::Id);
    return found != AllSkills().end() && found->SkillType == RestaurantPKSkillType::BlackHole;
}

int SecondsOf(const LevelEntry& duel) {
    constexpr int Usual = 120;
    return duel.HasTime() ? duel.Limits.Timer : Usual;
}

void DuelCook::Begin(const LevelEntry& level) {
    constexpr float Mood = 0.15f;
    // The cook's form of the day: a usual 1000 becomes something from 850 to 1150.
    _total = UsualResult(level, _rating) * _random.Range(1 - Mood, 1 + Mood);
    _seconds = SecondsOf(level);
    _nextGuest = _random.Range(6, 10);
    _nextSkill = _random.Range(25, 40);
}

// Seconds at doubled prices count twice. In a duel of 120 seconds, 60 gives 60 / 150 = 0.4, 105
// gives 120 / 150 = 0.8, and the end gives 1. DoneShare then bends this for the cook in question.
// A duel shorter than 30 seconds is doubled throughout.
double DuelCook::EarnedShare(double second) const {
    const double doubled = std::min(DoublePrices, _seconds);
    const double earned = second + std::max(0.0, second - (_seconds - doubled));
    return DoneShare(_who, earned / (_seconds + doubled));
}

bool DuelCook::CookUntil(int second) {
    const double now = std::min<double>(second, _seconds);
    // Money comes in steps, as guests pay. The end doesn't wait for the next guest, so the rest is
    // still paid.
    if (now > _served && (now >= _nextGuest || now >= _seconds)) {
        _earned += _total * (EarnedShare(now) - EarnedShare(_served));
        _served = now;
        _nextGuest = now + _random.Range(3, 7);
    }
    const int earned = static_cast<int>(std::lround(_earned));
    _score.Tips = earned / 8;
    _score.Combo = earned / 6;
    // What remains, so the three parts add up despite rounding down: 240 splits into 30 tips, 40
    // combo and 170 earnings.
    _score.Earnings = earned - _score.Tips - _score.Combo;
    // No more than was earned, which keeps the score from falling below 0.
    _score.Skill = -std::min(_stolen, earned);
    const int before = std::exchange(_score.Score, earned + _score.Skill);
    return _score.Score != before;
}

std::optional<int> DuelCook::UseSkill(int second, int opponentScore) {
    // The time moves on only when a skill is used. A cook who was ahead when it came due can
    // strike as soon as he falls behind.
    if (second < _nextSkill || second >= _seconds || _score.Score >= opponentScore || Skills().empty()) return {};
    _nextSkill = second + _random.Range(25, 40);
    return _random.Pick(Skills());
}

void DuelCook::Suffer(const MessageUseItem& skill) {
    constexpr double LostSeconds = 3;
    if (skill.Value > 0) {
        _stolen += static_cast<int>(std::min<float>(skill.Value, static_cast<float>(_score.Score)));
    } else {
        // Moves _served on without paying, so what those seconds would have earned is lost: from
        // 40 to 43, the share in between is never added.
        _served = std::min(_served + LostSeconds, _seconds);
        _nextGuest = std::max(_nextGuest, _served + 1);
    }
}

void DuelCook::Hear(int emote, int64_t now) {
    using enum DuelEmote;
    static const std::map<DuelEmote, DuelEmote> answers{{Laugh, Fist},    {Thumb, Hat},     {Sweat, Laugh},
                                                        {Fist, Yawn},     {Tear, Thumb},    {Hat, Hat},
                                                        {Yawn, BurntPan}, {BurntPan, Laugh}};
    auto answer = answers.find(static_cast<DuelEmote>(emote));
    // One answer waits at a time, 0 being none. Emotes that come meanwhile get no reply.
    if (_emote != 0 || answer == answers.end()) return;
    _emote = static_cast<int>(answer->second);
    _emoteTime = now + _random.Range(1, 3);
}

void DuelCook::SeeResult(int lead, int64_t now) {
    constexpr int64_t Count = 8;  // seconds, in which the games count up to it
    using enum DuelEmote;
    static const std::vector<DuelEmote> beaten{Tear, Fist, Hat};
    // Unlike Hear, this replaces an answer that is still waiting.
    _emote = static_cast<int>(lead > 0 ? Thumb : lead < 0 ? _random.Pick(beaten) : Sweat);
    _emoteTime = now + Count;
}

std::optional<int> DuelCook::Say(int64_t now) {
    if (_emote == 0 || now < _emoteTime) return {};
    // Clears it as well, so each emote is said once.
    return std::exchange(_emote, 0);
}

}  // namespace GameServer

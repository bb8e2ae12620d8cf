#include "Game/Common/Persistence/SavedTimes.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <map>
#include <set>
#include <utility>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game::SavedTimes {
namespace {

constexpr int64_t Day = 86400;
constexpr int64_t Unsteadiness = 60;  // of a clock that is set by the network

enum class Which { Ends, Others };  // all that is called "…EndTime", or the rest

// Gives each saved time to a function and keeps what that makes of it. Whoever holds a part of a profile keeps it.
class Walk {
public:
    using Change = std::function<int64_t(int64_t time, const std::string& path)>;

    Walk(const Profiles& save, Which which, Change change) : _which(which), _change(std::move(change)) {
        for (const auto& profile : save) {
            _path = profile->Key();
            if (Apply(profile->GetType(), profile->Self(), {})) profile->SaveToCache();
        }
    }

private:
    using Kind = Type::Kind;

    // Whether anything has changed.
    bool Apply(const Type& type, void* value, std::string_view name) {
        switch (type.TypeKind) {
            case Kind::Int32: return Move(*static_cast<int32_t*>(value), name);
            case Kind::Int64: return Move(*static_cast<int64_t*>(value), name);
            case Kind::String: return Move(*static_cast<std::string*>(value), name);
            case Kind::Text: {
                const auto& form = static_cast<const TextType&>(type);
                std::string text = form.Print(value);
                return Move(text, name) && form.Read(value, text);
            }
            case Kind::Optional: {
                const auto& optional = static_cast<const OptionalType&>(type);
                void* content = const_cast<void*>(optional.Get(value));
                return content && _seen.insert(content).second && Apply(*optional.Element, content, name);
            }
            case Kind::List: {
                const auto& list = static_cast<const ListType&>(type);
                bool hasChanged = false;
                for (size_t i = 0; i < list.Count(value); ++i)
                    hasChanged |= Below(std::to_string(i), *list.Element, list.At(value, i), name);
                return hasChanged;
            }
            case Kind::Map: {
                const auto& map = static_cast<const MapType&>(type);
                bool hasChanged = false;
                map.Each(value, [&](const std::string& key, const void* element) {
                    hasChanged |= Below(key, *map.Element, const_cast<void*>(element), key);
                });
                return hasChanged;
            }
            case Kind::Record: {
                bool hasChanged = false;
                for (const Field& field : static_cast<const RecordType&>(type).Fields)
                    hasChanged |= Below(field.Name, field.GetType(), field.In(value), field.Name);
                return hasChanged;
            }
            default: return false;
        }
    }
    bool Below(std::string_view part, const Type& type, void* value, std::string_view name) {
        const size_t length = _path.size();
        (_path += '.') += part;
        const bool hasChanged = Apply(type, value, name);
        _path.resize(length);
        return hasChanged;
    }

    bool Concerns(std::string_view name) const { return name.ends_with("EndTime") == (_which == Which::Ends); }
    template <class Int>
    bool Move(Int& seconds, std::string_view name) {
        if (!name.ends_with("Time") || !Concerns(name)) return false;
        return std::exchange(seconds, static_cast<Int>(_change(seconds, _path))) != seconds;
    }
    bool Move(std::string& text, std::string_view name) {
        if (text.empty() || !Concerns(name)) return false;
        const auto date = DateTime::Read(text);
        if (!date) return false;
        const int64_t by = _change(date->UnixSeconds(), _path) - date->UnixSeconds();
        if (by == 0) return false;
        const DateTime moved = date->AddSeconds(static_cast<double>(by));
        text = text.find('T') == std::string::npos ? moved.ToText() : moved.ToIso();
        return true;
    }

    Which _which;
    Change _change;
    std::string _path;
    std::set<const void*> _seen;  // what several share
};

MetaProfile* MetaOf(const Profiles& save) {
    for (const auto& profile : save)
        if (auto* meta = dynamic_cast<MetaProfile*>(profile.get())) return meta;
    return nullptr;
}

// The game's clock said "before" until this moment, and some ends may be new. A clock that is earlier than one that was
// seen may be wrong: then nobody knows when a new end will come, only after how much playing at the latest.
void KeepEnds(const Profiles& save, MetaProfile& meta, int64_t before, int64_t now, bool isSure) {
    constexpr int64_t Never = int64_t{1} << 33;
    constexpr int64_t Tolerated = 600;  // between clocks that are right
    // Frames tell how long the game was open. Its clock also takes in what it slept, and a phone's that was put forward
    // meanwhile looks the same.
    const auto played = static_cast<int64_t>(Clock::Time() - meta.NotedAt);
    meta.NotedAt += static_cast<double>(played);
    const bool isDoubtful = before + Tolerated < meta.LatestSeen;
    meta.GameTime = now;
    meta.LatestSeen = isSure ? now : std::max({meta.LatestSeen, before, now});
    std::map<std::string, SavedEnd> ends;
    Walk(save, Which::Ends, [&](int64_t time, const std::string& path) {
        const auto known = meta.Ends.find(path);
        SavedEnd end = known == meta.Ends.end() ? SavedEnd() : known->second;
        end.Left -= played;
        if (end.Saved != time) {  // the game has set it, or put it off
            end.Left = std::max<int64_t>(0, end.Left) + time - std::max(end.Saved, before);
            end.Set = isDoubtful && end.Left > 0 ? Never : time;
        }
        const int64_t latest = now + end.Left;
        end.Saved = end.Set > latest + Tolerated ? latest : end.Set;
        if (isSure) end = {end.Saved, end.Saved, end.Saved - now};
        if (end.Left > 0 || end.Saved != end.Set) ends.emplace(path, end);
        return end.Saved;
    });
    meta.Ends = std::move(ends);
}

void MoveBack(const Profiles& save, MetaProfile& meta, int64_t before, int64_t now) {
    Log::Warn("The clock was ahead when the save was written; its times go back with it");
    const auto& starts = meta.SessionStarts;
    auto start = std::ranges::find_if(starts, [now](int64_t each) { return each > now; });
    int64_t from = start != starts.end() ? *start : std::max(now, before - Day);  // without notes
    // So many sessions aren't wrong: the clock is far behind, and nobody shall wait for what was over before them.
    if (start == starts.begin() && starts.size() >= MetaProfile::RememberedSessions) from = now;
    Walk(save, Which::Others, [=](int64_t time, auto&) { return time < from ? time : time + now - before; });
    meta.GameTime = now;  // isn't one of them
}

}  // namespace

int64_t Now() {
    int64_t gameTime = TimeKit::GetServerUnixTime();
    return gameTime > 0 ? gameTime : DateTime::UtcNow().UnixSeconds();
}

void Mend(const Profiles& save, int64_t now) {
    MetaProfile* meta = MetaOf(save);
    if (!meta) return;
    meta->LatestSeen = std::max(meta->LatestSeen, std::exchange(meta->MovedUntil, 0));
    const int64_t before = meta->GameTime ? meta->GameTime : meta->GetSaveTime().UnixSeconds();
    const int64_t told = now + meta->ClockBehind;  // if the clock is still wrong by that; after a pause nobody knows
    if (before > now + Unsteadiness && before <= told + Unsteadiness && told - before < Day)
        TimeKit::SetServerTimeUtc(DateTime::FromUnix(now = told));
    else if (before > now + Unsteadiness || std::abs(now - DateTime::UtcNow().UnixSeconds()) <= Unsteadiness)
        meta->ClockBehind = 0;  // a game that only begins anew may still go on from the server's time
    KeepEnds(save, *meta, before, now, false);
    if (before > now + Unsteadiness) MoveBack(save, *meta, before, now);
}

void Note(const Profiles& save) {
    if (MetaProfile* meta = MetaOf(save)) KeepEnds(save, *meta, Now(), Now(), false);
}

Times Ahead(const Profiles& save) {
    Times ahead;
    Walk(save, Which::Others, [&ahead, now = Now()](int64_t time, auto&) {
        if (time >= now) ahead.insert(time);
        return time;
    });
    return ahead;
}

void Follow(const Profiles& save, const Times& found, int64_t before, int64_t now) {
    MetaProfile* meta = MetaOf(save);
    if (!meta) return;
    meta->ClockBehind = std::max<int64_t>(0, meta->ClockBehind + now - before);
    KeepEnds(save, *meta, before, now, true);
    auto& starts = meta->SessionStarts;
    auto start = std::ranges::find_if(starts, [now](int64_t each) { return each > now; });
    if (before <= now || start == starts.end()) return;
    const bool isOnlyThisSession = start + 1 == starts.end();
    Walk(save, Which::Others, [&, from = *start](int64_t time, auto&) {
        return time < from || (isOnlyThisSession && found.contains(time)) ? time : time + now - before;
    });
    starts.erase(start, starts.end());
    starts.push_back(now);
}

}  // namespace Game::SavedTimes

#include "Game/Common/Persistence/SavedTimes.h"

#include <algorithm>
#include <cstdlib>
#include <set>
#include <utility>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game::SavedTimes {
namespace {

constexpr int64_t Day = 86400;
constexpr int64_t Unsteadiness = 60;  // of a clock that is set by the network

// Moves what lies at or after a time. Whoever holds a part of a profile keeps it.
class Shift {
public:
    Shift(int64_t from, int64_t by, std::string_view names, Times spared = {})
        : _from(from), _by(by), _names(names), _spared(std::move(spared)) {}

    void Apply(const Profiles& save) {
        for (const auto& profile : save)
            if (Apply(profile->GetType(), profile->Self(), {}) && _by != 0) profile->SaveToCache();
    }
    const Times& Met() const { return _met; }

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
                return content && _moved.insert(content).second && Apply(*optional.Element, content, name);
            }
            case Kind::List: {
                const auto& list = static_cast<const ListType&>(type);
                bool hasChanged = false;
                for (size_t i = 0; i < list.Count(value); ++i)
                    hasChanged |= Apply(*list.Element, list.At(value, i), name);
                return hasChanged;
            }
            case Kind::Map: {
                const auto& map = static_cast<const MapType&>(type);
                bool hasChanged = false;
                map.Each(value, [&](const std::string& key, const void* element) {
                    hasChanged |= Apply(*map.Element, const_cast<void*>(element), key);
                });
                return hasChanged;
            }
            case Kind::Record: {
                bool hasChanged = false;
                for (const Field& field : static_cast<const RecordType&>(type).Fields)
                    hasChanged |= Apply(field.GetType(), field.In(value), field.Name);
                return hasChanged;
            }
            default: return false;
        }
    }

    bool Concerns(int64_t time) {
        if (time < _from || _spared.contains(time)) return false;
        _met.insert(time);
        return true;
    }
    template <class Int>
    bool Move(Int& seconds, std::string_view name) {
        if (!name.ends_with("Time") || !name.ends_with(_names) || !Concerns(seconds)) return false;
        seconds = static_cast<Int>(seconds + _by);
        return true;
    }
    bool Move(std::string& text, std::string_view name) {
        if (text.empty() || !name.ends_with(_names)) return false;
        const auto date = DateTime::Read(text);
        if (!date || !Concerns(date->UnixSeconds())) return false;
        const DateTime moved = date->AddSeconds(static_cast<double>(_by));
        text = text.find('T') == std::string::npos ? moved.ToText() : moved.ToIso();
        return true;
    }

    int64_t _from, _by;
    std::string_view _names;  // how they end; empty: all
    Times _spared, _met;
    std::set<const void*> _moved;  // what several share
};

MetaProfile* MetaOf(const Profiles& save) {
    for (const auto& profile : save)
        if (auto* meta = dynamic_cast<MetaProfile*>(profile.get())) return meta;
    return nullptr;
}

void MoveBack(const Profiles& save, MetaProfile& meta, int64_t before, int64_t now) {
    Log::Warn("The clock was ahead when the save was written; its times go back with it");
    const auto& starts = meta.SessionStarts;
    auto start = std::ranges::find_if(starts, [now](int64_t each) { return each > now; });
    int64_t from = start != starts.end() ? *start : std::max(now, before - Day);  // without notes
    // So many sessions aren't wrong: the clock is far behind, and what was over before them must not run again.
    if (start == starts.begin() && starts.size() >= MetaProfile::RememberedSessions) from = now;
    Shift(from, now - before, "").Apply(save);
    meta.MovedBy += before - now;
    meta.MovedUntil = std::max(meta.MovedUntil, before);
    meta.SaveToCache();
}

// Only a jump shows that the clock was behind: a player who was away for less has just lived on until that time. What
// he gets back is never more than what was left when he went.
void GiveBack(const Profiles& save, MetaProfile& meta, int64_t before, int64_t now) {
    if (meta.MovedBy == 0 || now < meta.MovedUntil) return;
    const int64_t lost = std::exchange(meta.MovedBy, 0);
    meta.MovedUntil = 0;
    meta.SaveToCache();
    if (now - before < lost) return;
    Log::Warn("The clock was behind; what had still time left gets it back");
    Shift(before, lost, "EndTime").Apply(save);
}

}  // namespace

int64_t Now() {
    int64_t gameTime = TimeKit::GetServerUnixTime();
    return gameTime > 0 ? gameTime : DateTime::UtcNow().UnixSeconds();
}

void Mend(const Profiles& save, int64_t now) {
    MetaProfile* meta = MetaOf(save);
    if (!meta) return;
    const int64_t before = meta->GameTime ? meta->GameTime : meta->GetSaveTime().UnixSeconds();
    if (before <= now + Unsteadiness) {
        // A game that only begins anew may still go on from the server's time.
        if (std::abs(now - DateTime::UtcNow().UnixSeconds()) <= Unsteadiness) meta->ClockBehind = 0;
        GiveBack(save, *meta, before, now);
    } else if (meta->ClockBehind > 0 && before <= now + meta->ClockBehind + Unsteadiness) {
        TimeKit::SetServerTimeUtc(DateTime::FromUnix(now + meta->ClockBehind));
    } else {
        meta->ClockBehind = 0;
        MoveBack(save, *meta, before, now);
    }
}

Times Ahead(const Profiles& save) {
    Shift look(Now(), 0, "");
    look.Apply(save);
    return look.Met();
}

void Follow(const Profiles& save, const Times& found, int64_t before, int64_t now) {
    MetaProfile* meta = MetaOf(save);
    if (!meta) return;
    meta->ClockBehind = std::max<int64_t>(0, meta->ClockBehind + now - before);
    if (before <= now) return GiveBack(save, *meta, before, now);
    auto& starts = meta->SessionStarts;
    auto start = std::ranges::find_if(starts, [now](int64_t each) { return each > now; });
    if (start != starts.end()) {
        const bool isOnlyThisSession = start + 1 == starts.end();
        Shift(*start, now - before, "", isOnlyThisSession ? found : Times()).Apply(save);
        starts.erase(start, starts.end());
        starts.push_back(now);
    }
    meta->SaveToCache();
}

}  // namespace Game::SavedTimes

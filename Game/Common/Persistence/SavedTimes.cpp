#include "Game/Common/Persistence/SavedTimes.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game::SavedTimes {
namespace {

constexpr int64_t Day = 86400;

// Moves what lies at or after a time. Whoever holds a part of a profile keeps it.
class Shift {
public:
    Shift(int64_t from, int64_t by, std::string_view names) : _from(from), _by(by), _names(names) {}

    void Apply(const Profiles& save) {
        for (const auto& profile : save)
            if (Apply(profile->GetType(), profile->Self(), {})) profile->SaveToCache();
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

    template <class Int>
    bool Move(Int& seconds, std::string_view name) const {
        if (!name.ends_with("Time") || !name.ends_with(_names) || seconds < _from) return false;
        seconds = static_cast<Int>(seconds + _by);
        return true;
    }
    bool Move(std::string& text, std::string_view name) const {
        if (text.empty() || !name.ends_with(_names)) return false;
        const auto date = DateTime::Read(text);
        if (!date || date->UnixSeconds() < _from) return false;
        const DateTime moved = date->AddSeconds(static_cast<double>(_by));
        text = text.find('T') == std::string::npos ? moved.ToText() : moved.ToIso();
        return true;
    }

    int64_t _from, _by;
    std::string_view _names;       // how they end; empty: all
    std::set<const void*> _moved;  // what several share
};

MetaProfile* MetaOf(const Profiles& save) {
    for (const auto& profile : save)
        if (auto* meta = dynamic_cast<MetaProfile*>(profile.get())) return meta;
    return nullptr;
}

void MoveBack(const Profiles& save, MetaProfile& meta, int64_t before, int64_t now) {
    Log::Warn("The clock was ahead when the save was written; its times go back with it");
    auto start = std::ranges::find_if(meta.SessionStarts, [now](int64_t each) { return each > now; });
    const int64_t from = start != meta.SessionStarts.end() ? *start : std::max(now, before - Day);  // without notes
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
    if (MetaProfile* meta = MetaOf(save))
        Follow(save, meta->GameTime ? meta->GameTime : meta->GetSaveTime().UnixSeconds(), now);
}

void Follow(const Profiles& save, int64_t before, int64_t now) {
    constexpr int64_t Unsteadiness = 60;  // of a clock that is set by the network
    MetaProfile* meta = MetaOf(save);
    if (!meta) return;
    if (before > now + Unsteadiness)
        MoveBack(save, *meta, before, now);
    else
        GiveBack(save, *meta, before, now);
}

}  // namespace Game::SavedTimes

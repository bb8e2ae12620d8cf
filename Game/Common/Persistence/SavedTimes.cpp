#include "Game/Common/Persistence/SavedTimes.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/FittingRecords.h"
#include "Engine/Data/Json.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game::SavedTimes {
namespace {

constexpr int64_t Day = 86400;

struct Shift {
    int64_t From, By;  // what lies at or after From goes back

    int64_t Of(int64_t time) const { return time >= From ? time - By : time; }
    // Whether anything has changed.
    bool Apply(Json& value, const std::string& name) const {
        Json shifted;
        if (value.IsInt() && name.ends_with("Time")) {
            shifted = Of(value.AsInt());
        } else if (auto date = value.IsText() ? DateTime::Read(value.AsText()) : std::nullopt) {
            if (date->UnixSeconds() < From) return false;
            DateTime earlier = date->AddSeconds(-static_cast<double>(By));
            shifted = value.AsText().find('T') == std::string::npos ? earlier.ToText() : earlier.ToIso();
        } else {
            return ApplyToParts(value, name);
        }
        bool hasChanged = !(shifted == value);
        value = std::move(shifted);
        return hasChanged;
    }

private:
    bool ApplyToParts(Json& value, const std::string& name) const {
        bool hasChanged = false;
        if (value.IsArray()) {
            Json items = Json::Array();
            for (Json item : value.Items()) {
                hasChanged |= Apply(item, name);
                items.Add(std::move(item));
            }
            if (hasChanged) value = std::move(items);
        }
        Json members = value;
        for (const Json::Member& member : members.Entries()) hasChanged |= Apply(*value.Find(member.Key), member.Key);
        return hasChanged;
    }
};

}  // namespace

int64_t Now() {
    int64_t gameTime = TimeKit::GetServerUnixTime();
    return gameTime > 0 ? gameTime : DateTime::UtcNow().UnixSeconds();
}

void Mend(KeyValueFile& save, int64_t now) {
    constexpr int64_t Unsteadiness = 60;  // of a clock that is set by the network
    const std::string* text = save.Find(MetaProfile::DescribeRecord().Name);
    if (!text) return;
    MetaProfile meta;
    FromJsonTextWhatFits(*text, meta.GetType(), meta.Self());
    int64_t last = meta.GameTime ? meta.GameTime : meta.GetSaveTime().UnixSeconds();
    if (last <= now + Unsteadiness) return;
    auto start = std::ranges::find_if(meta.SessionStarts, [now](int64_t each) { return each > now; });
    int64_t from = start != meta.SessionStarts.end() ? *start : std::max(now, last - Day);  // of a save without notes
    Log::Warn("The clock was ahead when the save was written; its times go back with it");
    for (const std::string& key : save.Keys()) {
        Json profile = Json::Parse(*save.Find(key));
        if (Shift{from, last - now}.Apply(profile, key)) save.Set(key, profile.ToText());
    }
}

}  // namespace Game::SavedTimes

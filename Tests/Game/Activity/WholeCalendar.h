// Every event of the calendar is on at once, as the game's own server announces it, and nobody has to be invited: so
// windows that need an event have something to show.
#pragma once

#include "Engine/Data/TextTree.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/EventKind.h"

namespace Game {

inline InGameEvent RunningEvent(const TextLine& line, const EventKind& kind) {
    const std::string name = line[2].AsText();
    const int64_t now = TimeKit::GetServerUnixTime();
    const TextLine* config = line.Child("config");
    return {name,
            line["theme"].AsText(name),
            line[1].AsInt() * 100'000 + 1,
            now - 86400,
            now + 2 * 86400,
            kind.ReadConfig ? Json::Parse(kind.ReadConfig(config ? *config : TextLine())) : Json(),
            Json::Parse(R"({"status":1,"isJoined":true})")};
}

// Those that know their run already keep it.
inline void AnnounceCalendar(const std::string& content) {
    Guides().Init();  // some events begin with a lesson
    const TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const Handle<IActivity>& activity : PersistentObjectLocator::Get<ActivityManager>().Activities()) {
        auto scheduled = activity.As<IActivityServer>();
        auto saved = activity.As<BaseActivity>();
        if (!scheduled || (saved && saved->EventId >= 0)) continue;
        const std::string name = activity->GetActivityName();
        const auto line = std::ranges::find_if(
            calendar.Lines(), [&](const TextLine& one) { return one.Is("event") && one[2].AsText() == name; });
        const auto kind = std::ranges::find_if(Registered<EventKind>::All(),
                                               [&](const EventKind& one) { return one.Name() == name; });
        if (line == calendar.Lines().end() || kind == Registered<EventKind>::All().end()) continue;
        const InGameEvent event = RunningEvent(*line, *kind);
        scheduled->OnServerDataFetched(&event);
        if (saved) {
            saved->RequirementToJoin = 0;
            saved->ChangeAutoOpenWindow(false);
        }
        if (auto offer = activity.As<SpecialOfferActivity>()) offer->OnSeen();
    }
}

}  // namespace Game

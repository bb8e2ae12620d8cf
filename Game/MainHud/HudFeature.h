// A feature's button on the displays over the town and the home. How it looks and where it stands is in the displays'
// layouts, under the same name; what is behind it is said here, and nothing else lists it:
//
//     REGISTER(HudFeatureFor<MailWindow>("BtnMailbox", 401025, OpenWindow<MailWindow>));
//
// While its window or scene isn't built, the button isn't there.
#pragma once

#include <functional>
#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"
#include "Game/MainHud/IsBuilt.h"

namespace Game {

class MainWindowBase;

struct HudFeature {
    std::string Button;
    int SystemId = 0;  // the row that tells when it opens
    Callback Open;
    RedPointEventType Badge = RedPointEventType::None;
    bool IsBuilt = true;
    RedPointEventType EventBadge = RedPointEventType::None;  // a second one, which counts down to the end
    std::function<DateTime()> EndOfEvent;
};

template <class WindowOrScene>
HudFeature HudFeatureFor(std::string button, int systemId, Callback open,
                         RedPointEventType badge = RedPointEventType::None) {
    return {std::move(button), systemId, std::move(open), badge, IsBuilt<WindowOrScene>};
}

// What a feature does whenever one of the displays opens.
struct HudOpening {
    void (*Act)(const MainWindowBase& display);
};

}  // namespace Game

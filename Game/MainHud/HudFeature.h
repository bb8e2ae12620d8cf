// A feature's button on the displays over the town and the home. How it looks and where it stands is in the displays'
// layouts, under the same name; what is behind it is said here, and nothing else lists it:
//
//     REGISTER(HudFeature{"BtnMailbox", Systems::Mailbox, OpenWindow<MailWindow>});
#pragma once

#include <functional>
#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

class MainWindowBase;

struct HudFeature {
    std::string Button;
    int SystemId = 0;  // the row that tells when it opens
    Callback Open;
    RedPointEventType Badge = RedPointEventType::None;
    RedPointEventType EventBadge = RedPointEventType::None;  // a second one, which counts down to the end
    std::function<DateTime()> EndOfEvent;
    bool OpensAtOnce = false;  // when the display opens and its time has come; else that is celebrated
};

// What a feature does whenever one of the displays opens.
struct HudOpening {
    void (*Act)(const MainWindowBase& display);
};

}  // namespace Game

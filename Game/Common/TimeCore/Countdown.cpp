/*
 * Fills a text with the time left and refreshes it through a looping timer that is linked to the
 * text object.
 */
#include "Game/Common/TimeCore/Countdown.h"

#include <algorithm>

#include "Engine/Toolkit/UIObject.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"

namespace Game {

void ShowCountdown(const Handle<UIObject>& text, DateTime end) {
    auto show = [text, end] {
        const double left = TimeKit::GetTimeSpanByDate(end);
        // Past the end the text stays at zero; a negative number would empty it and log an error.
        text->SetText(TimeKit::GetLeftTimeText(std::max<int64_t>(0, static_cast<int64_t>(left))));
    };
    show();
    Timer::Register(1, show, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = text.Life()});
}

}  // namespace Game

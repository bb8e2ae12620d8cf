// Which window shows a timed event, said by the event itself. Its profile has its name.
//
//     REGISTER(EventWindow::Of<SmileyRankProfile>(OpenWindow<SmileyRankWindow>));
//     REGISTER(EventWindow::Of<SmileyRankProfile>(OpenWindow<SmileyRankPreviewWindow>, EventWindow::Preview));
//
// UIWindowHelper::OpenActivityWindow and its siblings look here.
#pragma once

#include <functional>
#include <string>

#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Registered.h"

namespace Game {

struct EventWindow {
    enum Kind { Main, Preview, RankTop };
    std::function<std::string()> EventName;
    std::function<void()> Open;
    Kind Shows = Main;

    template <class Profile>
    static EventWindow Of(std::function<void()> open, Kind shows = Main) {
        return {[] { return Profile().GetActivityName(); }, std::move(open), shows};
    }
    // Without a profile, by the event server's name.
    static EventWindow Named(const char* name, std::function<void()> open, Kind shows = Main) {
        return {[name] { return std::string(name); }, std::move(open), shows};
    }
};

template <class T>
void OpenWindow() {
    Windows().Open<T>().Detach();
}

// What can't be shown without the server says so instead.
void OpenUnlessOffline(bool hasData, void (*open)());
bool IsServerInReach();
template <class T>
void OpenWindowOnline() {
    OpenUnlessOffline(IsServerInReach(), OpenWindow<T>);
}

// A story that is due at this button comes first.
void OpenAfterStory(const char* button, void (*open)());

}  // namespace Game

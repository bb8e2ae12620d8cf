// A page of the guild's centre. It joins by itself, from its own .cpp file, and until then has no tab:
//
//     REGISTER(GuildPageKind{GuildCenterPage::GuildChatPage, "ui://GuildWindowPackage/CompGuildChatPage"});
//
// Its component is 2380x1250, in a part of that package, and its class derives from GuildPage. Who waits for the server
// covers the page meanwhile, and gets back to it on every path:
//
//     GuildWait wait;
//     if (co_await GuildManager::Instance().GetGuildChatData()) …
#pragma once

#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
enum class GuildCenterPage : int;

struct GuildPageKind {
    GuildCenterPage Page;
    std::string Url;
};

class GuildPage : public UIComponent {
public:
    virtual void Initialize() {}        // once, as the window opens; the lobby has answered
    virtual void Open() {}              // the player turns to it, also when it is the first to show
    virtual void Leave() {}             // and away from it, or the window closes
    virtual void RefreshGuildInfo() {}  // the lobby has answered anew
    virtual void HideTips(UIEvent&) {}  // a finger came down anywhere in the window

    // The window's own bars, for money and hearts that fly.
    Handle<CommonCurrencyHudComponent> Purse;
    Handle<CommonEnergyHudComponent> Hearts;
};

class [[nodiscard]] GuildWait {
public:
    GuildWait();
    ~GuildWait();
    GuildWait(const GuildWait&) = delete;
    GuildWait& operator=(const GuildWait&) = delete;
};

}  // namespace Game

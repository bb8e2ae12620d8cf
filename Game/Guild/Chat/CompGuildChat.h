// The chat's page of the guild's centre: what everybody says and what happens, the newest below; pictures, words and
// requests for hearts. Who reads above stays there when something new comes, and is told of it.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildPage.h"

namespace Engine {
class UIInput;
class UIList;
}  // namespace Engine

namespace Game {

class GuildChatLoading;

class CompGuildChat : public GuildPage {
public:
    void Initialize() override;
    void Open() override;
    void Leave() override;
    void RefreshGuildInfo() override;
    void HideTips(UIEvent& touch) override;

protected:
    void Constructed() override;

private:
    // What stands where on the screen, while the list around it changes.
    struct Place {
        std::shared_ptr<TeamMessage> Message;
        float Y = 0;
    };

    Task<> FetchFirstPage();
    Task<> ShowPage();
    static Task<> LoadResPackage();
    std::string GetChatItemPath(int index) const;

    void RefreshChatList();
    void RefreshChatPage(bool toEnd);
    void MessageCame(bool isNew);
    void ScrollToBottom();
    bool IsAtEnd() const;
    Place FirstInView() const;
    void ScrollTo(const Place& place);
    void ShowState();

    void ListScrolled();
    Task<> LoadOlder();

    Task<> Say(std::string typed);
    Task<> SendEmoji(std::string emoji);
    void ShowEmojiPanel();
    void HideEmojiPanel();

    void RefreshRequestBtn();
    void RequestHearts();
    static Task<> SendRequest(Handle<CompGuildChat> page);

    Handle<UIList> _list;
    Handle<UIInput> _input;
    Handle<GuildChatLoading> _older;
    ChatMessages _messages;  // with times between them
    std::shared_ptr<TeamMessage> _newest;
    std::unique_ptr<GuildWait> _wait;  // only while the player is here
    TimerRef _countdown;
    bool _isFetched = false, _isReached = false, _isShown = false, _isLoadingOlder = false;
    int _visit = 0;
};

}  // namespace Game

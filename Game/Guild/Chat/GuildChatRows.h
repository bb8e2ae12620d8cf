// The rows of the guild's chat. The list uses each again for other messages, so Initialize sets all that a row shows.
// What players have written, names too, is shown as they typed it and never read as markup.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Engine.h"

namespace Game {

class CommonAvatarItem;
struct MsgHeartHelp;
struct TeamMessage;

class CompGuildChatBase : public UIComponent {
public:
    virtual void Initialize(std::shared_ptr<TeamMessage> message) { MsgData = std::move(message); }

protected:
    void SetAvatar(std::string_view place, bool hideDefaultFrame);  // the sender's; nothing without the place
    std::shared_ptr<TeamMessage> MsgData;

private:
    Handle<CommonAvatarItem> _avatar;
};

// What the players say

class GuildChatPlayerMessage : public CompGuildChatBase {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;
    static std::string FittingName(std::string name, float width);

protected:
    void Constructed() override;

private:
    GTextFieldProfile _plainName;
};

class GuildChatText : public GuildChatPlayerMessage {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;

protected:
    void Constructed() override;

private:
    Rect _text, _bubble;  // as authored: the bubble keeps its margins, and its side of the chat
    float _height = 0;
};

class GuildChatEmoji : public GuildChatPlayerMessage {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;
    static std::string PictureOf(const std::string& emoji);  // "icon_5700001"
};

// Somebody asks for hearts: five places for who gives one, and a button to give or to take.
class GuildChatRequest : public GuildChatPlayerMessage {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;

private:
    void ShowHelpers(const MsgHeartHelp& request);
    void Claim();
    void Help();
    // The row may be gone, or show somebody else, when the answer comes.
    static Task<> GiveHeart(Handle<GuildChatRequest> row, std::shared_ptr<TeamMessage> request);
};

// What happens

class GuildChatSystemMessage : public CompGuildChatBase {
protected:
    void ShowText(std::string text);
};

class GuildChatTime : public GuildChatSystemMessage {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;
};

class GuildMemberChange : public GuildChatSystemMessage {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;
};

class GuildChatEmpty : public CompGuildChatBase {};

// Appears above the oldest message while the list is pulled down. Pulled further than it is high, it is ready: letting
// go then brings older messages.
class GuildChatLoading : public UIComponent {
public:
    bool IsReadyToRefresh() const { return _isReady; }
    void ShowLoading(bool isLoading);

protected:
    void SizeChanged() override;

private:
    bool _isReady = false;
};

}  // namespace Game

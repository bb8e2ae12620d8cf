// A guild with its members, the player's own or another: looked at, joined, left, and led.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CompInfoPanel;
struct TeamProfile;

// What a leader can do with a member.
ENUM(OperateType, Transfer, KitOut)

struct GuildInfoWindowParameter {
    int GuildId = 0;
    Callback CloseCallback;
};

// The leader's two buttons beside a member.
class CompOperateMember : public UIComponent {
protected:
    void Constructed() override;
};

class GuildInfoWindow : public Window<GuildInfoWindowParameter>, public IClosableWindow {
public:
    Task<> Initialize(GuildInfoWindowParameter data) override;
    void CloseWindow() override;
    WINDOW(GuildInfoWindow)

protected:
    void DoShowAnimation() override;

private:
    void Listen();
    void ShowLoading(bool isLoading);
    Task<> ShowFirst();
    Task<bool> Pull();  // false: it is gone, and so is the window

    Task<> Apply(std::shared_ptr<TeamProfile> guild);
    Task<> CancelApply(std::shared_ptr<TeamProfile> guild);
    Task<> Join(std::shared_ptr<TeamProfile> guild);
    void AskToLeave();
    Task<> Leave();

    void ShowBubble(const std::string& userId, const Handle<UIObject>& row);
    void HideBubble();
    void Operate(OperateType type);
    void AskToTransfer(const std::string& userId);
    Task<> Transfer(std::string userId);
    Task<> KitOut(std::string userId);

    GuildInfoWindowParameter _data{.GuildId = -1};
    Handle<UIComponent> _base;
    Handle<CompInfoPanel> _panel;
    Handle<CompOperateMember> _bubble;
    std::string _memberId;  // whom the bubble is about
    int _bubbleTurn = 0;    // so that an old one's end doesn't hide the next
    bool _isBubbleMoving = false;
};

}  // namespace Game

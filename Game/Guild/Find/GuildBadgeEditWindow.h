// The editor of a guild's badge: shape and sign, each in its colours, or one by chance. Whoever opened it hears of the
// badge by the message GuildSystem_SubmitGuildBadgeData, and only when the player is pleased with it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guild/Find/CompGuildBadge.h"

namespace Game {

struct GuildBadgeEditWindowParam {
    TeamEmblem BadgeData;
};

class GuildBadgeEditWindow : public Window<GuildBadgeEditWindowParam>, public IClosableWindow {
public:
    Task<> Initialize(GuildBadgeEditWindowParam data) override;
    void CloseWindow() override { Close(); }
    WINDOW(GuildBadgeEditWindow)

private:
    void AddColors();
    void ShowPage(GuildLogoElement style);  // its shapes or its signs
    void ShowColors(GuildLogoElement element);
    void OnSelectStyle(int id);
    void OnSelectColor(int index);
    void RandomGuildBadge();
    void SubmitBadgeData();
    int& ColorOf(GuildLogoElement element);

    TeamEmblem _emblem;
    Handle<UIComponent> _base;
    Handle<CompGuildBadge> _badge;
    GuildLogoElement _style = GuildLogoElement::Logo_Shape, _color = GuildLogoElement::Logo_Shape_FrameColor;
};

}  // namespace Game

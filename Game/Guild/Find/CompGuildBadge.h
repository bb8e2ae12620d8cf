// A guild's badge, wherever it shows: a sign on a frame, in the colours that the guild has chosen.
//
//     row->Need<CompGuildBadge>("GuildBadge")->Initialize(guild.Emblem);
#pragma once

#include "Engine/Core/Fields.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/Team.h"

namespace Game {

// What a choice in the badge's editor changes.
ENUM(GuildLogoElement, None = -1, Logo_Icon, Logo_Shape, Logo_IconColor_None, Logo_IconColor_Have, Logo_Shape_BgColor,
     Logo_Shape_FrameColor)

class CompGuildBadge : public UIComponent {
public:
    void Initialize(const Game::TeamEmblem& emblem);
    const Game::TeamEmblem& TeamEmblem() const { return _emblem; }  // as it was last shown

    // An id of -1 changes nothing, a colour of -1 keeps the one that shows; a sign without one is white.
    void LoadIcon(int logoId, int color);
    void LoadShape(int shapeId, int frameColor, int bgColor);
    void SetUpBadgeStyle(int id, bool isShape);
    void SetUpBadgeColor(int color, GuildLogoElement element);
    void HideLogoContent();

    static std::string LogoUrl(int logoId);

private:
    void LoadColor(const char* layer, int color);

    Game::TeamEmblem _emblem;
};

}  // namespace Game

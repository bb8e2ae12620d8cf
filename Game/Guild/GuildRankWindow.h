// All guilds by how active they are this week, in the world or in one's country. The own guild stays in sight.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GuildRankList;

class GuildRankWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(GuildRankWindow)

private:
    Task<> Load(bool isLocal);

    Handle<UIComponent> _base;
    Handle<GuildRankList> _list;
    int _question = 0;  // only the last one's answer shows
};

}  // namespace Game

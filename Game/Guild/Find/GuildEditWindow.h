// Founds a guild, or changes the player's own: its name and motto, its badge, and who may join.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guild/Find/Joining.h"
#include "Game/Guild/GuildEditController.h"

namespace Engine {
class UIInput;
}

namespace Game {

class CompGuildBadge;

class GuildEditWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(GuildEditWindow)

    static std::string CleanName(
        const std::string& typed);  // letters and digits of any script, and blanks between them

private:
    void Listen();
    void ShowGuild();
    void BindButtons();
    void BindSteps(const char* button, int step);
    void ChangeName(std::string name);
    void SetBadge(const TeamEmblem& emblem);
    void SetSpendText();
    void SetLevelLimit(int limit);
    void SetJoinType(GuildInfoLimitType type);
    bool CheckInputInvalid(const std::string& text, bool isName) const;
    Task<> Submit();
    Task<> Repeat(int step);

    GuildEditController _controller;
    Handle<UIComponent> _base;
    Handle<UIInput> _name, _motto;
    Handle<CompGuildBadge> _badge;
    int _levelLimitMax = 0, _levelLimit = 0;
    int _hold = 0;  // the finger on a button for the limit, while there is one
    GuildInfoLimitType _joinType = GuildInfoLimitType::Open;
};

}  // namespace Game

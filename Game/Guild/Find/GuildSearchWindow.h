// The first that a player without a guild sees of them: those that would take her, others by their names, and a way to
// found one.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct TeamProfile;

class GuildSearchWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(GuildSearchWindow)

protected:
    void OnShown() override;

private:
    using Guilds = std::vector<std::shared_ptr<TeamProfile>>;
    Task<> LoadRecommended();
    Task<> Search();
    void ShowGuilds(const std::optional<Guilds>& guilds, const char* ifEmpty);
    Task<> WaitForAnswers();

    Handle<UIComponent> _base;
};

}  // namespace Game

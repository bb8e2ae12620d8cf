// All extra levels of a restaurant, or all of its levels for events; a touch opens one. The restaurant is remembered
// until the program ends.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

enum class LevelType : int;
struct LevelEntry;

class LevelListPage : public UIComponent {
public:
    void Initialize();

protected:
    virtual int& Region() const = 0;  // -1: none was chosen
    virtual std::vector<const LevelEntry*> LevelsOf(int region) const = 0;
    virtual const char* Caption() const = 0;
    virtual Game::LevelType LevelType() const = 0;

private:
    void Refresh();
};

class CompExtraLevelPage : public LevelListPage {
    int& Region() const override;
    std::vector<const LevelEntry*> LevelsOf(int region) const override;
    const char* Caption() const override { return "当前餐厅 {0}"; }
    Game::LevelType LevelType() const override;
};

class CompActivityLevelPage : public LevelListPage {
    int& Region() const override;
    std::vector<const LevelEntry*> LevelsOf(int region) const override;
    const char* Caption() const override { return "当前活动餐厅 {0}"; }
    Game::LevelType LevelType() const override;
};

}  // namespace Game

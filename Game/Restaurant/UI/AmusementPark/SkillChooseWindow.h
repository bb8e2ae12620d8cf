// Offers some skills of a group to a wave challenge, and gives the run the one that the player chooses. There is no way
// out without one, unless nothing can be offered.
#pragma once

#include <vector>

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class SkillCompment;

struct SkillChooseWindowData {
    Game::SkillGroup SkillGroup = Game::SkillGroup::None;
    Game::Callback Callback;  // once it closes
    int SkillPoolIndex = 0;
    int EventId = 0;
};

class SkillChooseWindow : public Window<SkillChooseWindowData>, public IClosableWindow {
public:
    Task<> Initialize(SkillChooseWindowData data) override;
    void CloseWindow() override;  // takes the selected one, or the first
    WINDOW(SkillChooseWindow)

protected:
    void OnShown() override;

private:
    void BuildCards();
    void ShowTitle();
    Task<> ShowRandomRush();
    void Select(Handle<SkillCompment> card);
    std::string DescriptionOf(int skillId) const;
    void Confirm();
    Task<> ShowGetSkill(Handle<SkillCompment> chosen);
    void Finish();

    SkillChooseWindowData _data;
    std::vector<int> _randomPool;
    std::vector<Handle<SkillCompment>> _skillItems;
    Handle<SkillCompment> _selectItem;
    bool _isGetSkill = false;
};

}  // namespace Game

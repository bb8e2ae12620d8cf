// A guild in the search's list, with what it takes to get in.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Guild/Find/Joining.h"

namespace Game {

class CompGuildItem : public UIButton {
public:
    void Initialize(std::shared_ptr<TeamProfile> guild);
    void SetJoinBtn() { CheckJoinBtn(true).Detach(); }  // looks again whether the player can join, or has asked
    void HearAnswer() { CheckJoinBtn(false).Detach(); }  // the same, without a sign that it waits
    PanelShowType JoinType() const { return _joinType; }
    int TeamId() const;

private:
    void ShowCard();
    void SetJoinType(PanelShowType type);
    void SetWaiting(bool isWaiting);
    Task<> CheckJoinBtn(bool showsWait);
    Task<> Join();

    std::shared_ptr<TeamProfile> _guild;
    PanelShowType _joinType = PanelShowType::None;
    int _check = 0;  // the newest one counts
};

}  // namespace Game

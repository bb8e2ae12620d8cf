// What the information of a guild shows: its card with what the player can do there, and its members.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Guild/Find/Joining.h"

namespace Game {

struct GetTeamDetailsResult;
struct TeamMemberProfile;

class CompMemberItem : public UIButton {
public:
    void Initialize(std::shared_ptr<TeamMemberProfile> member, int rank, const std::string& leaderId);
    static std::string PresenceOf(const TeamMemberProfile& member);  // with markup

protected:
    void Constructed() override;

private:
    UITextEdge _nameEdge;
};

class CompInfoPanel : public UIComponent {
public:
    void Initialize(const GetTeamDetailsResult& details);
    void ChangePanelType(PanelShowType type);
    PanelShowType ShowType() const { return _type; }
    std::string NameOf(const std::string& userId) const;  // of a member
    bool HasOtherPeople() const;                          // than the player; the town's cooks lead no guild

private:
    void ShowCard();
    void ShowExperience();
    void ShowMembers(const GetTeamDetailsResult& details);
    void TouchMember(const std::shared_ptr<TeamMemberProfile>& member, const Handle<UIObject>& row) const;
    void BindButtons();

    std::shared_ptr<TeamProfile> _guild;
    std::vector<std::shared_ptr<TeamMemberProfile>> _members;
    PanelShowType _type = PanelShowType::None;
};

}  // namespace Game

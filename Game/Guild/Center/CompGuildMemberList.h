// The guild's members, as their players dressed them and with their pets, the best of them first. Figures are costly:
// one after another comes, and only while the list rests.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"

namespace Engine {
class UIHolder;
class UIList;
}  // namespace Engine

namespace Game {

class RoleLoader;
struct TeamMemberProfile;
struct TeamProfile;

ENUM(MemberSortType, None = -1, RankByEvent, RankByActive, RankByLevel, RankByHelp, RankByLike)
std::string MemberSortIcon(MemberSortType type);

class CompGuildMember : public UIButton {
public:
    void Initialize(std::shared_ptr<TeamMemberProfile> member, int index, const std::string& leaderId);
    void SetRankInfo(int score, MemberSortType type);

protected:
    void Constructed() override;

private:
    void ShowPresence(bool isSelf);
    void RefreshQuality();
    std::shared_ptr<TeamMemberProfile> _member;
    UITextEdge _nameEdge;
};

class CompGuildMemberList : public UIComponent {
public:
    using Members = std::vector<std::shared_ptr<TeamMemberProfile>>;

    void Initialize(std::shared_ptr<TeamProfile> guild, Members members);
    void MemberReSortBy(MemberSortType type, bool force);
    MemberSortType CurrentSortType() const { return _sortType; }
    void RefreshRole() { LoadFigures().Detach(); }           // goes on with those who have no figure yet
    void SetClosed(bool isClosed) { _isClosed = isClosed; }  // then no further ones come

    static int GetScoreByRankType(const TeamMemberProfile& member, MemberSortType type);

protected:
    void Constructed() override;

private:
    // A card's places for the two. Cards are used again: a new one takes the place of the old.
    struct Figures {
        int Index = 0;
        Handle<CompGuildMember> Card;
        bool IsHeroineLoaded = false, IsPetLoaded = false;
        Handle<RoleLoader> Heroine, Pet;
    };
    void ShowCard(int index, const Handle<UIObject>& card);
    Task<> MakePlaces(Handle<CompGuildMember> card, std::shared_ptr<Figures> figures);
    std::vector<std::shared_ptr<Figures>> FiguresInOrder() const;
    Task<> LoadFigures();

    Handle<UIList> _list;
    std::shared_ptr<TeamProfile> _guild;
    Members _members;
    std::map<LifeId, std::shared_ptr<Figures>> _figures;
    MemberSortType _sortType = MemberSortType::None;
    int _placesOnTheirWay = 0, _pass = 0;
    bool _isClosed = false;
};

}  // namespace Game

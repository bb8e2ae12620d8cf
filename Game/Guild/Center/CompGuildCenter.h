// The first page of the guild's centre, its kitchen: who the guild is, what waits there, and its members.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Guild/GuildPage.h"

namespace Game {

class CompGuildMemberList;
class PropToolTipComponent;
enum class MemberSortType : int;

class CompGuildCenter : public GuildPage {
public:
    void Initialize() override;
    void Open() override;
    void Leave() override;
    void RefreshGuildInfo() override;
    void HideTips(UIEvent&) override;

private:
    void AddSortButtons();
    void SortBy(MemberSortType type);
    void ShowCard();
    void AddButtons();
    Handle<UIComponent> AddButton(const char* picture, const char* title, Callback act);
    static Task<> ShowWhoAsks(Handle<UIComponent> button);
    void WaitUntil(const Handle<UIComponent>& button, int64_t unixTime);
    Task<> ClaimWeeklyGift();
    void ExplainSort();

    Handle<CompGuildMemberList> _members;
    Handle<PropToolTipComponent> _tip;
};

}  // namespace Game

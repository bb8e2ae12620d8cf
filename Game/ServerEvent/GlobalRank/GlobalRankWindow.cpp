/*
 * Shows one ranking at a time, fetched through a controller that is made anew for each choice of
 * figure and area. A click on a tab goes through RefreshRoleList to Load, which empties the
 * window, awaits the places and then fills the list, the player's own row and the figure beside
 * it. The list draws its rows on demand from the controller's RankList. The own row is a copy laid
 * over the list: it is seen only while the real one is out of view, and _hasPlaces keeps it hidden
 * as long as there are no places.
 */
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"
#include "Game/ServerEvent/Ranking/RankFigure.h"
#include "Game/ServerEvent/Ranking/RankRow.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(GlobalRankWindow);

GlobalRankWindow::GlobalRankWindow() = default;
GlobalRankWindow::~GlobalRankWindow() = default;

struct RankingTexts {
    const char *Title, *Help, *Label;
};
// Indexed by the value of RankMethod, so the order must stay Stars, Levels, Achievements, Hearts.
// A figure added there needs its line here, or TextsOf reads past the end.
static constexpr RankingTexts Texts[] = {
    {"GLOBAL_RANKS_TITLE_STARS_RANKING", "GLOBAL_RANKS_TITLE_STARS_RANKING_CONTENT", "GLOBAL_RANKS_STARS"},
    {"GLOBAL_RANKS_TITLE_LEVEL_RANKING", "GLOBAL_RANKS_TITLE_LEVEL_RANKING_CONTENT", "GLOBAL_RANKS_LEVELS"},
    {"GLOBAL_RANKS_TITLE_ACHIEVEMENT_RANKING", "GLOBAL_RANKS_TITLE_ACHIEVEMENT_RANKING_CONTENT",
     "GLOBAL_RANKS_ACHIEVEMENTS"},
    {"GLOBAL_RANKS_TITLE_HEARTS_RANKING", "GLOBAL_RANKS_TITLE_HEARTS_RANKING_CONTENT", "GLOBAL_RANKS_HEARTS"}};
static const RankingTexts& TextsOf(RankMethod method) {
    return Texts[static_cast<size_t>(method)];
}

class GlobalRankItem : public RankRow {
public:
    GlobalRankItem() : RankRow({.Avatar = "LoaderAvatar", .Trophy = "LoaderRank", .Whose = "State"}) {}
    void Show(const UserLeaderboardEntry& player, RankMethod method) {
        // The place comes from the entry, not from an index in the list, so the same code fills
        // the list's rows and the copy that lies over them.
        ShowPlayer(player, player.Position);
        Need("TextScore")->SetText(std::to_string(player.StatValue));
        Need("ScoreLabel")->SetText(StringUtils::GetLocalizedString(TextsOf(method).Label));
    }
};
UI_CLASS(GlobalRankItem);

// The player stands there with the pet that he takes into levels.
class GlobalRankFigure : public RankFigure {
    int OwnPetId() const override { return Profile<PlayerProfile>()->LevelPetId; }
};
UI_CLASS(GlobalRankFigure);

Task<> GlobalRankWindow::Initialize() {
    _playerList = Panel()->Need<UIList>("RoleList/RoleList");
    _selfItem = Panel()->Need<GlobalRankItem>("CompSelfItem");
    _selfItem->SetVisible(false);
    _toolTips = Panel()->Need<PropToolTipComponent>("ToolTips");
    _pin = OwnRowPin(_playerList, _selfItem);
    // Looks into the controller of the moment, and at() throws past its end. Whoever changes the
    // controller must therefore bring the list's count in line with it, as Load does.
    _playerList->SetRenderer([this](int index, Handle<UIObject> row) {
        ShowRow(row.As<GlobalRankItem>(), _ranking->RankList().at(static_cast<size_t>(index)));
    });
    _playerList->MakeVirtual();
    _playerList->Scroll()->OnScroll.Add(*this, [this] { FixSelfPos(); });
    CloseWith(Panel()->Need<UIButton>("CloseBtn"));
    OnTouchBegin.Add(*this, [this](UIEvent&) { _toolTips->HideTips(); });
    Panel()->Need("HelpBtn")->OnClick.Set(*this, [this](UIEvent&) {
        _toolTips->ShowTips(StringUtils::GetLocalizedString(TextsOf(_currentMethod).Help));
    });
    Content()->Need<RankFigure>("RoleInfo")->ShowPlayer(nullptr);
    // Comes after the list, the own row and the pin are set, because it fires the first clicks and
    // so begins the first load, which uses them.
    InitTabs();
    Did(Deed::ViewedRanking);
    return {};
}

void GlobalRankWindow::InitTabs() {
    auto areas = Panel()->Need<UIList>("AreaSelection");
    areas->ChildAt(0)->OnClick.Set(*this, [this](UIEvent&) { RefreshRoleList(_currentMethod, true); });
    areas->ChildAt(1)->OnClick.Set(*this, [this](UIEvent&) { RefreshRoleList(_currentMethod, false); });
    auto tabs = Panel()->Need<UIList>("SwitchBtnList");
    // Takes out whatever tabs the list holds already, so that a tab's index equals its method:
    // ChildAt(0) below must be the one for Stars.
    tabs->ReturnAll();
    for (int method = 0; method < GlobalRankController::RankMethodCount; ++method) {
        Handle<UIObject> tab = tabs->AddItem();
        // The number is the method's value: Achievements is 2 and gets ico_02.
        tab->SetIcon(Format("ui://GlobalRankWindowPackage/ico_0{0}", method));
        tab->OnClick.Set(*this, [this, method](UIEvent&) {
            // The area is read when the tab is clicked, not when it is made, so a change of figure
            // keeps the area chosen last.
            RefreshRoleList(static_cast<RankMethod>(method), _isByGlobal);
        });
    }
    // Both clicks ask for the Stars of the world. Once the first has begun to load, the second
    // finds that ranking current and asks for nothing.
    tabs->ChildAt(0)->FireClick();
    areas->ChildAt(0)->FireClick();
}

// A ranking

void GlobalRankWindow::RefreshRoleList(RankMethod method, bool isGlobal) {
    // A choice that is already shown or awaited is dropped. The first one equals the defaults of
    // the fields, Stars and global, so without _isFirstOpen it would be dropped too and nothing
    // would load.
    const bool isShown = !_isFirstOpen && method == _currentMethod && isGlobal == _isByGlobal;
    if (isShown) return;
    _ranking = std::make_unique<GlobalRankController>();  // an answer that is still on its way ends with the last one
    StopsWith(*_ranking, [&] { return Load(method, isGlobal); }).Detach();
}

// The choice is noted before the wait, so that a touch in the meantime is compared with the
// ranking on its way. _hasPlaces goes down with it, and scrolling leaves the own row hidden until
// the new places are there.
Task<> GlobalRankWindow::Load(RankMethod method, bool isGlobal) {
    _isFirstOpen = _hasPlaces = false;
    _currentMethod = method;
    _isByGlobal = isGlobal;
    _selectUser.clear();
    _selfItem->SetVisible(false);
    _playerList->SetCount(0);
    Panel()->Need("Note")->SetText({});
    Panel()->Need("Title")->SetText(StringUtils::GetLocalizedString(TextsOf(method).Title));
    auto loading = Panel()->Need<UIComponent>("Loading");
    loading->SetVisible(true);
    loading->Transition("Loading").Play({}, -1);
    const bool isAnswered = co_await (isGlobal ? _ranking->PullRankDataByTypeInGlobal(method)
                                               : _ranking->PullRankDataByTypeInLocal(method));
    loading->Transition("Loading").Stop();
    loading->SetVisible(false);
    // Without an answer _hasPlaces stays false: the list remains empty, the own row hidden, and
    // the note tells why.
    if (!isAnswered) {
        Panel()->Need("Note")->SetText(StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
        co_return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("GUILD_INTERFACE_GUILD_PACK_25"));
    }
    _hasPlaces = true;
    const int count = static_cast<int>(_ranking->RankList().size());
    _playerList->SetCount(count);
    _playerList->Scroll()->ScrollToTop();
    // The player himself is in the list, so a count of 1 means that nobody else is.
    if (count == 1) Panel()->Need("Note")->SetText(StringUtils::GetLocalizedString("GLOBAL_RANKS_ALONE"));
    const UserLeaderboardEntry self = _ranking->PlayerInfo();
    ShowRow(_selfItem, self);
    Content()->Need<RankFigure>("RoleInfo")->ShowPlayer(&self);
    // Last, because the copy is placed by the rank that ShowRow has given it, within the list as
    // it is now filled and scrolled.
    FixSelfPos();
}

// The list reuses its rows, so the click is Set, not added: a row that showed someone else before
// must choose only the present player. The handler holds its own copy of the entry and doesn't
// depend on the controller's list.
void GlobalRankWindow::ShowRow(const Handle<GlobalRankItem>& row, const UserLeaderboardEntry& player) {
    row->Show(player, _currentMethod);
    row->Mark(player.UserId == _selectUser);
    row->OnClick.Set(*this, [this, player](UIEvent&) { Choose(player); });
}

// Only the rows that exist at the moment are marked here. Those that scroll in later get their
// mark from ShowRow, which compares with _selectUser.
void GlobalRankWindow::Choose(const UserLeaderboardEntry& player) {
    _selectUser = player.UserId;
    for (const Handle<GlobalRankItem>& row : _playerList->ChildrenOf<GlobalRankItem>())
        row->Mark(row->UserId() == _selectUser);
    Content()->Need<RankFigure>("RoleInfo")->ShowPlayer(&player);
}

// Place moves the copy and tells whether the real row is wholly in view; if it is, the copy hides,
// or he would be seen twice.
void GlobalRankWindow::FixSelfPos() {
    if (_hasPlaces) _selfItem->SetVisible(!_pin.Place(_selfItem->Rank()).IsInView);
}

}  // namespace Game

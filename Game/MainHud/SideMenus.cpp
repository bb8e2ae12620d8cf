/*
 * Fills the town's two lists of activities and keeps them up to date. MenuBase adds an entry for
 * each activity that Events names, remembers it by name in _entries, and adds or removes entries
 * as messages come. After such a change InitUI fits the list anew, by height and folding on the
 * right, by width along the lower edge. The icons are loaded beforehand, as a step of the visit to
 * the town.
 */
#include "Game/MainHud/SideMenus.h"

#include <algorithm>

#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainHud/ActivityButton.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"

namespace Game {

UI_CLASS(RightMenu);
UI_CLASS(ActivityMenu);

static ActivityManager& AllEvents() {
    return PersistentObjectLocator::Get<ActivityManager>();
}

// Behind the loading picture, so that the menus stand there together with the town.
static Task<> LoadIcons() {
    std::vector<std::string> icons;
    for (const auto& menu :
         {AllEvents().GetAllCanShowEnterRightMenuActivity(), AllEvents().GetAllCanShowEnterDownMenuActivity()})
        for (const Handle<IActivity>& activity : menu)
            icons.push_back(SideMenuButton::IconAddress(co_await ActivityButton::IconNameOf(activity)));
    co_await AssetsManager::Instance().ProLoadAssetsAsync<Template>(std::move(icons));
}
REGISTER(TownVisit{TownVisit::Building, LoadIcons});

// Both lists

Task<> MenuBase::Initialize() {
    // Registered before the first wait, since these messages may come while the entries are still
    // loading.
    auto look = [this] { CheckShowGetScoreButton().Detach(); };
    Messages().RegisterMessage(MessageKey::MainMapWindow_ShowEnd, this, look);
    Messages().RegisterMessage(MessageKey::MainMapWindow_CheckShowGetScoreAndKey, this, look);
    // The fit depends on which entries the list holds, so it comes after them.
    co_await InitButton();
    InitUI();
}

Task<> MenuBase::InitButton() {
    using namespace MessageKey;
    // Both menus hear these messages; a name that a menu doesn't hold is ignored in
    // RemoveActivityEntry.
    for (const Message<std::string>& over : {ActivityEntryClosed, ServerActivityEntryClosed, BoughtPack})
        Messages().RegisterMessage(over, this, &MenuBase::RemoveActivityEntry);
    Messages().RegisterMessage(ServerActivity_RefreshData, this, &MenuBase::CheckActivityEntryRefresh);
    std::vector<Task<>> entries;
    for (const Handle<IActivity>& activity : Events()) entries.push_back(AddActivity(activity));
    return All(std::move(entries));
}

// Its data may come while the player is in the town.
void MenuBase::CheckActivityEntryRefresh(const std::string& activityName) {
    if (_entries.contains(activityName)) return;
    for (const Handle<IActivity>& activity : Events()) {
        if (activity->GetActivityName() != activityName) continue;
        // The entry joins the list before AddActivity first waits, so InitUI can count it although
        // its content is still loading.
        AddActivity(activity).Detach();
        return InitUI();
    }
}

Task<> MenuBase::AddActivity(Handle<IActivity> activity) {
    std::string name = activity->GetActivityName();
    if (_entries.contains(name)) co_return;
    auto entry = UIPackage::Create<ActivityButton>("ui://MainMapPackage/ServerActivityEntry");
    if (!entry) co_return;
    _list->Add(entry);
    // Noted before the wait: a second message about the same activity then finds the name and adds
    // no twin.
    _entries[name] = entry;
    co_await entry->Initialize(activity);
}

void MenuBase::RemoveActivityEntry(const std::string& key) {
    auto found = _entries.find(key);
    if (found == _entries.end()) return;
    if (found->second) found->second->Dispose();
    _entries.erase(found);
    // Last, so that the list is measured without the entry.
    InitUI();
}

Handle<ActivityButton> MenuBase::GetNeedShowGetScoreButton() const {
    Handle<ActivityButton> first;
    // The lowest turn wins: of turns 5 and 2 it is 2. Of equal turns, the one nearer the start of
    // the list stays.
    for (const Handle<ActivityButton>& entry : _list->ChildrenOf<ActivityButton>())
        if (entry->IsPlayingAnimation() && (!first || entry->ScoreTurn() < first->ScoreTurn())) first = entry;
    return first;
}

// The entries hear the same message, some of them later than this one.
Task<> MenuBase::CheckShowGetScoreButton() {
    if (_list->ChildCount() < RollingCount || DialogueManager::Instance()->InDialogue() || Guides().IsInGuide())
        co_return;
    co_await NextFrame();
    Handle<ActivityButton> entry = GetNeedShowGetScoreButton();
    // No waiting entry counts as index 0. An index below RollingCount needs no scrolling, so the
    // list is left as it is.
    int index = entry ? _list->IndexOf(*entry) : 0;
    if (index < RollingCount) co_return;
    Expand();
    _list->ScrollToItem(index);
}

// On the right

void RightMenu::Constructed() {
    _compMenuList = Need<UIComponent>("RightMenuList");
    _list = _compMenuList->Need<UIList>("List");
    _btnArrow = Need<UIButton>("BtnArrow");
    _btnArrow->OnClick.Add(this, &RightMenu::OnArrowButtonClick);
    // Dragging changes how much is left below, and the arrow must follow.
    _list->Scroll()->OnScroll.Add(*this, [this] { TurnArrow(); });
}

std::vector<Handle<IActivity>> RightMenu::Events() const {
    return AllEvents().GetAllCanShowEnterRightMenuActivity();
}

Task<> RightMenu::InitButton() {
    Messages().RegisterMessage(MessageKey::MainMapWindow_OpenList, this, &RightMenu::CheckGuideOpenList);
    // Rows depends on the parent's height, so a new size may change the number of rows and whether
    // the list rolls.
    Parent()->OnSizeChanged.Add(this, &RightMenu::InitUI);
    return MenuBase::InitButton();
}

static constexpr float EntryHeight = 232, RoomForBadge = 22;  // the first one stands out, and the last one

// Three entries end above the level button, two where a phone's own strip at the lower edge has pushed it up.
int RightMenu::Rows() const {
    constexpr float LevelButton = 350;
    // Three rows need 3 * 232 + 22 = 718. A parent 1200 high with the menu at 150 leaves 700, so
    // two rows; at 1250 high it leaves 750, enough for three.
    return Parent()->Height() - Y() - LevelButton < 3 * EntryHeight + RoomForBadge ? 2 : 3;
}

// A short list is as long as its entries. Whenever one comes or goes, it may change from one kind to the other.
void RightMenu::InitUI() {
    int count = _list->ChildCount();
    bool isRolling = count > Rows();
    _btnArrow->SetVisible(isRolling);
    SelectPage("MaskCtr", isRolling ? 0 : 1);
    // Keeps the list folded or open as it was, and sets the height at once.
    if (isRolling) return SetDisplayStatus(_isHide, false);
    // A fold still in motion would overwrite the height set below.
    _folding.Kill();
    // Should the list grow long again, it starts open.
    _isHide = false;
    _compMenuList->SetHeight(static_cast<float>(count) * EntryHeight + RoomForBadge);
    _list->Scroll()->SetDraggable(false);
}

void RightMenu::SetDisplayStatus(bool isHide, bool playAnim) {
    constexpr float Seconds = 0.2f;
    _isHide = isHide;
    _folding.Kill();
    // Folded it is 486 high, open with three rows 718. Where only two rows fit, both heights are
    // the same, and just dragging and the arrow differ.
    float height = static_cast<float>(isHide ? 2 : Rows()) * EntryHeight + RoomForBadge;
    if (playAnim)
        _folding = Tween::FromTo<float>(*this, _compMenuList->Height(), height, Seconds,
                                        [this](float now) { _compMenuList->SetHeight(now); });
    else
        _compMenuList->SetHeight(height);
    // Folded, the list can't be dragged; the arrow opens it first.
    _list->Scroll()->SetDraggable(!isHide);
    TurnArrow();
}

// Down while there is more to see, up when the next touch folds the list.
void RightMenu::TurnArrow() {
    _btnArrow->SetScale({1, HasMore() ? 1.0f : -1.0f});
}
bool RightMenu::HasMore() const {
    constexpr float Rest = 20;
    // Within 20 of the end counts as the end: at 385 of 400 nothing more is left. A folded list
    // always has more.
    return _isHide || _list->Scroll()->Position().Y + Rest < _list->Scroll()->Range().Y;
}

void RightMenu::OnArrowButtonClick() {
    // Touches during the fold are ignored, so the state can't flip halfway.
    if (_folding.IsActive()) return;
    // An open list moves on by one page, 696 with three rows, until its end is reached. Only then
    // does a touch fold it.
    if (!_isHide && HasMore())
        return _list->Scroll()->SetY(_list->Scroll()->Position().Y + static_cast<float>(Rows()) * EntryHeight, true);
    // Folding and unfolding both begin at the first entry.
    _list->ScrollToItem(0);
    SetDisplayStatus(!_isHide, true);
}

// The entry that a lesson is about may be folded away.
void RightMenu::CheckGuideOpenList() {
    const GuideEntry* step = Guides().CurrentEntry();
    // A list that fits is never folded, so only a longer one needs opening.
    if (step && step->TriggerType == TriggerGuideType::ShowEntry && _list->ChildCount() > Rows()) Expand();
}

// Along the lower edge

void ActivityMenu::Constructed() {
    _list = Need<UIList>("List");
    OnSizeChanged.Add(this, &ActivityMenu::InitUI);
}

void ActivityMenu::InitUI() {
    // The full width comes first, so that the content isn't measured in the narrower list of an
    // earlier call. Then the list shrinks to what it needs: 300 of 700 gives 300, while 900 stays
    // at 700.
    _list->SetWidth(Width());
    float needed = _list->Scroll()->ContentSize().X;
    _list->SetWidth(std::min(needed, Width()));
}

std::vector<Handle<IActivity>> ActivityMenu::Events() const {
    return AllEvents().GetAllCanShowEnterDownMenuActivity();
}

}  // namespace Game

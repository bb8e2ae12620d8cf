// An event that says of itself what a test wants:
//
//     TestEvent race("general_sailing", MenuType::Down);
//     race.Score = 5;
#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game {

// Enters itself in Running() when made and leaves when destroyed, so its address must stay the
// same in between. Keep it as a local or in a deque, not in a vector that grows.
class TestEvent : public Object,
                  public IActivity,
                  public ISideMenuTime,
                  public ISideMenuScore,
                  public ISideMenuBubble,
                  public ISideMenuRank {
public:
    TestEvent(std::string name, MenuType menu, double secondsLeft = 7500) : Name(std::move(name)), Menu(menu) {
        End = TimeKit::GetServerTimeUtc().AddSeconds(secondsLeft);
        Running().push_back(this);
    }
    ~TestEvent() override { std::erase(Running(), this); }
    // A static inside the function exists from the first call on, whichever source file makes that
    // call.
    static std::vector<TestEvent*>& Running() {
        static std::vector<TestEvent*> running;
        return running;
    }

    std::string Name;
    MenuType Menu;
    ActivityStatus Status = ActivityStatus::IsActive;
    MenuCaption Caption = MenuCaption::Usual;
    // Start keeps its default unless a test sets it, while End is set by the constructor.
    DateTime Start, End;
    std::optional<DateTime> Settled;
    std::optional<int> Score, Rank;
    std::string Bubble;
    int Number = 0;
    bool Grows = false;
    int Taps = 0;

    int GetMenuPriority() const override { return 0; }
    MenuType GetMenuType() const override { return Menu; }
    bool CanDisplayMenu() const override { return Status != ActivityStatus::Unavailable; }
    void OnClick(Handle<SideMenuButton>) override { ++Taps; }
    MenuCaption GetMenuCaption() const override { return Caption; }
    std::string GetMenuIconName() const override { return "WeekendGift"; }
    ActivityStatus GetStatus() const override { return Status; }
    std::string GetActivityName() const override { return Name; }
    DateTime StartDateTime() const override { return Start; }
    DateTime EndDateTime() const override { return End; }
    std::optional<DateTime> GetSettleDateTime() const override { return Settled; }
    int ScoreId() const override { return 1100100; }
    // Hands the score out once and leaves nothing behind, so a second call finds none until the
    // test sets it again.
    std::optional<int> CheckShowGetScore() override { return std::exchange(Score, std::nullopt); }
    // Without a text there is no bubble, even if Number and Grows are set.
    bool BubbleEnabled() const override { return !Bubble.empty(); }
    std::string ShowBubbleText() const override { return Bubble; }
    bool BubbleNumberGrowEnabled() const override { return Grows; }
    int BubbleNumber() const override { return Number; }
    std::optional<int> ShownRank() const override { return Rank; }
};

// Room for so many of them among the game's events.
inline const bool g_hasRoom = [] {
    // The slots are registered at program start, before there are events, so each looks up its
    // event when it is asked. If one event goes, those after it move up a slot. A seventeenth
    // event at the same time would have no slot.
    for (size_t i = 0; i < 16; ++i)
        Registered<GameActivity>({[i]() -> Handle<IActivity> {
            return i < TestEvent::Running().size() ? TestEvent::Running()[i] : nullptr;
        }});
    return true;
}();

}  // namespace Game

// An event as the rest of the game sees it, and what it says about its entry in the town's side menus. An event that
// has more to show there than its icon and the time that is left implements one of the smaller interfaces, and its
// entry shows that too.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/RedPoint/RedPointEventType.h"

namespace Game {

class SideMenuButton;
struct InGameEvent;

// Asked anew each time, never kept: announced; running, for a player who may not join yet, who may, who has; over,
// while the results are counted, with a prize to collect, with results to look at, for a player who never joined.
ENUM(ActivityStatus, Unavailable, WaitingActive, NoQualifyJoin, IsWaitJoin, IsActive, InSettle, SettledButNoReward,
     SettledAndWaitReceiveRewards, IsJustShow, IsMissedThisEvent)
ENUM(MenuType, None, Down, Right)  // without an entry; in the list along the lower edge; in the one on the right

// What stands under the icon. Usual: the table's description or the time that is left, later a word about the results.
ENUM(MenuCaption, Usual, Description, TimeLeft, NoTime, Play)

class ISideMenuDisplayable {
public:
    virtual ~ISideMenuDisplayable() = default;
    virtual int GetMenuPriority() const = 0;  // the lowest first
    virtual MenuType GetMenuType() const = 0;
    virtual RedPointEventType GetRedPointEventType() const { return RedPointEventType::None; }
    virtual bool CanDisplayMenu() const = 0;
    virtual void OnClick(Handle<SideMenuButton> entry) = 0;

    virtual MenuCaption GetMenuCaption() const { return MenuCaption::Usual; }
    // Instead of the event's name, while there is such an icon.
    virtual std::string GetMenuIconName() const { return {}; }
    virtual std::string GetMenuIconAnimation() const { return "idle"; }
};

class IActivity : public ISideMenuDisplayable {
public:
    virtual ActivityStatus GetStatus() const = 0;
    virtual std::string GetActivityName() const = 0;    // the same for its icon, its row in the table and its windows
    virtual int GetLevelRequired() const { return 0; }  // the highest passed level that it takes
    virtual bool CanAutoOpenWindow() { return false; }
    virtual void Initialize() {}  // once, when the save is loaded
    // What must be on the device before it opens.
    virtual std::vector<std::string> GetAssetLabels() const { return {}; }

    // Its place in the menus stands in the table of events. A tap fetches what is missing, or opens its window.
    int GetMenuPriority() const override;
    MenuType GetMenuType() const override;
    bool CanDisplayMenu() const override { return GetStatus() == ActivityStatus::IsActive; }
    void OnClick(Handle<SideMenuButton> entry) override;
};

// One that the event server schedules. All that want to know something are asked about together.
class IActivityServer {
public:
    virtual ~IActivityServer() = default;
    virtual int GetQueryId() const { return -1; }  // the run that the player is still bound to; -1: the current one
    virtual bool NeedUpdateData() const = 0;
    virtual void OnServerDataFetched(const InGameEvent* event) = 0;  // null: there is none now
};

class ISideMenuTime {
public:
    virtual ~ISideMenuTime() = default;
    virtual DateTime StartDateTime() const = 0;
    virtual DateTime EndDateTime() const = 0;
    virtual std::optional<DateTime> GetSettleDateTime() const { return std::nullopt; }  // when its results are counted
};

// Collected score that flies into the entry when the town is seen again.
class ISideMenuScore {
public:
    virtual ~ISideMenuScore() = default;
    virtual int ScoreId() const = 0;
    virtual std::optional<int> CheckShowGetScore() = 0;           // since the last call; nothing when there is none
    virtual bool CheckNeedShowGetScore() const { return false; }  // the same question, without taking it
    virtual int ScoreTurn() const { return 100; }  // of several that collect, the menu scrolls to the lowest
};

class ISideMenuBubble {
public:
    virtual ~ISideMenuBubble() = default;
    virtual bool BubbleEnabled() const = 0;
    virtual std::string ShowBubbleText() const { return {}; }
    virtual std::string ShowBubbleIconUrl() const { return {}; }
    virtual std::string GetBubbleStyle(std::string text) const { return text; }
    // The bubble first shows BubbleNumber, and counts up to its text once the score has flown in.
    virtual bool BubbleNumberGrowEnabled() const { return false; }
    virtual int BubbleNumber() const { return 0; }
};

class ISideMenuRank {
public:
    virtual ~ISideMenuRank() = default;
    virtual std::optional<int> ShownRank() const = 0;
};

class ISideMenuDiscount {
public:
    virtual ~ISideMenuDiscount() = default;
    virtual float ShownDiscount() const = 0;  // 0.25: a quarter less; 0: no sign
};

}  // namespace Game

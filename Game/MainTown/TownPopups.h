// Windows that open by themselves while the player is in the town: a present, an offer, what a level has earned. They
// wait in one queue and come one at a time, each when the one before it has closed and nothing else goes on.
//
// A feature joins with one line, which asks when the player arrives whether its window is due:
//
//     REGISTER(TownPopup::When<PiggyBankWindow>([] { return PiggyBank().IsFull(); }));
//
// What shows itself only once is marked by the third argument, which runs when the window has opened: who leaves before
// its turn has not seen it.
//
// The town stays calm: of all that offer themselves, one opens in a visit, and the others wait for the next. What the
// player must answer or has earned comes in any case. Whatever costs money asks once a day at most, and no beginner.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Registered.h"

namespace Game {

struct LevelParam;
struct UpgradableEntityEntry;

struct ModalWindow {
    std::string Name;
    std::function<Task<bool>()> Open;  // false when there is nothing that will close again
};

class ModalWindowQueue {
public:
    static constexpr int AtEnd = -1;

    // Each class waits only once, unless it may repeat, and not at all while it is open.
    void Enqueue(ModalWindow window, int index, bool canRepeat);
    bool HasWindow(std::string_view name) const;  // open or waiting
    void RemoveWindow(std::string_view name);
    ModalWindow DequeueWindow();  // without a name when there is none
    void ClearWindow() { _popupWindows.clear(); }
    int PopupWindowsCount() const { return static_cast<int>(_popupWindows.size()); }

private:
    std::vector<ModalWindow> _popupWindows;
};

class ModalWindowTrigger : public Object {
public:
    ModalWindowTrigger();

    template <class T>
    void EnqueueWindow(typename T::OpenedWith record, int index = ModalWindowQueue::AtEnd, bool canRepeat = false) {
        auto open = [record = std::move(record)]() -> Task<bool> { return IsThere(Windows().Open<T>(record)); };
        _queue.Enqueue({T::ClassViewName, std::move(open)}, index, canRepeat);
    }
    template <class T>
    void EnqueueWindow(void (*onSeen)() = nullptr) {
        _queue.Enqueue({T::ClassViewName, [onSeen]() -> Task<bool> { return IsThere(Windows().Open<T>(), onSeen); }},
                       ModalWindowQueue::AtEnd, false);
    }
    void EnqueueLevelSelectWindow(const LevelParam& level);

    Task<> InitializeWindowQueue_DialogueEnd();  // everything that is due when the player arrives
    Task<> InitializeWindowQueue_GuideEnd();     // and after his lessons
    int PopupWindowsCount() const { return _queue.PopupWindowsCount(); }
    bool HasOffered() const { return _hasOffered; }  // in this visit
    // For what offers itself later in the visit: whether it may. Then it counts.
    static bool TakeOffer();

    // Opens the next one if nothing is in its way; else the next window that closes does it.
    // ModalWindow_EndOfQueueCheck tells that none is left.
    Task<> Trigger();
    Task<> ShowAll();  // ends when none is left

private:
    template <class Window>
    static Task<bool> IsThere(Task<Window> opening, void (*onSeen)() = nullptr) {
        const bool isThere = static_cast<bool>(co_await opening);
        if (isThere && onSeen) onSeen();
        co_return isThere;
    }
    Task<> OpenWindow();
    bool CanOpenWindow() const;
    void OnViewDidClose(const Handle<IUIView>& view);
    void JumpSceneHandler();
    void ClearWindowQueue() { _queue.ClearWindow(); }
    void OnUpgradesClaimed(const std::vector<std::shared_ptr<UpgradableEntityEntry>>& claimed);
    void OnGameWon(const LevelParam& next, int lastLevelId);

    Task<> Ask(int firstTurn, int lastTurn);

    ModalWindowQueue _queue;
    bool _isOpeningWindow = false, _hasOffered = false;
};

struct TownPopup {
    static constexpr int Events = 34, AfterLessons = 100;
    static constexpr int FirstSale = 9, LastSale = 20;  // between them stands what costs money

    std::function<Task<>(ModalWindowTrigger&)> Enqueue;
    int Turn = Events;  // the lowest first
    bool IsOwed = false;
    bool IsSale() const { return Turn >= FirstSale && Turn <= LastSale; }

    template <class T>
    static TownPopup When(bool (*isDue)(), int turn = Events, void (*onSeen)() = nullptr) {
        return {[isDue, onSeen](ModalWindowTrigger& town) -> Task<> {
                    if (isDue()) town.EnqueueWindow<T>(onSeen);
                    return {};
                },
                turn};
    }
    TownPopup Owed() && {
        IsOwed = true;
        return std::move(*this);
    }
};

}  // namespace Game

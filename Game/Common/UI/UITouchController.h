// The lock that keeps the player's fingers out while something moves or loads. Any number of flows may hold it; touch
// comes back when the last one lets go, or when the scene changes.
//
//     TouchHold hold;                       // until the end of the scope, however it is left
//     co_await chest->Play("open");
#pragma once

#include <cstdint>

namespace Game {

class UITouchController {
public:
    static void DisableTouch();        // takes one unit
    static void CancelDisableTouch();  // gives one back; none is missing at 0
    static bool IsEnabled() { return _touchDisableCount == 0; }
    static void Reset();                     // forgets all units; the scene transition's
    static void CheckToolkitDisableTouch();  // while locked, puts the mask on top again

private:
    friend class TouchHold;
    static void Change(int by);
    static void SetEnable(bool enable);
    static inline int _touchDisableCount = 0;
    static inline uint32_t _resets = 0;
};

// One unit of the lock that is given back once, on every path. A hold from before a reset has nothing to give back.
class [[nodiscard]] TouchHold {
public:
    TouchHold();
    ~TouchHold() { Release(); }
    TouchHold(TouchHold&& other) noexcept;
    TouchHold& operator=(TouchHold&& other) noexcept;
    void Release();  // before the end of the scope; a second call does nothing

private:
    bool _isHeld = true;
    uint32_t _resets;
};

}  // namespace Game

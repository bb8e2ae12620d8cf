// The magic wheel, which can be turned for free once in a while.
#pragma once

namespace Game {

class MagicActivityWheelDataController {
public:
    static constexpr int MagicWheelActivityId = 410301;
    static constexpr int MagicWheel_SystemId = 402004;

    explicit MagicActivityWheelDataController(int eventId) : _eventId(eventId) {}
    bool CheckIsUnlock() const;
    bool IsFree() const;

private:
    [[maybe_unused]] int _eventId;
};

}  // namespace Game

// The dishes of one level, each under its lid. A lid opens on a find or on the octopus; which of them, the dive says.
#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation;
class VorazDivingUICompRewardItem;
struct Reward;

class VorazDivingUICompBox : public UIButton {
public:
    Task<> Init();
    void Reset();  // under its lid again
    // The player's pick opens with more ceremony than those that only show what they would have brought.
    Task<> Open(Reward reward, bool isPlayerClick);
    Task<> OpenOnOctopus(bool isPlayerClick);
    Task<> LetOctopusGo();
    Handle<VorazDivingUICompRewardItem> Item() const;
    bool IsClosed() const { return _isClosed; }

private:
    Task<> LiftLid(const char* then);
    Handle<SkeletalAnimation> _chest, _octopus;
    bool _isClosed = true;
};

class VorazDivingUICompBoxGroup : public UIComponent {
public:
    Task<> InitChest(std::function<void(Handle<VorazDivingUICompBox>)> open);
    void ResetChests(int phase);
    std::vector<Handle<VorazDivingUICompBox>> Chests() const;  // of the phase: the deeper, the fewer

private:
    std::vector<Handle<VorazDivingUICompBox>> _chests;  // as laid; the octopus moves his to the top
    int _phase = 0;
};

}  // namespace Game

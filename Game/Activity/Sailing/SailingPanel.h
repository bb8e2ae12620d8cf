// The course with its five lanes. Each time that scores have changed it carries the pans from where they were last seen
// to where they are, while Ben reports and the quay watches.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Game {

class HarbourScene;
class SailingProfile;
class SailingTrack;
class SkeletalAnimation;
struct SailingPlayerData;

class SailingPanel : public UIComponent {
public:
    Task<> Init(Handle<HarbourScene> harbour);
    Task<> PlayFenceAnim();  // the start and the finish come up out of the water
    Task<> Reveal();         // the lanes of a new race
    Task<> TryPlayBoatAnim();

protected:
    void Constructed() override;

private:
    void ShowReport();
    Task<> InitTracks();
    Task<> RevealAll(Task<> (SailingTrack::*part)());
    Task<> Sail(SailingPlayerData boat, Handle<SailingTrack> lane);
    Task<> ShowTips(Handle<UIComponent> box, std::vector<Reward> rewards);
    void HideTips(bool playAni);

    Handle<SailingProfile> _race;
    Handle<HarbourScene> _harbour;
    std::vector<Handle<SailingTrack>> _lanes;  // in the order of the race's pans, which never changes
    std::vector<Handle<SkeletalAnimation>> _fences;
    Handle<SkeletalAnimation> _character;
};

}  // namespace Game

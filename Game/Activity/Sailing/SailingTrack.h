// One pan's lane: who sails it, how far he is, and the prize of his present place, which tells its contents when it is
// touched.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
class UIProgressBar;
}  // namespace Engine

namespace Game {

class SailingProfile;
class SkeletalAnimation;
struct SailingPlayerData;

class SailingTrack : public UIComponent {
public:
    // As the player last saw it. At the start of a race the lane is empty until it is revealed.
    Task<> SetBoat(SailingPlayerData boat, int lane, int rank);
    Task<> ShowPlayerInformation();
    Task<> ShowBoatAnim();
    Task<> ShowBoxAnim();

    Task<> SailTo(int score);  // sets off and sails; it goes on sailing
    Task<> PlayBoatStop();
    Task<> PassFinish();
    Task<> Celebrate();
    Task<> SetRank(int rank);  // the prize changes with the place

protected:
    void Constructed() override;

private:
    bool HasPrize() const;
    void ShowBox();  // as the rank has it, without motion
    void SetProgress(double score);
    Task<> ShowAvatar(SailingPlayerData boat);
    Task<> ShowFireworks();
    void TellPrize();
    float BoxSeconds(const char* animation) const;

    Handle<SailingProfile> _race;
    Handle<UIProgressBar> _bar;
    Handle<UIComponent> _player, _course;
    Handle<UIGraph> _boatPlace, _boxPlace;
    Handle<SkeletalAnimation> _boat, _box;
    std::string _id;
    int _rank = 0;
    float _boatRest = 0;  // where the pan lies on the end of its wake
};

}  // namespace Game

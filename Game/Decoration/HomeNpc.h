// The people of the home. They live in it: walk from one HomeSpot to the next, read, drink tea, wave when they are
// touched and are glad about new furniture. While a story plays they are away, unless its cut-scenes show them.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Common/Timeline/PlaysTimelineClips.h"
#include "Game/MainTown/TouchItem.h"

namespace Engine {
class Skin;
}

namespace Game {

class HomeNpc;
class PetDressUpController;
class SkeletalAnimation;

ENUM(HomeNpcAnimation, Idle, PickBook, Wave, SitDownDrinkLoop, Phoning,
     Idle_3790054,  // admires what has become of the room
     Idle_3790052)  // waits for somebody

// A place where somebody may be, and what he does there. Whoever stands further in front has the higher order. Nobody
// comes so near to a neighbour that both would stand in one chair.
class HomeSpot : public Component {
public:
    HomeNpcAnimation Pose = HomeNpcAnimation::Idle;
    int Piece = 0;  // only once it stands there
    int SortingOrder = 0;
    Handle<HomeNpc> Guest;

    bool IsSeat() const { return Pose == HomeNpcAnimation::SitDownDrinkLoop; }
    bool IsFree() const;
    CLASS(HomeSpot, Component, Pose, Piece, SortingOrder)
};

class HomeNpc : public TouchItemBase, public IPlaysTimelineClips {
public:
    int Since = 0;  // the task after which he drops in; 0: he lives here
    bool OnlyForParties = false;

    Task<> Init();
    void Play(const std::string& animation, const std::string& orElse = "idle");  // not everybody can do everything
    // Leaves what he does; whoever calls this goes on with him.
    void Interrupt();
    Task<> Live();
    bool JoinParty(Vec3 from);  // false: he isn't invited yet
    void Rejoice();
    virtual bool NeedsChair() const { return true; }
    Task<bool> WalkTo(Vec3 to, float speed = 2.4f);  // units a second; false when something else has come between
    void MoveIn();                                   // he has been here all the time
    void PlayTimelineClip(const std::string& name) override;

    int GetOrderInLayer() const override { return 0; }  // a finger that rests means the furniture behind him
    bool TakesTaps() const override { return true; }
    void OnHeldDown() override;

protected:
    virtual Task<> RefreshSkin() { return {}; }
    virtual bool Likes(const HomeSpot&) const { return true; }
    virtual Vec3 PlaceAt(const HomeSpot& spot) const { return spot.GetObject().Position(); }
    virtual int OrderAt(const HomeSpot& spot) const { return spot.SortingOrder; }
    Handle<SkeletalAnimation> Figure() const;

private:
    bool MayCome() const;
    void Arrive(Vec3 at);
    Task<> Leave();
    Task<bool> Settle(Handle<HomeSpot> spot);  // as WalkTo
    Task<> Feel(std::string animation, float seconds);
    void ShowThrough(float alpha);
    void Sit(bool sits);

    Handle<HomeSpot> _spot;
    std::shared_ptr<Engine::Skin> _standing;  // what he wears as soon as he gets up
    bool _sits = false;
    bool _isHere = false;
    int _life = 0;  // what he does now; an earlier one ends by itself

    CLASS(HomeNpc, TouchItemBase, Since, OnlyForParties)
};

// The pet that the player has chosen for his home.
class HomePet : public HomeNpc {
public:
    void OnHeldDown() override;  // it barks
    bool NeedsChair() const override { return false; }

protected:
    Task<> RefreshSkin() override;
    // Before all furniture and people: it is small.
    bool Likes(const HomeSpot& spot) const override { return !spot.IsSeat(); }
    Vec3 PlaceAt(const HomeSpot& spot) const override;
    int OrderAt(const HomeSpot&) const override;

private:
    std::shared_ptr<PetDressUpController> _dressing;
    CLASS(HomePet, HomeNpc)
};

// The heroine, as the player has dressed her.
class HomeRud : public HomeNpc {
protected:
    Task<> RefreshSkin() override;
    CLASS(HomeRud, HomeNpc)
};

}  // namespace Game

// The small presents that float over the town while there are adverts: a purse, gems, pieces of boosters. One hangs
// there at a time, the next a while after it was taken. Who taps it watches an advert and gets it, and may then earn
// one more gem in the same way. What nobody took waits for the player's next visit.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Canvas/CanvasButton.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Game {

class ThePop;

struct AdPopStruct {
    enum Kind { Purse, Gems, Prop };
    Kind Type = Purse;
    Reward Content;
};

class AdsBubbleCtr : public Component {
public:
    static constexpr int MaxAdPopsNum = 5;
    static std::vector<std::shared_ptr<AdPopStruct>> AdPopsInfoList;  // in this run

    // They hang at the places below the holder, first at those whose name has the number of the player's restaurant.
    Task<> InstantiateAdPop(Handle<SceneObject> places);
    Task<> HangNext();

    CLASS(AdsBubbleCtr, Component)

private:
    static std::shared_ptr<AdPopStruct> GetRandomPopInfo();
    std::vector<Handle<SceneObject>> _near, _far;  // places that are free
};

class ThePop : public Component {
public:
    Handle<SceneObject> Purse, Diamond;
    Handle<CanvasButton> Button;

    void Init(std::shared_ptr<AdPopStruct> info, Handle<AdsBubbleCtr> town);

    CLASS(ThePop, Component, Purse, Diamond, Button)

private:
    void OnAdPopBtnClick();
    static void OnWatched(const AdPopStruct& info, const Handle<AdsBubbleCtr>& town, const Handle<ThePop>& pop);

    std::shared_ptr<AdPopStruct> _popInfo;
    Handle<AdsBubbleCtr> _town;
    bool _isShowView = false;  // its advert is on the screen
};

}  // namespace Game

// The pages of the diving window. It shows one at a time and says what their buttons do.
#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

class DivingRewardRows;
class SkeletalAnimation;
class VorazDivingProfile;
class VorazDivingUICompBox;
class VorazDivingUICompBoxGroup;
class VorazDivingUICompLevelList;
class VorazDivingUICompRewardContainer;
class VorazDivingUICompShell;

class DivingPage : public UIComponent {
public:
    virtual Task<> Show();  // touch is off while they move
    virtual Task<> Hide();
};

// Goes on for nothing, for an advert or for gems. Whoever has too few of them is led to the shop.
class DivingPriceButton : public UIButton {
public:
    enum class Offer { Free, Movie, Gem, GemLess };
    using Accept = std::function<void(bool isConsume)>;
    Offer SetPrice(int price, int priceOfAdvert, const Accept& accept);
    Handle<UIObject> GemIcon() const { return Need("image_gem"); }
};

class VorazDivingUICompStart : public DivingPage {
public:
    Task<> Init(Handle<VorazDivingProfile> profile, DivingPriceButton::Accept dive);
    void Refresh();
    Task<> Show() override;
    Handle<DivingPriceButton> Button() const { return Need<DivingPriceButton>("PlayBtn"); }

private:
    Handle<VorazDivingProfile> _profile;
    DivingPriceButton::Accept _dive;
    Handle<SkeletalAnimation> _card;
};

class VorazDivingUICompGame : public DivingPage {
public:
    Task<> Init(Handle<VorazDivingProfile> profile, std::function<void(Handle<VorazDivingUICompBox>)> open,
                Callback collect);
    void SetLevel(int level);  // with its dishes
    Task<> ChestIn();
    Task<> ChestOut();
    Task<> ShowPhase();  // another one begins

    Handle<VorazDivingUICompBoxGroup> Chests() const;
    Handle<VorazDivingUICompRewardContainer> Found() const;
    Handle<VorazDivingUICompLevelList> LevelBar() const;
    Handle<VorazDivingUICompShell> Shell() const;

private:
    void ShowPrizes();  // what the lids of this phase may hold
    Handle<VorazDivingProfile> _profile;
};

class VorazDivingUICompOctopus : public DivingPage {
public:
    Task<> Init(Handle<VorazDivingProfile> profile, DivingPriceButton::Accept goOn, Callback quit);
    void Refresh();
    Task<> Show() override;
    Task<> Hide() override;
    Handle<DivingPriceButton> Button() const { return Need<DivingPriceButton>("Trying"); }
    Handle<DivingRewardRows> Rows() const;

private:
    Handle<VorazDivingProfile> _profile;
    DivingPriceButton::Accept _goOn;
    Handle<SkeletalAnimation> _octopus;
};

class VorazDivingUICompClaimRewards : public DivingPage {
public:
    void Init(Callback goOn, Callback quit);
    Task<> Show() override;
    Handle<DivingRewardRows> Rows() const;
};

class VorazDivingUICompHelp : public DivingPage {
public:
    Task<> Init(Handle<VorazDivingProfile> profile, Callback touch);
};

}  // namespace Game

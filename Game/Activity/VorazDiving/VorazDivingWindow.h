// The diving event: pay, sink, lift a lid on each level, go up with what was found or lose it to the octopus. What
// happens is decided and kept by VorazDivingProfile before anything moves here; a dive that was interrupted goes on.
#pragma once

#include <vector>

#include "Game/Audio/SEManager.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class DivingPage;
class SkeletalAnimation;
class VorazDivingProfile;
class VorazDivingUICompBg;
class VorazDivingUICompBox;
class VorazDivingUICompClaimRewards;
class VorazDivingUICompGame;
class VorazDivingUICompHelp;
class VorazDivingUICompOctopus;
class VorazDivingUICompRewardItem;
class VorazDivingUICompStart;
class VorazDivingUICompTitle;
struct SunkenTreasure;

class VorazDivingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // one page back; nothing while something moves
    WINDOW(VorazDivingWindow)

protected:
    void OnShown() override;

private:
    Task<> TurnTo(Handle<DivingPage> page);
    Task<> BackFromHelp();

    // The dive
    Task<> StartDive(bool isConsume);
    Task<> Descend(bool isNewPhase);
    Task<> Pick(Handle<VorazDivingUICompBox> lid);
    Task<> MeetOctopus(Handle<VorazDivingUICompBox> lid);
    Task<> GoOnAfterOctopus(bool isConsume);
    Task<> ShowFind(Handle<VorazDivingUICompBox> lid, Reward reward, int level);
    Task<> ShowOthers(Handle<VorazDivingUICompBox> lid, int level);
    Task<> ShowTreasure(SunkenTreasure treasure);
    Task<> FillBubble();
    Task<> TakeUp();
    Task<> Surface();
    void AddDisplayReward(const Reward& reward);
    void ClearFinds();

    Task<> InitVoraz();
    Task<> VorazMoveIn(bool isStanding);
    Task<> VorazMoveOut();
    void VorazPlays(const char* animation);
    Task<> FlyCoinToConsume(Handle<UIObject> target, int price);

    Handle<VorazDivingProfile> _profile;
    Handle<CommonCurrencyHudComponent> _gems;
    Handle<VorazDivingUICompBg> _sea;
    Handle<VorazDivingUICompTitle> _title;
    Handle<VorazDivingUICompStart> _start;
    Handle<VorazDivingUICompGame> _game;
    Handle<VorazDivingUICompOctopus> _octopus;
    Handle<VorazDivingUICompClaimRewards> _claim;
    Handle<VorazDivingUICompHelp> _help;
    Handle<DivingPage> _page;  // the one that shows
    Handle<SkeletalAnimation> _diving, _standing;
    SoundLoop _bubbling;
    bool _canMeetOctopus = false;  // among the lids that show what they would have brought
    bool _hasBegun = false;
};

}  // namespace Game

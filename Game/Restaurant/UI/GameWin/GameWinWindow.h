// What a won level has brought: stars that land, coins that are counted, rewards that fly to the player. All of it is
// his before the window opens; only an advert's coins are granted here. The rewards' list is the window's record.
//
// One thing follows the other: the title, the board with the coins, the event's progress, the rewards, the buttons. A
// tap skips: the same steps then take no time. Whatever fails on the way, the buttons come, and each way out ends in
// one change of the scene or in the start of the level that is played again.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Engine {
class SceneObject;
class UIHolder;
class UIList;
}  // namespace Engine

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class CommonRewardItem;
class GameSettleBoard;
class GameWinPiggyBank;
class LevelManager;
class PetDressUpController;
class SkeletalAnimation;
struct DisplayReward;

class GameWinWindow : public Window<Granted>, public IClosableWindow {
public:
    bool IsSkipAnimation = false;  // everything from now on takes no time
    Handle<UIGraph> PetPlace;
    std::vector<Handle<CommonRewardItem>> RewardItemList;  // in the order in which they appear

    Task<> Initialize(Granted data) override;
    void SkipAnimation();         // shows all that is still to come
    void CloseWindow() override;  // also before the buttons have come
    WINDOW(GameWinWindow)

protected:
    void DoShowAnimation() override;
    void OnShown() override;
    void OnDispose() override;

private:
    static constexpr float SkippingSpeed = 10000;
    float Duration(float seconds) const { return IsSkipAnimation ? 0 : seconds; }

    // Opening
    void ConstructUI();
    void InitData();
    void InitUI();
    void FillCurrencyBar();
    void ReadEventProgress();

    // The steps
    Task<> LeadToButtons(Task<> steps);
    Task<> ShowResult();
    void CheckDizivezuveFunProgress();  // the coins are counted
    Task<> ShowWhatWasWon();
    Task<> ShowEventProgress();
    Task<> MoveSettleNode();

    // GameWinPresentation.cpp
    Task<> CustomShowAnimation();
    Task<Handle<SceneObject>> GetWinTitleSkeleton();
    // In the middle of the target, on top or at the place among its children.
    Handle<UIHolder> AddObj2GComponent(Handle<SceneObject> object, Handle<UIComponent> target, int index = -1);
    Task<> PlayTitle();
    void ShowPanel();
    void ShowLevelScoreGoal();
    Task<> BuildRud();
    Task<> BuildPet();
    Task<> ShowChallengeWin();
    Task<> ShowFishingLevelWin();

    // GameWinRewards.cpp
    Task<> ShowRewards();
    void LayOutRewards(const std::vector<DisplayReward>& rows);
    Task<> FlyFromNewStars(Handle<CommonRewardItem> cell);
    Task<> GetRewards();

    // GameWinButtons.cpp
    void ShowContinue();
    void ShowButtons(bool hasAdvert);
    bool CheckShowAD() const;
    bool CheckShowReplayButton() const;
    void OfferAdvert();
    void PlayVideo();
    void SkipVideo();
    Task<> ShowAdDoubleGoldAnimation();
    Task<> WaitForCloseWindow(bool isReplay);
    void OnClose(bool isReplay);

    struct EventProgress {
        int Points = 0, Whole = 0;  // of the present stage, before this win
        bool IsFinalStage = false;
    };

    Handle<LevelManager> _level;
    std::vector<DisplayReward> _rewards;
    std::optional<EventProgress> _eventProgress;
    bool _isJustCoin = false;
    bool _hasShowed = false, _showedAllRewards = false, _isLeaving = false;
    bool _isPlayingAnimation = true;  // an advert that ends meanwhile pays nothing

    Handle<UIComponent> _compPanel, _rewardNode;
    Handle<UIList> _listReward;
    Handle<GameSettleBoard> _compSettle;
    Handle<GameWinPiggyBank> _piggyBankComp;
    Handle<CommonCurrencyHudComponent> _commonCurrencyHud;
    Handle<CommonEnergyHudComponent> _energyHud;
    Handle<SkeletalAnimation> _title;
    LentHeroine _heroine;
    std::shared_ptr<PetDressUpController> _pet;
};

}  // namespace Game

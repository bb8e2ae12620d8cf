// What a lost level has come to: how far the goal was, which limit was broken, and the heart that it has cost. The
// heart was settled before; here it only breaks, or is mended by the pet.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Engine {
class UIGraph;
class UIList;
}  // namespace Engine

namespace Game {

class LevelManager;
class PetDressUpController;
class SkeletalAnimation;

struct GameLevelFailWindowData {
    bool IsRecoverEnergy = false;  // the pet has saved the heart
    bool HasPaidHeart = true;      // false: hearts are unlimited, or a pet has paid
};

class GameLevelFailComponent : public AbstractUIComponent {
public:
    Task<> Initialize(GameLevelFailWindowData heart);
    void SetButtonAction(Callback close, Callback play);
    void DoShowAnimation() override;

protected:
    void Constructed() override;

private:
    Task<> BuildPet();
    void InitLevelGoal();
    void InitLevelFailReason();
    Handle<UIComponent> AddGoal(const std::string& icon, bool isFailed);
    void CheckReplayButtonStatus();
    void OfferUpgrade();
    Task<> ShowHeart();
    Task<> InitLostHeartAnim();
    Task<> ShowRecoverEnergy();

    Handle<LevelManager> _levelManager;
    GameLevelFailWindowData _heart;
    Handle<UIGraph> _petPos, _graphHeart;
    Handle<UIObject> _deskImage, _imageHeartBg, _btnClose, _btnReplay;
    Handle<UIList> _goalList;
    Handle<SkeletalAnimation> _heartAnim;
    LentHeroine _heroine;
    std::shared_ptr<PetDressUpController> _pet;
};

class GameLevelFailWindow : public Window<GameLevelFailWindowData>, public IClosableWindow {
public:
    Task<> Initialize(GameLevelFailWindowData data) override;
    void CloseWindow() override;  // back to where the level was chosen
    WINDOW(GameLevelFailWindow)

private:
    void OnPlay();
    Handle<GameLevelFailComponent> _levelFailComp;
    bool _isLeaving = false;
};

}  // namespace Game

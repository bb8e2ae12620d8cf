// What a won level has brought: the goal, the best combo, and the coins, counted up line by line. They are the player's
// already. Once the window skips, every step that still comes takes no time. Whatever fails in between, the board ends
// with the right figures and its callback comes.
#pragma once

#include <initializer_list>
#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"

namespace Game {

class GameWinWindow;
class LevelManager;
struct LevelStatistics;

class GameSettleBoard : public UIComponent {
public:
    Handle<UILoader> LoaderIcon;  // from where coins fly to the player's bar
    Handle<UIText> TextGold;      // as many of them

    void Initialize(Handle<GameWinWindow> baseWindow, Callback callback);  // called once, when all coins are counted
    void ShowOpen();
    Task<> ShowDishGoldAnimation(int gold);
    void ShowMove(float duration);  // makes room for the rewards
    Task<> ShowAdDoubleGoldAnimation();

protected:
    void Constructed() override;

private:
    struct Size {
        float Scale, Seconds;
    };
    void InitGoal(const LevelManager& level);
    void ShowEarned(int coins, bool isRecord);
    void InitMaxCombo(const LevelManager& level);
    Task<> CountCoins(int dishCoins);
    void FixIcon();
    Task<> ShowOrganicFoodAnimation(float percent, int from, int to);
    Task<> ShowCoinsArriving();
    Task<> FlyCoins();
    void PlayIconTransition();
    Task<> ShowSumGoldAnimation(int dishCoins);
    Task<> CheckShowExtraGolds(int ofLevel);
    Task<> FlyPetEffect();
    void ShowFinalFigures();
    void Finish();

    bool IsSkipAnimation() const;
    float Duration(float seconds) const { return IsSkipAnimation() ? 0 : seconds; }
    // Evenly, and also while the game's time stands still.
    Tween Count(Handle<UIText> text, int from, int to, float seconds, float delay = 0,
                const std::string& sign = {}) const;
    void Pulse(Handle<UIObject> object, std::initializer_list<Size> sizes, float delay = 0) const;

    Handle<GameWinWindow> _baseWindow;
    Callback _callback;
    std::shared_ptr<LevelStatistics> _coins;
    int _total = 0;
    bool _haveEarning = false;
    Handle<UIObject> _bg;
    Handle<UIComponent> _goalNode, _earningNode, _comboNode;
    Handle<UIText> _textTips, _textCombos, _textExtraGolds, _textOrganicFood;
    Handle<UIGraph> _graphOrganicFood;
};

}  // namespace Game

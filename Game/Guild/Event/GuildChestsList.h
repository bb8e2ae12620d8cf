// The guild's cupboard: a door for each stage, the next one in the middle. A door whose score is reached bulges until
// it is opened; then its light falls into the kitchen, and stays.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/StageReward.h"

namespace Game {

class PetDressUpController;
class SkeletalAnimation;
struct CommonRewardWindowData;

class GuildChestsListItem : public UIButton {
public:
    Task<> Initialize(StageReward stage);
    void ShowScore(int score);
    void ChangeSize(float size, bool isAnimated);
    Task<> Open();   // its doors swing
    void SetOpen();  // they have

protected:
    void Constructed() override;

private:
    void OnTouched();
    Task<> ShowPet();

    StageReward _stage;
    Handle<SkeletalAnimation> _doors;
    std::shared_ptr<PetDressUpController> _pet;
    bool _isOpen = false;
};

class GuildChestsList : public UIComponent {
public:
    Task<> Initialize();
    void CountScore();  // to what the server says
    // The goods are the player's before the door moves. Ends when he has seen them.
    Task<> OpenNext(std::shared_ptr<CommonRewardWindowData> look);

protected:
    void Constructed() override;

private:
    void ShowScore(int score);
    void ShowArrows();
    void ShowLight();
    void CenterOn(int door, bool isAnimated);  // they count from 0

    std::vector<Handle<GuildChestsListItem>> _doors;
    int _current = 0;
};

}  // namespace Game

// Where somebody is dressed for a styling task, out of the player's own closet. She begins in plain clothes; the next
// step opens when all that the task demands is worn. Nothing of it is saved: the show takes her as she is.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/Wardrobe/DressUpListController.h"
#include "Game/DressUp/Wardrobe/DressUpSkinList.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Engine {
class UIHolder;
}

namespace Game {

class CharacterDressUpController;
class SkeletalAnimation;
struct DressUpTaskData;

// All her clothes, and her hair.
class DUTaskSkinListController : public DressUpClothingListController {
public:
    static constexpr int HairTab = 105;
    static int TabOf(const std::string& category);  // of clothes or hair; ornaments are what is neither

    explicit DUTaskSkinListController(std::shared_ptr<CharacterDressUpController> dressing);
    bool IsPutOn(int id) const override;
    bool IsNewSkin(int) const override { return false; }
    Task<> ChangeColor(const SkinEntry& entry, int colorIndex) override {
        return _looks.ChangeColor(entry, colorIndex);
    }
    int QueryColorIndexByCategory(const std::string& category) const override {
        return _looks.QueryColorIndexByCategory(category);
    }

protected:
    std::vector<int> WornIds() const override;

private:
    DressUpCustomizationListController _looks;
};

// A cell that also tells the piece's style.
class DUTaskSkinItem : public DressUpWindowSkinItem {
protected:
    void ShowSkin(const Game::SkinEntry& skin) override;
};

class DUTaskSkinList : public DressUpSkinList {
public:
    void OnPartsItemClick(int group);  // as if its tab were tapped

protected:
    std::string CellUrl(bool isOutfit) const override;
    std::string GroupIcon(int group) const override;
    void BeforePutOn(const SkinEntry& entry) override;
    void AfterChange() override;
    bool IsPlayersOwnLook() const override { return false; }
};

// Says what is still missing, beside the button that asked.
class DuTaskMustWearClothingTips : public UIComponent {
public:
    void Show(Handle<UIObject> target, const std::string& textKey);
    void Hide();
    void ImmediatelyHide();

private:
    bool _isShowing = false;
};

struct DressUpTaskWardrobeWindowData {
    std::shared_ptr<DressUpTaskData> TaskData;
};

class DressUpTaskWardrobeWindow : public Window<DressUpTaskWardrobeWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DressUpTaskWardrobeWindowData data) override;
    void CloseWindow() override { Close(); }
    Task<> ResetUI();                                        // for another try
    std::shared_ptr<CharacterDressUpController> HandOver();  // she leaves for the stage; none when she has left already
    Handle<Game::DUTaskSkinList> DUTaskSkinList() const { return _skinList; }
    const DressUpTaskData& TaskData() const { return *_task; }

protected:
    void OnShown() override;
    void CustomizeHide() override;

private:
    Task<> BuildCharacter();
    void InitUI();
    void RefreshTaskStatus();
    bool IsFinished(const MandatoryPart& part) const;
    bool Wears(int id) const;
    Task<> OnNextStepButtonClick();
    Task<> OnDressUpShopButtonClick();
    Task<> ShowPutOnEffect(const SkinEntry* entry);
    Task<> NextStepButtonEffect(bool isShown);
    void HideEffects();

    std::shared_ptr<DressUpTaskData> _task;
    std::shared_ptr<CharacterDressUpController> _character;
    Handle<UIHolder> _characterHolder;
    Handle<Game::DUTaskSkinList> _skinList;
    Handle<SceneObject> _clothingEffect, _ornamentsEffect;
    Handle<SkeletalAnimation> _completedEffect;
    bool _isCompleteTask = false;

    WINDOW(DressUpTaskWardrobeWindow)
};

}  // namespace Game

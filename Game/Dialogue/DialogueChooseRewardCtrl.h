// One gift of several. The offers turn over one after the other, then the player may take the one he has touched.
#pragma once

#include <functional>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Engine.h"

namespace Game {

class DialogueChooseRewardCtrl : public UIComponent {
public:
    // Neither gives the reward nor hides itself: whoever asked does both.
    void SetData(std::vector<int> rewardIds, std::function<void(int id)> complete);

protected:
    void Constructed() override;

private:
    Task<> InitUI();
    Task<> LoadSkinIconPackage();
    void OnOkButtonClick();

    Handle<UIObject> _btnOK;
    Handle<UIList> _listRewards;
    std::function<void(int)> _complete;
    std::vector<int> _rewardIds;
    int _selectedId = -1;
    int _offer = 0;  // counts them: an older one stops turning over
};

}  // namespace Game

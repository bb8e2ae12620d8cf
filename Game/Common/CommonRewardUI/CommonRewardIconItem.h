// One item with its amount, wherever the game lists rewards, prices or goods: its picture or living icon, a player's
// picture for an avatar, a time for what lasts. The amount stands in a text of the host:
//
//     _icon->InitUI(_cell->Need<UIText>("Amount"));
//     co_await _icon->SetData(reward);
//
// Cells are used again while they load: what was set last is what shows.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Engine {
class Sprite;
class UIGraph;
class UILoader;
class UIText;
}  // namespace Engine

namespace Game {

class CommonAvatarItem;
struct ConsumablesEntry;

struct CommonRewardIconData {
    int Id = 0;                            // 0: the picture came without an item
    int Amount = -1;                       // below 1 none is shown
    std::string SpecifiedText;             // instead of the amount
    bool ForceShowCountTextField = false;  // also for what one can have only once
    bool UseSkeletalIcon = false;          // where the item has one

    const Game::ItemEntry* ItemEntry() const;  // null when the id names no item
};

class CommonRewardIconItem : public UIComponent {
public:
    void InitUI(Handle<UIText> textCount) { _textCount = textCount; }

    Task<> SetData(CommonRewardIconData data);
    Task<> SetData(int id, int amount = -1, std::string specifiedText = {}, bool forceShowCountTextField = false,
                   bool useSkeletalIcon = false);
    Task<> SetData(const Game::Reward& reward, std::string specifiedText = {}, bool forceShowCountTextField = false,
                   bool useSkeletalIcon = false);
    void SetData(const std::string& url, int amount = -1, std::string specifiedText = {});
    void SetData(std::shared_ptr<Sprite> picture, int amount = -1, std::string specifiedText = {});

    // Counts up or down to it, evenly. The colour is markup around the amount: "[color=#ff0000]{0}[/color]".
    void ChangeAmount(int targetAmount, float duration = 0, std::string color = {});

    const Game::ItemEntry* ItemEntry() const { return _rewardData.ItemEntry(); }
    Game::Reward Reward() const { return {_rewardData.Id, _rewardData.Amount}; }
    Handle<UILoader> LoaderIcon() const { return _loaderIcon; }
    Handle<UIGraph> GraphAvatar() const { return _graphAvatar; }
    Handle<UIComponent> CompTimeLimit() const { return _compTimeLimit; }
    bool IsTimeEffectProp() const { return TimeEffectProp() != nullptr; }

    static std::string GetTimeText(int minutes);  // in two units at most; empty without any time

protected:
    void Constructed() override;

private:
    const ConsumablesEntry* TimeEffectProp() const;
    uint32_t Begin(CommonRewardIconData data);
    Task<> SetIconDisplay(std::string url, std::string suffix, uint32_t request);
    Task<> SetAvatarDisplay(uint32_t request);
    void SetCountTextDisplay();
    void SetTimeTextDisplay(const ConsumablesEntry& prop);
    bool CheckShowCountText() const;

    Handle<UILoader> _loaderIcon;
    Handle<UIObject> _graphIcon;
    Handle<UIGraph> _graphAvatar;
    Handle<UIComponent> _compTimeLimit;
    Handle<UIText> _textTimeLimit, _textCount;
    Handle<CommonAvatarItem> _avatarItem;
    CommonRewardIconData _rewardData;
    uint32_t _request = 0;  // an older one that comes back late changes nothing
    Tween _change;
};

}  // namespace Game

// The two lists of events over the town. Events stand in them by what they say of themselves
// (Activity/Entity/IActivity.h), presents and offers like all others. The right one folds together when it is long.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
}

namespace Game {

class ActivityButton;
class IActivity;

class MenuBase : public UIComponent {
public:
    Task<> Initialize();
    bool IsPlayingAnimation() const { return GetNeedShowGetScoreButton() != nullptr; }

protected:
    static constexpr int RollingCount = 4;  // from here on the list scrolls

    virtual std::vector<Handle<IActivity>> Events() const = 0;
    virtual Task<> InitButton();
    virtual void InitUI() = 0;  // after entries came or went: no room is taken that isn't needed
    virtual void Expand() {}
    Handle<ActivityButton> GetNeedShowGetScoreButton() const;  // that score flies into; absent when none does
    Task<> AddActivity(Handle<IActivity> activity);
    void RemoveActivityEntry(const std::string& key);

    Handle<UIList> _list;
    std::map<std::string, Handle<ActivityButton>> _entries;  // by the event's name

private:
    void CheckActivityEntryRefresh(const std::string& activityName);
    Task<> CheckShowGetScoreButton();
};

class RightMenu : public MenuBase {
protected:
    void Constructed() override;
    std::vector<Handle<IActivity>> Events() const override;
    Task<> InitButton() override;
    void InitUI() override;
    void Expand() override { SetDisplayStatus(false, false); }

private:
    void SetDisplayStatus(bool isHide, bool playAnim);
    void OnArrowButtonClick();
    void TurnArrow();
    bool HasMore() const;
    int Rows() const;  // that have room
    void CheckGuideOpenList();

    Handle<UIComponent> _compMenuList;
    Handle<UIButton> _btnArrow;
    Tween _folding;
    bool _isHide = false;
};

class ActivityMenu : public MenuBase {
protected:
    void Constructed() override;
    std::vector<Handle<IActivity>> Events() const override;
    void InitUI() override;
};

}  // namespace Game

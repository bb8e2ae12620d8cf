// Grandma's kitchen table from above, with a torn photo on it. Each claimed task lets a piece fall into its place, and
// the light goes from morning to lamp with them. When the photo is whole, somebody walks out of it.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonRewardTip;
class PuzzleActivityProfile;
class PuzzleBoxItem;
class PuzzleItem;
struct PuzzleTaskItem;

class PuzzleActivityMainWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(PuzzleActivityMainWindow)

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    Task<> Explain();
    void RefreshCountDownDisplay();
    void OnPieceTapped(const Handle<PuzzleItem>& piece);
    void OnBoxTapped(const Handle<PuzzleBoxItem>& box);
    void TouchPuzzleGift(const Handle<PuzzleBoxItem>& box);

    // What has been earned since the player last looked
    Task<> ShowNews();
    Task<> CheckPuzzleUnlock();
    Task<> CheckBox();
    Task<> LoadUnLockLight(int box);
    Task<> ShowWhole();
    void RefreshTable(float seconds);

    Handle<PuzzleActivityProfile> _profile;
    std::vector<Handle<PuzzleItem>> _puzzleItems;
    std::vector<Handle<PuzzleBoxItem>> _puzzleBoxs;
    Handle<CommonRewardTip> _rewardTip;
    Handle<UIComponent> _puzzleGroup, _puzzles;
    bool _hasBegun = false, _isShowingNews = false, _hasMoreNews = false;
};

}  // namespace Game

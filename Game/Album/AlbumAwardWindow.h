// Shows what a story has brought into the album, one after the other, and closes by itself. Wait with WaitUntilClosed.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class AlbumAwardItem;

struct AlbumAwardWindowData {
    std::vector<int> Rewards;  // rows of the album, or the id of the album itself
};

class AlbumAwardWindow : public Window<AlbumAwardWindowData>, public IClosableWindow {
public:
    Task<> Initialize(AlbumAwardWindowData data) override;
    void CloseWindow() override {}  // it closes by itself
    WINDOW(AlbumAwardWindow)

protected:
    void OnShown() override;

private:
    Task<> ShowReward();
    Task<> ShowRewardMoveToTarget();
    Task<> ShowRewardMoveToLeftBook();
    Task<> WaitForTap();
    Handle<UIObject> TryGetAlbumAwardFlyEndTarget() const;  // absent when no album button is on the screen

    AlbumAwardWindowData _data;
    Handle<UIObject> _target;
    Handle<AlbumAwardItem> _albumAwardItem;
};

}  // namespace Game

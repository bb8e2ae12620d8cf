// Announces the smiley ranking event, and is the way into it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class SmileyRankProfile;

class SmileyRankPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(SmileyRankPreviewWindow)

protected:
    void OnShown() override;

private:
    void Play();
    Task<> Join();

    Handle<SmileyRankProfile> _profile;
};

}  // namespace Game

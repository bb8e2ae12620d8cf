// The start scene's own loading bar. While content is downloaded it also says how much and how fast.
#pragma once

#include <string>

#include "Game/Loading/LoadingBar.h"

namespace Game {

class DownLoader;

class GameStartLoadWindow : public Component {
public:
    void RefreshText();
    void UpdateProBar(float percentValue, bool isForce) { _bar.Update(percentValue, isForce); }
    void UpdateDownLoadProBar(const DownLoader& downLoader);
    void ShowWindow();  // with an empty bar
    void HideWindow() { GetObject().SetActive(false); }

protected:
    void OnCreate() override;

private:
    void ResetProgressBar();

    LoadingBar _bar;
    Handle<CanvasText> _downloadProgressText;
    std::string _fileSizeLanguageString;

public:
    GameStartLoadWindow();
    CLASS(GameStartLoadWindow, Component)
};

}  // namespace Game

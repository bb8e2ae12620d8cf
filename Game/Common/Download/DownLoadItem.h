// The small download row of a building: a button that turns into a progress bar while anything is downloaded.
#pragma once

#include <string>
#include <vector>

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Game/Engine.h"

namespace Game {

class DownLoadItem : public Component {
public:
    Handle<CanvasButton> BtnDownload;
    Handle<CanvasImage> ImgLoadBar;
    Handle<CanvasText> TextDownPercentage;
    Handle<SceneObject> TransDownloading;
    Handle<CanvasText> DownloadText, DownloadingText;

    // The owner calls it whenever it refreshes itself. The tags and the callback of the first call stay; the callback
    // is the owner's refresh, after each download.
    void Initlized(std::vector<std::string> keys, Callback callBack);
    virtual void UnregisterMessages();

private:
    void Init(std::vector<std::string> keys, Callback callBack);
    void RegisterMessages();
    void CheckUIState();
    Task<> StartDownload();
    Task<> UpdateDownloader();

    bool _initialized = false;
    std::vector<std::string> _keys;
    Callback _callBack;

    CLASS(DownLoadItem, Component, BtnDownload, ImgLoadBar, TextDownPercentage, TransDownloading, DownloadText,
          DownloadingText)
};

}  // namespace Game

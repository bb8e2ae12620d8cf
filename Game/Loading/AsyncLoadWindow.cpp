/*
 * Fills the loading screen: the current city's picture, a progress bar driven by messages, and a
 * tip that changes every ten seconds. Init sets the bar to zero, waits for the picture and only
 * then listens for progress and shows the first tip. The same picture is also requested before the
 * loading screen comes, by a step registered with the scene change.
 */
#include "Game/Loading/AsyncLoadWindow.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Loading/LittleNoteConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(AsyncLoadWindow);

constexpr float TipsSeconds = 10;
constexpr float WidestPicture = 1877.0f / 768;  // width to height

Task<> AsyncLoadWindow::Init() {
    SceneObject& object = GetObject();
    _loadingBackground = object.Need<CanvasImage>("BG/LoadingBackground");
    Handle<CanvasSlider> slider = object.Need<CanvasSlider>("BG/LoadSlider");
    _bar.Attach(slider, slider->GetObject().Need<CanvasText>("TextContent/LoadPercentText"));
    if (auto tip = slider->GetObject().Find("TextContent/TipText")) _tipText = tip->Get<CanvasText>();
    UpdateProBar(0, true);
    co_await ShowBackground();
    Messages().RegisterMessage(MessageKey::Loading_UpdateProBar, this, &AsyncLoadWindow::UpdateProBar);
    // Updates may have run while the picture was loading; from zero the first tip gets its full
    // ten seconds.
    _tipsTimer = 0;
    InitTipsKeyList();
    SetTipsText();
}

void AsyncLoadWindow::OnDestroy() {
    // Must name the same message and method as the registration in Init, or progress would still
    // be sent to a destroyed window.
    Messages().RemoveMessage(MessageKey::Loading_UpdateProBar, this, &AsyncLoadWindow::UpdateProBar);
}

Task<std::shared_ptr<Sprite>> AsyncLoadWindow::LoadBackground() {
    int city = Profile<RestaurantProfile>()->CurCityId();
    std::string address = Format("Assets/Game/MainCity/City_{0}/Loading/Texture/Loading.jpg", city);
    return AssetsManager::Instance().LoadAssetAsync<Sprite>(address, AssetType::Normal, true);
}

Task<> AsyncLoadWindow::ShowBackground() {
    // Without a picture the one already in the scene stays.
    if (auto picture = co_await LoadBackground()) _loadingBackground->Sprite = picture;
    Vec2 root = UIRoot::Get().Size();
    // Only screens wider than the picture, about 2.44 to 1, need scaling: at 2800 by 1000 the
    // ratio is 2.8 and the scale about 1.15.
    if (float ratio = root.X / root.Y; ratio > WidestPicture)
        _loadingBackground->GetObject().SetLocalScale(ratio / WidestPicture);
}

void AsyncLoadWindow::InitTipsKeyList() {
    for (const LittleNoteDataEntry& note : Config<LittleNoteConfig>().AllEntries()) _tipsKeyList.push_back(note.TextId);
}

// The last one of the list waits until all others were shown.
void AsyncLoadWindow::SetTipsText() {
    if (_tipsKeyList.empty()) return;
    // With three tips left the bound is 2, so the index is 0 or 1; with one left, max holds the
    // bound at 1 and index 0 is taken.
    int index = Random::Shared().Range(0, std::max(static_cast<int>(_tipsKeyList.size()) - 1, 1));
    auto chosen = _tipsKeyList.begin() + index;
    if (_tipText) _tipText->Text = StringUtils::GetLocalizedString(*chosen);
    // A shown tip is gone for good; once the list is empty, the last text stays.
    _tipsKeyList.erase(chosen);
}

void AsyncLoadWindow::OnUpdate() {
    _tipsTimer += static_cast<float>(Clock::DeltaTime());
    if (_tipsTimer < TipsSeconds) return;
    _tipsTimer = 0;
    SetTipsText();
}

// The picture itself is dropped here; what counts is that it has been loaded by the time the
// window asks for it.
static Task<> FetchBackground() {
    co_await AsyncLoadWindow::LoadBackground();
}
REGISTER(SceneChange{SceneChange::BeforeLoadingScreen, FetchBackground});

}  // namespace Game

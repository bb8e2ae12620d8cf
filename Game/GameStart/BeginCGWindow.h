// The opening story: seven drawn pages with subtitles, one after the other. Opened with a Callback that leads on into
// the game; it stays open until the scene changes. Whoever knows the story touches the screen and may skip it.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class SceneObject;
class UIHolder;
class UIText;
}  // namespace Engine

namespace Game {

class BeginCGWindow : public Window<Callback>, public IClosableWindow {
public:
    Task<> Initialize(Callback data) override;
    void CloseWindow() override { OnSkipButtonClick(); }

protected:
    void OnDispose() override;

private:
    void InitUi();
    void PlayNextCg();
    void ShowTextDes(int page);
    void FadeText(Handle<UIText> text, float alpha, float seconds);
    void OnSkipButtonClick();
    void CgEnd();
    void GoOn();

    Handle<UIText> _desText, _textEnding;
    Handle<UIObject> _btnSkip;
    Handle<UIHolder> _wrapper;  // the page that is shown
    std::vector<Handle<SceneObject>> _gos;
    size_t _curCgNum = 0;  // the next page
    Callback _endCallBack;
    bool _hasEnded = false;

    WINDOW(BeginCGWindow)
};

}  // namespace Game

/*
 * Plays the story as a chain: InitUi starts the first page, and the end of each page's animation
 * calls PlayNextCg for the next, until none is left. Initialize loads the pages beforehand, so
 * there is no loading between them. A page plans its own subtitles with timers when it starts. The
 * last page and a skip both end in CgEnd, which plays the closing transition once, and GoOn then
 * hands over to a dialogue or to the callback.
 */
#include "Game/GameStart/BeginCGWindow.h"

#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/GameStart/GameStartMessages.h"

namespace Game {

UI_CLASS(BeginCGWindow);

namespace {

constexpr int CgNum = 7;
constexpr float FadeSeconds = 0.1f;

// Seconds from the beginning of the page.
struct Subtitle {
    // Counted from 0, so page 0 is BeginCG_1.prefab and page 6 is BeginCG_7.prefab.
    int Page;
    float From, Until;
    const char* Key;
    float FadeIn = FadeSeconds;
    bool IsEnding = false;
};
// Subtitles of one page that share a text field must not overlap. On page 0 the first starts to
// fade at 4 and is gone 0.1 later, at 4.1, just when the second begins.
constexpr Subtitle Subtitles[] = {
    {0, 0, 4, "CG_SUBTITLE_1"},
    {0, 4.1f, 6.4f, "CG_SUBTITLE_2"},
    {1, 1.3f, 4, "CG_SUBTITLE_3"},
    {2, 0, 3.3f, "CG_SUBTITLE_4"},
    {3, 0, 3.4f, "CG_SUBTITLE_5", 0.2f},
    {3, 3.5f, 8, "CG_SUBTITLE_6"},
    {5, 3.8f, 9.2f, "CG_SUBTITLE_8"},
    {6, 0, 3.4f, "CG_SUBTITLE_9"},
    {6, 3.5f, 6, "CG_SUBTITLE_10", FadeSeconds, true},
};

}  // namespace

Task<> BeginCGWindow::Initialize(Callback data) {
    _endCallBack = std::move(data);
    if (BGMManager::IsPlaced()) {
        std::string music = BGMManager::Instance()->Data->GetBgmAssetPathByEnum(Bgm::CGMusic);
        co_await AssetsManager::Instance().LoadAssetAsync<AudioClip>(music);
    }
    for (int i = 1; i <= CgNum; ++i) {
        std::string address = Format("Assets/Game/GameStart/BeginCG/Prefab/BeginCG_{0}.prefab", i);
        Handle<SceneObject> page = co_await AssetsManager::Instance().LoadAndInstanceAsync(address);
        page->SetActive(false);
        _gos.push_back(page);
    }
    InitUi();
    Messages().DispatchMessage(MessageKey::BeginCGWindow_Open);
}

void BeginCGWindow::OnDispose() {
    for (const auto& page : _gos)
        if (page) page->Destroy();
    UIWindowView::OnDispose();
}

void BeginCGWindow::InitUi() {
    Handle<UIComponent> content = Content();
    _desText = content->Need<UIText>("TextDes");
    _textEnding = content->Need<UIText>("TextEnding");
    _btnSkip = content->Need("BtnSkip");
    Handle<UIGraph> graph = content->Need<UIGraph>("Graph");
    _wrapper = new UIHolder;
    graph->SetContent(_wrapper);

    _btnSkip->SetVisible(false);
    _btnSkip->OnClick.Add(this, &BeginCGWindow::OnSkipButtonClick);
    Handle<UIObject> mask = content->Need("BlackMask");
    // The first touch shows the skip button and takes this handler away, so a later touch can't
    // bring the button back after a skip has hidden it.
    mask->OnClick.Add(this, [this, mask] {
        mask->OnClick.Clear();
        _btnSkip->SetVisible(true);
    });
    _desText->SetAlpha(0);
    _textEnding->SetAlpha(0);
    PlayNextCg();
    BGMSwitcher::FadeIn(Bgm::CGMusic, 3);
}

void BeginCGWindow::PlayNextCg() {
    if (_curCgNum >= _gos.size()) {
        CgEnd();
        return;
    }
    Handle<SceneObject> page = _gos[_curCgNum];
    // In the middle of its place, and as large as the place on screens with bars.
    Vec2 place = _wrapper->Host()->Size() / 2, units = _wrapper->Units();
    // The height is negated because the interface counts downwards and the page's position
    // upwards. A host of 1000 by 600 with 100 units each way has its middle at (500, 300), which
    // gives (5, -3).
    page->SetLocalPosition({place.X / units.X, -place.Y / units.Y});
    page->SetLocalScale(page->LocalScale() / System().GetScaling());
    page->SetActive(true);
    _wrapper->SetTarget(page);  // the page before it goes
    // Passes the index of this page and moves on to the next, before the animation's end can ask
    // for it.
    ShowTextDes(static_cast<int>(_curCgNum++));
    page->GetInChildren<SkeletalAnimation>()->PlaySkeletonAnim("Show", false, [this] { PlayNextCg(); });
}

void BeginCGWindow::ShowTextDes(int page) {
    for (const Subtitle& subtitle : Subtitles) {
        if (subtitle.Page != page) continue;
        Handle<UIText> text = subtitle.IsEnding ? _textEnding : _desText;
        Common::DelayCallLinkObj(*this, subtitle.From, [=, this] {
            std::string words = StringUtils::GetLocalizedString(subtitle.Key);
            if (subtitle.IsEnding)
                text->SetVar("Des", words).ApplyVars();
            else
                text->SetText(words);
            FadeText(text, 1, subtitle.FadeIn);
        });
        Common::DelayCallLinkObj(*this, subtitle.Until, [=, this] { FadeText(text, 0, FadeSeconds); });
    }
}

void BeginCGWindow::FadeText(Handle<UIText> text, float alpha, float seconds) {
    // Starts from the present alpha, so the text doesn't jump if it is already partly visible.
    Tween::FromTo<float>(text.Life(), text->Alpha(), alpha, seconds, [text](float now) { text->SetAlpha(now); });
}

// The back key gets here too, through CloseWindow, even while the button is still hidden.
void BeginCGWindow::OnSkipButtonClick() {
    _btnSkip->SetVisible(false);
    CgEnd();
}

// The pages go on behind a skip until the scene changes, and may reach their own end before that.
void BeginCGWindow::CgEnd() {
    if (std::exchange(_hasEnded, true)) return;
    Content()->Transition("End").Play([this] { GoOn(); });
}

void BeginCGWindow::GoOn() {
    // If a dialogue is triggered, it has been given the callback, and calling it here as well
    // would lead on a second time.
    if (DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::BeginCGEnd>({}, _endCallBack)) return;
    if (_endCallBack) _endCallBack();
}

}  // namespace Game

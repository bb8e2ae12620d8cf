/*
 * Lets the player try skins on a piece of furniture and take one for nothing, for money or for an
 * advert. A tap goes through Choose, which stores the skin with the price shown and previews it;
 * Accept settles that price and passes the skin to End. End and OnDispose both go through Answer,
 * which empties the callback before calling it, so the opener hears once. During the guide's
 * lesson, Teach narrows what can be seen.
 */
#include "Game/Decoration/ChangeDecorateWindow.h"

#include <utility>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/GuideView.h"
#include "Game/Guide/Lessons.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(ChangeDecorateWindow);

static constexpr AdPlacement Advert = AdPlacement::RewardedVideoHomeUnlockItem;

REGISTER(GuideCondition{{Lessons::HomeChange}, [] {
                            constexpr int Enough = 3;  // that one of them may be changed
                            return Profile<DecorationTaskProfile>()->GetFinishedTaskCountOnCity() >= Enough;
                        }});

Task<> ChangeDecorateWindow::Initialize(ChangeDecorateWindowData data) {
    _data = std::move(data);
    _entry = Config<DecorationConfig>().QueryById(_data.Piece);
    // IconUrlByIndex points into this package, so it has to be loaded before the cells set their
    // icons.
    co_await ToolkitUtils::AddPackage("UI/", Format("DecorateIconRes_{0}Package", _entry->CityId));
    Content()->Need<CommonCurrencyHudComponent>("CompHud")->SetData(std::vector<int>{_entry->PaidIn()});
    auto exit = Content()->Need<UIButton>("BaseNode/Btn_Exit");
    CloseWith(exit);
    Content()->Need("BaseNode/Btn_Ok")->OnClick.Add(this, [this] { Accept(); });

    auto skins = Content()->Need<UIList>("BaseNode/Skins");
    skins->SetRenderer([this](int skin, const Handle<UIObject>& cell) {
        cell->SetIcon(_entry->IconUrlByIndex(skin) + _data.SkinSuffix);
        cell->OnClick.Set(this, [this, skin] {
            Choose(skin);
            if (_lesson == Lesson::Skins) Teach(Lesson::Button);
        });
    });
    skins->SetCount(_entry->SkinCount());
    // The piece may wear something that isn't among its entry's skins; then the first skin is
    // selected and previewed at once.
    const int first = _entry->HasSkin(_data.SkinIndex) ? _data.SkinIndex : 0;
    skins->Select(first);
    Choose(first);
}

void ChangeDecorateWindow::OnShown() {
    Window::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    if (Guides().CheckGuideIsPlayingById(Lessons::HomeChoice)) Teach(Lesson::Skins);
}

// There is nothing to touch but what the hands point at: first the skins, then the button that takes one.
void ChangeDecorateWindow::Teach(Lesson part) {
    _lesson = part;
    for (const char* other : {"CompHud", "BaseNode/Btn_Exit"}) Content()->Need(other)->SetVisible(false);
    for (const char* later : {"BaseNode/Title", "BaseNode/Btn_Ok", "BaseNode/OkArrow"})
        Content()->Need(later)->SetVisible(part == Lesson::Button);
    auto skins = Content()->Need<UIList>("BaseNode/Skins");
    for (int i = 0; i < skins->ChildCount(); ++i)
        skins->ItemAt(i).As<UIComponent>()->Need("Arrow")->SetVisible(part == Lesson::Skins);
    if (part == Lesson::Skins) return;
    // Only the step from Skins to Button gets here; later taps find _lesson at Button and don't
    // call Teach.
    if (auto lesson = Windows().FindUIView<GuideView>()) lesson->PassDialog();
}

// What it costs

ChangeDecorateWindow::Price ChangeDecorateWindow::PriceOf(int skin) const {
    // Three ways to pay nothing: the opener says it is free, the skin's price is 0, or the player
    // has the skin already.
    if (_data.IsFree || _entry->Skins[static_cast<size_t>(skin)] == 0 ||
        Profile<DecorationProfile>()->CheckHasSkin(_entry->Id, skin))
        return Price::None;
    // A skin for 60 is offered for an advert only while ads are enabled and one is ready;
    // otherwise it costs the 60.
    const bool isOffered = !Profile<PlayerProfile>()->DisableAds && AdsProvider::Instance().IsRewardedAdReady(Advert);
    return isOffered ? Price::Advert : Price::Money;
}

void ChangeDecorateWindow::Choose(int skin) {
    _chosen = skin;
    _offer = PriceOf(skin);
    auto cost = Content()->Need<UIComponent>("BaseNode/CostPanel");
    cost->SetVisible(_offer != Price::None);
    cost->SelectPage("ShowAds", _offer == Price::Advert ? "yes" : "no");
    cost->Need("ImgCurrency")->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", _entry->PaidIn()));
    cost->Need("TextPrice")->SetText(std::to_string(_entry->Skins[static_cast<size_t>(skin)]));
    if (_offer == Price::Advert) AdsProvider::TellOffered(Advert);
    if (_data.Preview) _data.Preview(skin);
}

// An offer may have lapsed since it was made; then the player first sees the new one.
void ChangeDecorateWindow::Accept() {
    if (IsClosing()) return;
    // Taking the current skin changes nothing, so it counts as closing. In the free case it goes
    // on, and the opener is told that skin.
    if (_chosen == _data.SkinIndex && !_data.IsFree) return CloseWindow();
    if (PriceOf(_chosen) != _offer) return Choose(_chosen);
    if (_offer == Price::Advert) {
        // The advert ends later: the handle tells whether the window is still there, and the
        // copied skin is the one the offer was for, whatever was tapped since.
        AdsProvider::Instance().ShowRewardedAd(Advert, [self = Handle(this), skin = _chosen] {
            if (self) self->End(skin);
        });
        return;
    }
    const int price = _entry->Skins[static_cast<size_t>(_chosen)];
    // Nothing is subtracted when there is no price; if the subtraction fails, the window stays
    // open and no answer is given.
    if (_offer == Price::None || Profile<CurrencyProfile>()->SubCurrencyNumById(_entry->PaidIn(), price, {ViewName()}))
        End(_chosen);
}

// The end

void ChangeDecorateWindow::CloseWindow() {
    End(std::nullopt);
}

void ChangeDecorateWindow::End(std::optional<int> skin) {
    if (IsClosing()) return;
    // Counts only a real change: not the skin it already had, nor a change away from
    // SkinIndex::Old.
    if (skin && *skin != _data.SkinIndex && _data.SkinIndex != SkinIndex::Old) Did(Deed::ChangedFurniture);
    Answer(skin);
    Close();
}

void ChangeDecorateWindow::Answer(std::optional<int> skin) {
    // Reset before the message goes out, so the lesson is completed once even if a handler leads
    // back here.
    if (std::exchange(_lesson, Lesson::None) != Lesson::None)
        Messages().DispatchMessage(MessageKey::Guide_TriggerComplete, Lessons::HomeChoice, Value());
    if (auto answer = std::exchange(_data.Answer, nullptr)) answer(skin);
}

void ChangeDecorateWindow::OnDispose() {  // a change of the scene, too
    // Does nothing after End, which has already answered; a window torn down in another way
    // answers none.
    Answer(std::nullopt);
    Window::OnDispose();
}

}  // namespace Game

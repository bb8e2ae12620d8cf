/*
 * Shows one award and moves it about. InitUI puts the item into its resting state and picks icon,
 * frame and name plate; the animations then make it appear with a glow and send it to the album
 * button or the book. The same item serves one award after another, so InitUI has to come before
 * each animation.
 */
#include "Game/Album/AlbumAwardItem.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(AlbumAwardItem);

static void FadeIn(const Handle<UIObject>& light) {
    light->SetAlpha(0);
    light->SetVisible(true);
    Tween::FromTo<float>(light.Life(), 0, 1, 0.3f, [light](float alpha) { light->SetAlpha(alpha); });
}

void ShowNamePlate(UIComponent& item, const AlbumEntry* entry) {
    // Without an entry there is no plate, and the text is hidden.
    const NamePlate plate = entry ? entry->NamePlate : NamePlate::None;
    Handle<UIObject> text = item.Need("TextName");
    text->SetVisible(plate != NamePlate::None);
    if (plate == NamePlate::None) return;
    text->SetText(Profile<PlayerProfile>()->PlayerName);
    item.SelectPage("Name", plate == NamePlate::Gold ? "gold" : "gray");
}

void AlbumAwardItem::Constructed() {
    _imageSpecialLight = Need("ImageSpecialLight");
    _imageNormalLight = Need("ImageNormalLight");
    _loaderAward = Need("LoaderAward");
}

void AlbumAwardItem::InitUI(int id) {
    // The last animation may have left the item small, faded or off to the side: the flight to the
    // button ends at scale 0.25 and alpha 0.6, the move to the book at alpha 0.
    SetScale(1);
    SetAlpha(1);
    Center();
    _imageSpecialLight->SetVisible(false);
    _imageNormalLight->SetVisible(false);
    const AlbumEntry* entry = Config<AlbumConfig>().QueryById(id);
    // An id without a row, such as that of the album itself, gets the icon that bears its number.
    _loaderAward->SetIcon(entry ? entry->IconUrl() : Format("ui://AlbumPackage/icon_{0}", id));
    _loaderAward->SetScale(entry ? entry->ImageScale : 1);
    Handle<UIObject> frame = Need("PicBg");
    frame->SetScale(entry ? entry->ImageScale : 1);
    frame->SetVisible(entry && entry->Type == AlbumType::Picture);
    ShowNamePlate(*this, entry);
}

void AlbumAwardItem::InfoPanelInitUI(int id) {
    constexpr float Photo = 1.84f, Thing = 1.4f;  // a photo's frame takes two thirds of the height
    constexpr float Raised = 216;                 // for the words below
    InitUI(id);
    // InitUI has just shown the frame for pictures alone, so its visibility tells a photo from a
    // thing.
    SetScale(Need("PicBg")->IsVisible() ? Photo : Thing);
    SetY(Y() - Raised);
    _imageNormalLight->SetAlpha(1);
    _imageNormalLight->SetVisible(true);
}

Task<> AlbumAwardItem::PlayShowNormalAwardAnimation() {
    SetVisible(true);
    Transition("Show").Play();
    co_await Seconds(0.2f);
    FadeIn(_imageNormalLight);
    // With the 0.2 seconds above, the award stands for 1.5 seconds before the caller goes on.
    co_await Seconds(1.3f);
}

Task<> AlbumAwardItem::PlayShowAlbumBookAnimation() {
    SetVisible(true);
    Transition("Show").Play();
    co_await Seconds(0.33f);
    FadeIn(_imageSpecialLight);
    // One turn in eight seconds, without end and not awaited; MoveToAlbumButton stops it.
    Tween::FromTo<float>(_imageSpecialLight.Life(), 0, 360, 8,
                         [light = _imageSpecialLight](float degrees) { light->SetRotation(degrees); })
        .SetEase(Ease::Linear)
        .SetLoops(-1);
}

Task<> AlbumAwardItem::PlayMoveToLeftBookAnimation() {
    constexpr float BookX = 200;
    co_await PlayShowNormalAwardAnimation();
    _imageNormalLight->SetVisible(false);
    // Not awaited: at 0.3 seconds it is over before the 0.4 second move below.
    Tween::FromTo<float>(*this, 1, 0, 0.3f, [this](float alpha) { SetAlpha(alpha); });
    co_await Tween::FromTo<float>(*this, X(), BookX, 0.4f, [this](float x) { SetX(x); }).WaitForEnd();
    SetVisible(false);
    PlaySound(SoundEffect::AlbumAward);
}

Task<> AlbumAwardItem::MoveToAlbumButton(Handle<UIObject> target, bool playAlbumButtonAnim) {
    constexpr float FlyTime = 0.6f, PopTime = 0.15f, PoppedSize = 1.3f;
    // Ends the endless turning and any fade still under way on this light.
    Tween::KillAllOf(_imageSpecialLight.Life());
    _imageSpecialLight->SetVisible(false);
    _imageNormalLight->SetVisible(false);
    if (!target) {
        SetVisible(false);
        co_return;
    }
    // The target's centre in the parent's coordinates, less half of this item's size, so that the
    // centres meet and not the corners.
    const Vec2 begin = Position(), end = target->ToOther(target->Size() / 2, *Parent()) - Size() / 2;
    // The middle point bends the path. From (100, 100) to (500, 900) it is (400, 420): three
    // quarters of the way across, but only two fifths of the way down.
    const SmoothPath path({begin, end - (end - begin) * Vec2{0.25f, 0.6f}, end});
    auto fly =
        Tween::FromTo<float>(*this, 0, 1, FlyTime, [this, path](float share) { SetPosition(path.At(share).XY()); });
    fly.SetEase(Ease::SineIn);
    Tween::FromTo<float>(*this, 0, 1, FlyTime, [this](float share) {
        SetAlpha(Lerp(1.0f, 0.6f, share));
        SetScale(Lerp(1.0f, 0.25f, share));
    }).SetEase(Ease::Linear);
    co_await fly.WaitForEnd();
    SetVisible(false);
    PlaySound(SoundEffect::AlbumAward);
    // The button may have gone during the flight, so it is checked once more.
    if (!playAlbumButtonAnim || !target) co_return;
    // The pop is relative to the button's own scale: one that rests at 0.8 grows to 1.04.
    const Vec2 rest = target->Scale();
    co_await Tween::FromTo<Vec2>(target.Life(), rest, rest * PoppedSize, PopTime,
                                 [target](Vec2 scale) { target->SetScale(scale); })
        .SetLoops(2, true)
        .WaitForEnd();
}

}  // namespace Game

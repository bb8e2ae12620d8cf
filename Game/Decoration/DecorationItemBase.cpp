/*
 * Shows one piece of furniture as the save records it and lets the player give it another skin. A
 * long press runs Redecorate: ChooseSkin opens the window and tries skins on the object, and a
 * chosen one goes on to SaveSkin, which writes the save first and then plays the effect. Both ways
 * end in RefreshDisplay, which brings the object back to what is saved. The two subclasses change
 * how a skin is shown and how it arrives, while choosing and saving stay here.
 */
#include "Game/Decoration/DecorationItemBase.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Guard.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/HomeCamera.h"

namespace Game {

REGISTER_CLASS(DecorationItemBase);
REGISTER_CLASS(SkeletonDecorationItem);
REGISTER_CLASS(TileDecorationItem);

void DecorationItemBase::OnCreate() {
    TouchItemBase::OnCreate();
    _look = GetObject().Find("Look");
    _rubbish = GetObject().Find("Rubbish");
}

// As the save has it

const DecorationEntry* DecorationItemBase::Entry() const {
    return Config<DecorationConfig>().QueryById(Id);
}

// A piece that the table calls broken stays so, whatever the save says. Without a saved item it
// has the old look, -1.
int DecorationItemBase::CurSkinIndex() const {
    if (Entry() && Entry()->DefBroken) return SkinIndex::Broken;
    auto saved = Profile<DecorationProfile>()->GetDecorationItemById(Id);
    return saved ? saved->SkinIndex : SkinIndex::Old;
}

bool DecorationItemBase::Display() const {
    return Profile<DecorationProfile>()->GetDecorationItemById(Id) || (Entry() && Entry()->DefDisplay);
}

// Searches from the last task backwards, so a later task counts even when an earlier one is still
// open. With three tasks of which the second is done, the distance to rend is 2 and the suffix
// "_3"; with none done it is 0, which gives "_1".
std::string DecorationItemBase::GetAnimSuffix() const {
    if (SkinWithTask.empty()) return {};
    auto last = std::find_if(SkinWithTask.rbegin(), SkinWithTask.rend(),
                             [](int task) { return Profile<DecorationTaskProfile>()->IsDone(task); });
    return "_" + std::to_string(SkinWithTask.rend() - last + 1);
}

// A piece that stands there only through DefDisplay has no saved item yet, so it can't be changed.
bool DecorationItemBase::CanInteract() const {
    auto saved = Profile<DecorationProfile>()->GetDecorationItemById(Id);
    return saved && saved->IsCanClick && Entry() && Entry()->AllowPress;
}

// The collider follows the look, so a piece that isn't there yet can't be touched. The picture
// loads on its own and may come after this has returned.
void DecorationItemBase::RefreshDisplay() {
    const bool isThere = Display();
    TrySetActive(_look, isThere);
    TrySetActive(_rubbish, !Profile<DecorationProfile>()->CheckHasClearDecorationById(Id));
    if (Handle<Collider> collider = GetObject().Get<Collider>()) collider->SetEnabled(isThere);
    if (isThere && _look) ChangeSkin(CurSkinIndex()).Detach();
}

// What a story breaks has no picture of its own: the last one hangs crooked and has lost its colours.
Task<> DecorationItemBase::ChangeSkin(int index) {
    // Each call takes a number before it loads. If skin 1 gets number 5 and skin 2 gets 6 while
    // the first still loads, the first finds 6 in _changes and leaves the renderer alone.
    const int change = ++_changes;
    if (!Entry() || !_look) co_return;
    const bool isBroken = index == SkinIndex::BrokenByStory;
    if (isBroken) index = Profile<DecorationProfile>()->LastWholeSkin(Id);
    auto picture = co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(Entry()->PictureOf(index));
    if (change != _changes) co_return;
    auto renderer = _look->Get<SpriteRenderer>();
    renderer->Sprite = picture;
    renderer->Tint = isBroken ? Color{0.72f, 0.66f, 0.7f, 1} : White;
    _look->SetLocalRotation({0, 0, isBroken && !Entry()->DefDisplay ? -7.0f : 0.0f});  // walls and floors stay straight
    // A skin tried on while the piece shines changes the picture under the material, so Region has
    // to follow it.
    if (renderer->Material && picture) {
        const Rect part = picture->Uv();
        renderer->Material->Values["Region"] = {part.X, part.Y, part.Width, part.Height};
    }
    _look->SetActive(true);
}

// Works through the material and leaves Tint to ChangeSkin, which uses it for broken pieces. Each
// call makes its own material, so two pieces never share one.
void DecorationItemBase::Shine(bool isChosen) {
    if (!_look) return;
    auto shine = std::make_shared<Material>("FlowLight");
    shine->Values = {{"ShineColor", {1, 1, 0.9f, 0.25f}}, {"SecondsBetween", {1.8f}}};
    _look->Get<SpriteRenderer>()->Material = isChosen ? shine : nullptr;
}

// What the player does with it

void DecorationItemBase::OnHeldDown() {
    if (CanInteract()) Redecorate().Detach();
}

void DecorationItemBase::OnTapped() {
    const bool stays = Entry() && Entry()->DefBroken;
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedText(CanInteract() ? "HOME_HOLD"
                                                           : stays       ? "HOME_TENANT"
                                                                         : "TIPS_MISSION_UNLOCK"));
}

Task<> DecorationItemBase::Redecorate() {
    if (const std::optional<int> skin = co_await ChooseSkin(false)) co_await SaveSkin(*skin);
}

// Ends with the chosen skin but saves nothing; that is left to the caller. The guards run
// backwards at the end: the shine goes out first, then the cancel message is sent, then the
// close-up ends.
Task<std::optional<int>> DecorationItemBase::ChooseSkin(bool isFree) {
    constexpr float Smallest = 3.2f, Largest = 4.6f;  // half a picture
    constexpr float AboveMiddle = 0.42f;              // the window lies below
    // A piece 5 high gives 4; one of 3 would give 2.4 and is raised to 3.2, one of 7 would give
    // 5.6 and is held at 4.6. With 4 the camera aims 1.68 below the piece, which puts it above the
    // window.
    const float size = std::clamp(Size().Y * 0.8f, Smallest, Largest);
    TouchHold hold;
    CloseUp closeUp(GetObject().Position() - Vec3{0, AboveMiddle * size}, size);
    Messages().DispatchMessage(MessageKey::Decoration_SelectDecorationItem, Handle(this));
    AtScopeEnd chosen([] { Messages().DispatchMessage(MessageKey::Decoration_CancelSelectDecoration); });
    co_await Seconds(0.6f);
    hold.Release();
    Shine(true);
    AtScopeEnd still([self = Handle(this)] {
        if (self) self->Shine(false);
    });

    Task<std::optional<int>> choice;
    {
        // This local source goes at the end of the block, before the wait for the choice. The copy
        // inside Answer is what completes it.
        TaskSource<std::optional<int>> answer;
        choice = answer.GetTask();
        co_await Windows().Open<ChangeDecorateWindow>(
            {.Piece = Id,
             .SkinIndex = CurSkinIndex(),
             .SkinSuffix = GetAnimSuffix(),
             .IsFree = isFree,
             .Preview =
                 [self = Handle(this)](int skin) {
                     if (self) self->ChangeSkin(skin).Detach();
                 },
             .Answer = [answer](std::optional<int> skin) { answer.Set(skin); }});
    }
    const std::optional<int> skin = co_await choice;
    // The previews changed only the renderer, so leaving without a choice must bring the saved
    // skin back.
    if (!skin) RefreshDisplay();
    co_return skin;
}

// How it changes

Task<> DecorationItemBase::SaveSkin(int index) {
    // Must be read before the save is updated, since CurSkinIndex answers from the save and would
    // give the new skin afterwards.
    const int before = Display() ? CurSkinIndex() : SkinIndex::Old;
    Profile<DecorationProfile>()->UpdateDecorationItem(Id, index, true);
    StoreAtFrameEnd();  // he may have watched an advert for it
    TouchHold hold;
    PlaySound(SoundEffect::ChangeFurnitureSkin);
    for (const auto& other : OccludeItem) TrySetActive(other, false);
    // Works on a copy of the list, so the same objects come back that were hidden, even if
    // OccludeItem changes during the effect.
    AtScopeEnd back([others = OccludeItem] {
        for (const auto& other : others) TrySetActive(other, true);
    });
    co_await ShowReplaceEffect(before);
    RefreshDisplay();
}

Vec2 DecorationItemBase::Size() const {
    const auto box = GetObject().Get<BoxCollider>();
    return box ? box->Size : Vec2{};
}

// Ends as soon as the cloud is there, not when it has settled, so the caller's next tween runs
// inside it. A piece 3 wide gets scale 1; one of 6 would get 2 and is held at 1.6.
Task<> DecorationItemBase::RaiseDust() {
    Handle<SceneObject> dust = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Decoration/Effects/DecorationReplaceEffect.prefab", Owner());
    if (!dust) co_return;
    dust->SetLocalScale(std::clamp(Size().X / 3, 0.8f, 1.6f));
    dust->DestroyAfter(1.5f);
}

// It comes out of a cloud of dust, a little too large at first.
Task<> DecorationItemBase::ShowReplaceEffect(int) {
    if (!_look) co_return;
    // The save already has the new skin here, so this loads the new picture before the dust rises.
    co_await ChangeSkin(CurSkinIndex());
    co_await RaiseDust();
    co_await Tween::FromTo<float>(_look.Life(), 0.7f, 1, 0.5f,
                                  [look = _look](float size) { look->SetLocalScale(size); })
        .SetEase(Ease::BackOut)
        .WaitForEnd();
}

// It doesn't want to go at first.
Task<> DecorationItemBase::ShowClearEffect() {
    if (!_rubbish) co_return;
    const Vec3 place = _rubbish->LocalPosition();
    // Three full swings of the sine begin and end at 0, so the heap is back at its place when it
    // starts to fade.
    co_await Tween::FromTo<float>(_rubbish.Life(), 0, 3, 0.4f, [rubbish = _rubbish, place](float swings) {
        rubbish->SetLocalPosition(place + Vec3{0.09f * std::sin(swings * 2 * Pi), 0});
    }).WaitForEnd();
    PlaySound(SoundEffect::Disappeared);
    co_await RaiseDust();
    std::vector<Handle<SpriteRenderer>> heap = _rubbish->GetAllInChildren<SpriteRenderer>();
    co_await Tween::FromTo<float>(_rubbish.Life(), 1, 0, 0.35f, [heap, rubbish = _rubbish](float share) {
        rubbish->SetLocalScale(0.5f + share / 2);
        for (const auto& piece : heap) piece->Tint = White.WithAlpha(share);
    }).WaitForEnd();
    TrySetActive(_rubbish, false);
}

// What moves

Task<> SkeletonDecorationItem::ChangeSkin(int index) {
    if (!Look()) co_return;
    Look()->SetActive(true);
    Look()->Get<SkeletalAnimation>()->TryPlaySkeletonAnim("idle_" + std::to_string(index) + GetAnimSuffix(), true);
}

void SkeletonDecorationItem::Shine(bool isChosen) {
    // The old tween has to stop before the scale is set back, or it would go on changing it; a
    // killed one may leave the piece at 1.03.
    _breath.Kill();
    if (!Look()) return;
    Look()->SetLocalScale(1);
    if (isChosen)
        _breath = Tween::FromTo<float>(Look().Life(), 1, 1.05f, 0.5f, [look = Look()](float size) {
                      look->SetLocalScale(size);
                  }).SetLoops(-1, true);
}

// Ends with the building animation; RefreshDisplay in SaveSkin then starts the idle one.
Task<> SkeletonDecorationItem::ShowReplaceEffect(int) {
    if (!Look()) co_return;
    Look()->SetActive(true);
    co_await PlayAndWait(Look()->Get<SkeletalAnimation>(),
                         "building_" + std::to_string(CurSkinIndex()) + GetAnimSuffix());
}

// What is laid: one strip after the other covers what was there
Task<> TileDecorationItem::ShowReplaceEffect(int before) {
    constexpr int Strips = 10;
    if (!Look()) co_return;
    // The new skin is put on only to get hold of its picture. Then the one before returns, so that
    // the strips have something to cover.
    co_await ChangeSkin(CurSkinIndex());
    auto renderer = Look()->Get<SpriteRenderer>();
    const std::shared_ptr<Sprite> whole = renderer->Sprite;
    co_await ChangeSkin(before);
    if (!whole) co_return;
    Handle<SceneObject> strips = SceneObject::Create("Strips", Owner());
    AtScopeEnd laid([strips] {
        if (strips) strips->Destroy();
    });
    const float width = whole->Region.Width / Strips, unit = whole->PixelsPerUnit;
    for (int i = 0; i < Strips; ++i) {
        auto part = std::make_shared<Sprite>(*whole);
        part->Region = {whole->Region.X + width * static_cast<float>(i), whole->Region.Y, width, whole->Region.Height};
        // The copied trim values describe the whole picture and don't fit a tenth of it.
        part->UntrimmedSize = part->TrimOffset = {};
        Handle<SceneObject> strip = SceneObject::Create("Strip", strips);
        // Places the middle of each strip around the middle of the piece. A picture of 1000 pixels
        // at 100 to the unit has strips 1 wide, from -4.5 for the first to 4.5 for the last.
        const Vec3 place{(static_cast<float>(i) + 0.5f) * width / unit - whole->Region.Width / unit / 2, 0};
        auto look = strip->Add<SpriteRenderer>();
        look->Sprite = part;
        look->SortingOrder = renderer->SortingOrder;
        Tween::FromTo<float>(strip.Life(), 0, 1, 0.25f, [strip, place, look](float share) {
            strip->SetLocalPosition(place + Vec3{0, (1 - share) * 0.5f});
            look->Tint = White.WithAlpha(share);
        });
        // The next strip starts while this one still falls for 0.25 seconds. After the last, the
        // wait below lets it land: 0.85 seconds in all.
        co_await Seconds(0.06f);
    }
    co_await Seconds(0.25f);
    // The whole new picture must lie underneath before the guard takes the strips away, or the old
    // one would show again.
    co_await ChangeSkin(CurSkinIndex());
}

}  // namespace Game

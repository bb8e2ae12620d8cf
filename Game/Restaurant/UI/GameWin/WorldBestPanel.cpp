/*
 * Shows a record card that can first stand as a small badge of the previous best player, then
 * grows to full size for the present player and shrinks to a badge again on a tap. Initialize has
 * to come first: it stores the window and the new record and puts the texts into their hidden
 * state. InitWorldBestPlayer fills the badge, ShowEffect plays the celebration and then arms the
 * tap that calls Close. The number on display is kept between these steps, so the count starts
 * from what the badge showed. The tweens and waits take no time once the window is skipping.
 */
#include "Game/Restaurant/UI/GameWin/WorldBestPanel.h"

#include <string>

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(WorldBestPanel);

// Used both for the first badge and for the end of Close, so the card returns to the same size.
static constexpr float BadgeSize = 0.3f;

void WorldBestPanel::Constructed() {
    _rootNode = Need<UIComponent>("RootNode");
    _mask = Need("Mask");
    // The panel's own title. The card has another object named TextTitle, which is looked up
    // through _rootNode where it is needed.
    _textTitle = Need("TextTitle");
    _textContinue = Need("TextContinue");
    _textName = _rootNode->Need("TextName");
    _textRecord = _rootNode->Need("TextRecord");
    _imgTip = _rootNode->Need("Tips");
}

void WorldBestPanel::Initialize(int levelRecord, Handle<GameWinWindow> window) {
    _gameWinWindow = window;
    _levelRecord = levelRecord;
    for (const Handle<UIObject>& hidden : {_imgTip, _textName, _rootNode->Need("BgRoot"), _textContinue})
        hidden->SetVisible(false);
    for (const Handle<UIObject>& small : {_textTitle, _rootNode->Need("TextTitle"), _textName}) small->SetScale(0);
    _mask->SetAlpha(0);
    _textName->SetText("");
    // No width but full height, so that Celebrate can unroll the number sideways.
    _textRecord->SetScale({0, 1});
    _textRecord->SetAlpha(0);
    // The count starts from 0 unless InitWorldBestPlayer puts an earlier record in its place.
    ShowRecord(0);
    _avatar = CommonAvatarItem::CreateInstance();
    // Loading starts now and is not awaited; the avatar gets its place on the card only in
    // Celebrate.
    if (_avatar) _avatar->SetSelfAvatar(true).Detach();
}

Task<> WorldBestPanel::InitWorldBestPlayer(GetLevelRecordResult data) {
    SetVisible(true);
    _lastAvatar = CommonAvatarItem::CreateInstance();
    if (_lastAvatar) _lastAvatar->SetAvatar(data.UserId, data.AvatarUrl).Detach();
    ShowAvatar(_lastAvatar, "LastAvatarNode");
    _textName->SetText(data.DisplayName);
    ShowRecord(data.LevelRecord);
    // Takes back the zero scale and alpha that Initialize gave these two, so it has to run after
    // it.
    for (const Handle<UIObject>& text : {_textName, _textRecord}) {
        text->SetScale(1);
        text->SetAlpha(1);
    }
    _textName->SetVisible(true);
    _imgTip->SetVisible(true);
    _rootNode->SetScale(BadgeSize);
    _rootNode->SetPosition(BadgePlace());
    Handle<SceneObject> laurel = co_await ShowBackground();
    if (laurel) FindComponentInPath<SkeletalAnimation>(laurel, "Skeleton")->PlaySkeletonAnim("done", false);
}

void WorldBestPanel::ShowAvatar(Handle<CommonAvatarItem> avatar, const char* place) {
    if (!avatar) return;
    avatar->SetParent(_rootNode->Need(place));
    avatar->SetVisible(true);
}

Task<Handle<SceneObject>> WorldBestPanel::ShowBackground() {
    Handle<UIObject> place = _rootNode->Need("BgRoot");
    place->SetVisible(true);
    return UIHolder::Put("Assets/Game/Effect/RestaurantEffect/prefab/UI_WorldBest.txt", place);
}

// Takes half of the card's size off the marker's position: a marker at (600, 300) and a card of
// 400 by 200 give (400, 200).
Vec2 WorldBestPanel::BadgePlace() const {
    return Need("FinalPos")->Position() - _rootNode->Size() / 2;
}

// Motions

float WorldBestPanel::Duration(float seconds) const {
    // Without a window there is nobody to skip, and motions keep their full length.
    return _gameWinWindow && _gameWinWindow->IsSkipAnimation ? 0 : seconds;
}

// Sets the starting scale at once, before the tween's first step, so the object does not appear at
// its old size. The tween is already running when it is returned; the caller may await it or let
// it go.
Tween WorldBestPanel::Scale(Handle<UIObject> object, float from, float to, float seconds, Ease ease) const {
    object->SetVisible(true);
    object->SetScale(from);
    return Tween::FromTo<float>(object.Life(), from, to, Duration(seconds),
                                [object](float scale) { object->SetScale(scale); })
        .SetEase(ease);
}

// Unlike Scale it starts from the present value, so a fade does not jump.
Tween WorldBestPanel::Fade(Handle<UIObject> object, float to, float seconds) const {
    return Tween::FromTo<float>(object.Life(), object->Alpha(), to, Duration(seconds),
                                [object](float alpha) { object->SetAlpha(alpha); });
}

void WorldBestPanel::ShowRecord(int record) {
    _shownRecord = record;
    _textRecord->SetText(std::to_string(record));
}

// The celebration

Task<> WorldBestPanel::ShowEffect() {
    // Stays true after a successful celebration until Close has finished; a failure clears it here
    // and passes the error on to the caller.
    IsShowing = true;
    try {
        co_await Celebrate();
    } catch (...) {
        IsShowing = false;  // the window waits for it
        throw;
    }
    _textContinue->SetVisible(true);
    // Armed only after the whole celebration, so an earlier tap can't shrink the card halfway.
    OnClick.Set(this, [this] { Close().Detach(); });
}

Task<> WorldBestPanel::Celebrate() {
    SetVisible(true);
    _rootNode->SetScale(1);
    _rootNode->Center();
    Fade(_mask, 1, 0.1f);
    PlaySound(SoundEffect::NewRecord);
    Handle<SceneObject> laurel = co_await ShowBackground();
    co_await Seconds(Duration(1.1f));

    Fade(_textRecord, 1, 0.2f);
    // Starts from the present width: 0 after Initialize alone, but already 1 if the badge was
    // shown, in which case nothing moves.
    Tween::FromTo<float>(_textRecord.Life(), _textRecord->Scale().X, 1, Duration(0.2f),
                         [text = _textRecord](float width) { text->SetScale({width, 1}); });
    co_await Scale(_rootNode->Need("TextTitle"), 0, 1, 0.1f).WaitForEnd();

    ShowAvatar(_avatar, "AvatarNode");
    if (_lastAvatar) _lastAvatar->SetVisible(false);
    // Takes 0.4 seconds beside the two waits below, 0.5 together, so the avatar has landed before
    // the title drops in.
    Scale(_rootNode->Need("AvatarNode"), 2.5f, 1, 0.4f, Ease::BounceOut);
    co_await Seconds(Duration(0.3f));
    if (laurel) TrySetActive(laurel->Find("effect2"), true);
    co_await Seconds(Duration(0.2f));
    co_await Scale(_textTitle, 2.5f, 1, 0.4f, Ease::BounceOut).WaitForEnd();

    // The former player's name, if there was one, stands until this moment.
    _textName->SetText(Profile<PlayerProfile>()->GetPlayerName());
    Scale(_textName, 2.5f, 1, 0.4f, Ease::BounceOut);
    co_await Scale(_imgTip, 1, 2, 0.1f).WaitForEnd();
    // The tip has just grown to 2 and stays there, so the shake is added to 2 and not to 1.
    Shake(_imgTip.Life(), Duration(0.3f), 1, 10, 90, [tip = _imgTip](Vec3 by) { tip->SetScale(Vec2{2, 2} + by.XY()); });
    // Counts for 0.4 seconds, just as long as the two scalings below, so the number swells and
    // settles while it runs. From 120 to 150 it slows down towards the end.
    Tween::FromTo<int>(_textRecord.Life(), _shownRecord, _levelRecord, Duration(0.4f), [this](int record) {
        ShowRecord(record);
    }).SetEase(Ease::QuartOut);
    co_await Scale(_textRecord, 1, 2, 0.2f).WaitForEnd();
    co_await Scale(_textRecord, 2, 1, 0.2f).WaitForEnd();
}

Task<> WorldBestPanel::Close() {
    // Removed first, so a second tap during the motion does not start another closing.
    OnClick.Clear();
    Scale(_rootNode, 1, BadgeSize, 0.3f);
    Fade(_mask, 0, 0.1f);
    _textTitle->SetVisible(false);
    _textContinue->SetVisible(false);
    // The move is the longest of the three motions and the only one awaited, so IsShowing falls
    // after the shrinking and the fade have had their time.
    co_await Tween::FromTo<Vec2>(_rootNode.Life(), _rootNode->Position(), BadgePlace(), Duration(0.4f),
                                 [card = _rootNode](Vec2 place) { card->SetPosition(place); })
        .WaitForEnd();
    IsShowing = false;
}

}  // namespace Game

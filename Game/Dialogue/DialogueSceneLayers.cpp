/*
 * Holds the layers of a story scene around the actors: backgrounds, illustrations, animations,
 * items, the letter bars, the black screen and the phone. Those with an asset follow one path:
 * Show finds its address or loads its object, waits, and then puts it in place and makes the layer
 * visible, while Hide takes the layer away, in many cases with a motion that switches it off at
 * its end. Background, illustration, animation and item bubble count their calls in _request. Both
 * Show and Hide raise it, so a load that comes back to another number is dropped.
 */
#include "Game/Dialogue/DialogueSceneLayers.h"

#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueBackgroundConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Dialogue/DialogueMotion.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(DialogueBackgroundCtrl);
UI_CLASS(DialogueIllustrationCtrl);
UI_CLASS(DialogueAnimationCtrl);
UI_CLASS(DialogueItemBubbleCtrl);
UI_CLASS(DialogueLetterCtrl);
UI_CLASS(DialogueBlackScreenSpreadCtrl);
UI_CLASS(DialoguePhoneCtrl);
UI_CLASS(DialoguePhoneBackgroundCtrl);
namespace {

// The number behind the first underscore: 35001 of "RestaurantBG_35001".
int NumberIn(const std::string& assetName) {
    // Only the part up to the next underscore is read, so a further ending after the number does
    // no harm.
    std::vector<std::string_view> parts = SplitAt(assetName, '_');
    auto number = parts.size() > 1 ? ReadInt64(parts[1]) : std::nullopt;
    if (!number) throw std::invalid_argument("The background " + assetName + " needs a number behind its first _");
    return static_cast<int>(*number);
}

Task<std::string> PictureOf(std::string assetName) {
    return DialogueManager::Instance()->CreateAsset(std::move(assetName));
}

// What it held goes; a unit of the object is as many design units as its scale says.
void HostObject(const Handle<UIGraph>& graph, Handle<SceneObject> object, float scale, Vec2 position = {}) {
    auto* holder = new UIHolder(object);
    holder->SetUnits({1, 1});
    graph->SetContent(holder);
    object->SetLocalPosition({position.X, position.Y, 0});
    object->SetLocalScale(scale);
}

Task<> PlayToEnd(Handle<UIComponent> part, std::string transition) {
    return part->Transition(transition).PlayToEnd();
}

}  // namespace

void DialogueBackgroundCtrl::Constructed() {
    _blackBackground = Need("BlackBackground");
    _loaderBackground = Need<UILoader>("LoaderBackground");
    _graphBackground = Need<UIGraph>("GraphBackground");
}

Task<> DialogueBackgroundCtrl::Show(std::string assetName) {
    const int request = ++_request;
    const bool isRestaurant = assetName.starts_with("RestaurantBG");
    if (isRestaurant) {
        // False when the room can't be had or a later request came first; what was shown before
        // then stays.
        if (!co_await ShowRestaurant(assetName)) co_return;
    } else {
        std::string url = co_await UrlOf(assetName);
        if (request != _request) co_return;
        _loaderBackground->SetUrl(url);
    }
    // A fade begun by Hide would switch the layer off at its end, so it has to stop before the
    // layer is shown again. The black one isn't kept in _hiding and is stopped by its part.
    _hiding.Kill();
    Tween::KillAllOf(_blackBackground.Life());
    // Just one of the two is visible, and Hide tells by the loader which kind it has to take away.
    _loaderBackground->SetVisible(!isRestaurant);
    _graphBackground->SetVisible(isRestaurant);
    _loaderBackground->SetAlpha(1);
    _blackBackground->SetAlpha(1);
    _blackBackground->SetVisible(true);
    SetVisible(true);
}

Task<bool> DialogueBackgroundCtrl::ShowRestaurant(std::string assetName) {
    // Show has raised the count already; here it is only remembered, to be compared after the
    // load.
    const int request = _request, restaurant = NumberIn(assetName);
    BackgroundEntry place = Config<DialogueBackgroundConfig>().QueryBackgroundEntryById(restaurant);
    Handle<SceneObject> room = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Restaurants/Restaurant_" + std::to_string(restaurant) + "/Prefabs/" + assetName + ".prefab");
    if (!room) co_return false;
    if (request != _request) {
        // The room exists by now but hangs in no graph, so nothing else would remove it.
        room->Destroy();
        co_return false;
    }
    HostObject(_graphBackground, room, static_cast<float>(place.PrefabScale), place.PrefabPosOffset);
    co_return true;
}

Task<std::string> DialogueBackgroundCtrl::UrlOf(std::string assetName) {
    // Shop backgrounds lie in UI packages, all others go through the DialogueManager.
    if (!assetName.starts_with("DUShopBg")) co_return co_await PictureOf(assetName);
    const bool isFirstTown = NumberIn(assetName) == Cities::First;
    const std::string package = isFirstTown ? "DressUpShopWindowPackage" : "DressUpShopWindowExtendPackage";
    co_await ToolkitUtils::AddPackage("UI/", package);
    std::string url = "ui://" + package + "/" + assetName;
    // The package must be added before it can be asked. A town other than the first that has no
    // picture there gets the common one.
    co_return isFirstTown || UIPackage::Exists(url) ? url : "ui://" + package + "/DUShopBg_Common";
}

void DialogueBackgroundCtrl::Hide() {
    // Raised even if nothing is visible yet, so that a Show that is still loading doesn't appear
    // after this.
    ++_request;
    if (!IsVisible()) return;
    // A picture fades out together with the black behind it, and the layer goes off at the end. A
    // restaurant disappears at once.
    if (_loaderBackground->IsVisible()) {
        _hiding.Kill();
        FadeTo(_blackBackground, 0, 0.3f);
        _hiding = FadeTo(_loaderBackground, 0, 0.3f).OnComplete([this] { SetVisible(false); });
        return;
    }
    for (const Handle<UIObject>& part : {_blackBackground, _graphBackground.As<UIObject>()}) part->SetVisible(false);
    DestoryPrefabBackground();
    SetVisible(false);
}

void DialogueIllustrationCtrl::Constructed() {
    _loaderIllustration = Need<UILoader>("LoaderIllustration");
}

Task<> DialogueIllustrationCtrl::Show(std::string assetName) {
    const int request = ++_request;
    std::string url = co_await PictureOf(std::move(assetName));
    if (request != _request) co_return;
    _loaderIllustration->SetUrl(url);
    SetVisible(true);
}

void DialogueIllustrationCtrl::Hide() {
    // Also calls off a picture that is still on its way.
    ++_request;
    SetVisible(false);
}

void DialogueAnimationCtrl::Constructed() {
    _graphAnimation = Need<UIGraph>("GraphAnimation");
}

std::string DialogueAnimationCtrl::GetPath() const {
    // Show loads from the same path, so the two have to be changed together.
    return _currentPrefabName.empty() ? "" : "Dialogue/Prefabs/Animations/" + _currentPrefabName + ".prefab";
}

Task<> DialogueAnimationCtrl::Show(std::string prefabName, std::string animationName, bool isLoop,
                                   std::string nextAnimationName, bool nextIsLoop) {
    const int request = ++_request;
    if (prefabName.empty()) co_return;
    // The same prefab stays on the stage, and only another animation is played on it.
    if (prefabName != _currentPrefabName) {
        Handle<SceneObject> object = co_await AssetsManager::Instance().LoadAndInstanceAsync(
            "Dialogue/Prefabs/Animations/" + prefabName + ".prefab");
        if (!object) co_return;
        if (request != _request) {
            object->Destroy();
            co_return;
        }
        // Wider screens see more of it, so it grows with them.
        static constexpr std::pair<float, float> scales[] = {{2.0f, 100}, {2.2f, 110}, {2.5f, 120}, {1e6f, 130}};
        const float ratio = UIRoot::Get().Width() / UIRoot::Get().Height();
        // The first step that is wide enough counts: 1920 by 1080 is 1.78 and gets 100, while 2400
        // by 1080 is 2.22, just over the second step, and gets 120. The last step takes whatever
        // is wider.
        auto fitting = std::ranges::find_if(scales, [&](const auto& step) { return ratio <= step.first; });
        HostObject(_graphAnimation, object, fitting->second);
        _currentPrefabName = prefabName;  // only now: what could not be had is tried again
        _skeletalAnimation = object->GetInChildren<Game::SkeletalAnimation>(true);
    }
    SetVisible(true);
    PlayAnimation(animationName, isLoop, nextAnimationName, nextIsLoop);
}

void DialogueAnimationCtrl::PlayAnimation(const std::string& animationName, bool isLoop,
                                          const std::string& nextAnimationName, bool nextIsLoop) {
    if (!_skeletalAnimation) return;
    if (nextAnimationName.empty())
        _skeletalAnimation->PlaySkeletonAnim(animationName, isLoop);
    else
        _skeletalAnimation->PlaySkeletonAnim(animationName, isLoop, nextAnimationName, nextIsLoop);
}

void DialogueAnimationCtrl::Hide() {
    ++_request;
    SetVisible(false);
    RemoveAnimation();
    // Without the name the next Show loads the prefab again, even if it is the same one.
    _currentPrefabName.clear();
    _skeletalAnimation = nullptr;
}

void DialogueItemBubbleCtrl::Constructed() {
    _itemBg = Need("ItemBg");
    _loaderItem = Need<UILoader>("LoaderItem");
    _textName = Need("TextName");
}

// Certificates bear the player's name, in the colour that suits the paper.
void DialogueItemBubbleCtrl::CheckNameText(const std::string& itemName) {
    static constexpr std::pair<std::string_view, std::string_view> pages[] = {
        {"Item_patisserie_internship_certificate_2_3", "gray"},
        {"Item_best_apprentice_chef_certificate_1_4", "gray"},
        {"Item_tower_restaurant_internship_certificate_2_5", "gray"},
        {"Item_artisan_bakery_internship_certificate_2_2", "gray"},
        {"Item_food_safety_certificate_2_1", "gold"},
        {"Item_food_science_certificate_2_4", "gold"}};
    auto page = std::ranges::find(pages, itemName, &std::pair<std::string_view, std::string_view>::first);
    // Only the exact names above have a place for a name; for any other item the text is hidden,
    // as it may still show from the last one.
    _textName->SetVisible(page != std::end(pages));
    if (page == std::end(pages)) return;
    _textName->SetText(Profile<PlayerProfile>()->GetPlayerName());
    SelectPage("Name", page->second);
}

void DialogueItemBubbleCtrl::Grow(float from, float to) {
    for (const Handle<UIObject>& part : {_itemBg, _loaderItem.As<UIObject>(), _textName}) {
        // For the loader this also ends the delay by which Hide switches the layer off, so a Show
        // within those 0.2 seconds stays visible.
        Tween::KillAllOf(part.Life());
        part->SetAlpha(from);
        part->SetScale(from);
        FadeTo(part, to, 0.2f);
        ScaleTo(part, to, 0.2f);
    }
}

Task<> DialogueItemBubbleCtrl::Show(std::string assetName) {
    const int request = ++_request;
    std::string url = co_await PictureOf(assetName);
    if (request != _request) co_return;
    _loaderItem->SetUrl(url);
    CheckNameText(assetName);
    SetVisible(true);
    Grow(0, 1);
}

void DialogueItemBubbleCtrl::Hide() {
    ++_request;
    if (!IsVisible()) return;
    // Starts from the present alpha, so a bubble that is still growing shrinks from where it is.
    // It has to come before the delay below, which it would otherwise kill.
    Grow(_itemBg->Alpha(), 0);
    Tween::Delay(
        0.2f, [this] { SetVisible(false); }, _loaderItem.Life());  // ends with the loader's other motions
}

void DialogueLetterCtrl::Constructed() {
    auto stories = DialogueManager::Instance();
    SelectPage("DialogueType", stories && stories->IsDialogueRecaps() ? "Recaps" : "Normal");
}

Task<> DialogueLetterCtrl::Show() {
    // A second call in a row plays nothing and gives the caller nothing to wait for.
    if (std::exchange(_isShowed, true)) return {};
    const bool hasBars = UIRoot::Get().BarHeight() > 0;  // the screen's own are enough
    for (const char* bar : {"Top", "Bottom"}) Need(bar)->SetVisible(!hasBars);
    SetVisible(true);
    // The leaving motion switches the layer off at its end, so it is stopped before the other one
    // starts.
    Transition("Hide").Stop(false);
    return PlayToEnd(this, "Show");
}

Task<> DialogueLetterCtrl::Hide() {
    if (!std::exchange(_isShowed, false)) return {};
    Transition("Show").Stop();
    // The end of the motion hides the layer, and the caller gets a wait for that same end.
    Transition("Hide").Play([this] { SetVisible(false); });
    return Transition("Hide").WaitForEnd();
}

void DialogueBlackScreenSpreadCtrl::Constructed() {
    _titleText = Need("CompBlackScreenSpreadAnnex/Title");
}

Task<> DialogueBlackScreenSpreadCtrl::Show(std::string title) {
    // No flag is kept here as for the letter, so another Show sets the new title and plays the
    // motion again.
    _titleText->SetText(title.empty() ? "" : StringUtils::GetLocalizedString(title));
    SetVisible(true);
    Transition("Hide").Stop(false);
    return PlayToEnd(this, "Show");
}

Task<> DialogueBlackScreenSpreadCtrl::Hide() {
    Transition("Show").Stop();
    Transition("Hide").Play([this] { SetVisible(false); });
    return Transition("Hide").WaitForEnd();
}

void DialoguePhoneCtrl::Constructed() {
    _loaderPhoneAvatar = Need<UILoader>("LoaderPhoneAvatar");
    _compPhoneAvatar = Need("CompPhoneAvatar");
    _loaderAvatar = Need<UILoader>("CompPhoneAvatar/CompAvatarBase/LoaderAvatar");
    _textActorName = Need("TextActorName");
}

std::string DialoguePhoneCtrl::CheckDisplayName(const std::string& displayName) {
    // These two stand for names from the profiles: the player's own and that of the first pet. Any
    // other name is taken as the key of a text.
    if (displayName == "Rud") return Profile<PlayerProfile>()->GetPlayerName();
    if (displayName == "Davuz") return Profile<PetProfile>()->QueryPetNameById(Pets::First);
    std::string text = displayName.empty() ? "" : StringUtils::GetLocalizedString(displayName);
    // A key without a text is shown as it stands rather than as an empty line.
    return text.empty() ? displayName : text;
}

Task<> DialoguePhoneCtrl::SetAvatar(std::string assetName, std::string specialParam) {
    const std::string url = "ui://DialoguePackage/Phone_avatar_" + assetName;
    auto contest = ReadInt64(specialParam);
    const auto* client = contest ? Config<DressUpTaskConfig>().QueryById(static_cast<int>(*contest)) : nullptr;
    // A phone picture made for this asset goes first; the client's own avatar is used only where
    // there is none.
    const bool isClient = client && !UIPackage::Exists(url);
    // Which package holds the avatar depends on whether the client is a role of the story, and it
    // has to be added before the address is set.
    if (isClient && client->IsRole())
        co_await ToolkitUtils::AddPackage("UI/", "RoleAvatarPackage");
    else if (isClient)
        co_await ToolkitUtils::AddPackage("UI/DressUpTask/", "DressUpTaskAvatarPackage");
    (isClient ? _loaderAvatar : _loaderPhoneAvatar)->SetUrl(isClient ? client->NpcAvatarUrl() : url);
    // The two kinds have separate loaders, and only the one that was just filled may be seen.
    _compPhoneAvatar->SetVisible(isClient);
    _loaderPhoneAvatar->SetVisible(!isClient);
}

Task<> DialoguePhoneCtrl::Show(std::string assetName, std::string displayName, std::string specialParam) {
    // Stops a fade begun by Hide, which would otherwise switch the phone off while the avatar is
    // still loading.
    _fading.Kill();
    _textActorName->SetText(displayName.empty() ? DialogueManager::Instance()->CheckActorDisplayName(assetName)
                                                : CheckDisplayName(displayName));
    SelectPage("Call", specialParam == "Calling" ? "Goes" : "Comes");  // who calls can't take the call
    co_await SetAvatar(std::move(assetName), std::move(specialParam));
    // Once more, as a Hide or another Show may have begun a fade during the wait.
    _fading.Kill();
    SetAlpha(0);
    SetVisible(true);
    _fading = FadeTo(this, 1, 0.2f);
}

void DialoguePhoneCtrl::Hide() {
    if (!IsVisible()) return;
    _fading.Kill();
    _fading = FadeTo(this, 0, 0.2f).OnComplete([this] { SetVisible(false); });
}

void DialoguePhoneBackgroundCtrl::Constructed() {
    _loaderLeft = Need<UILoader>("LoaderLeft");
    _loaderRight = Need<UILoader>("LoaderRight");
}

void DialoguePhoneBackgroundCtrl::Init() {
    constexpr float authoredRatio = 2.1653645f;
    // Done once. Screens wider than the authored ratio enlarge the layer: 2400 by 1080 gives 2.22
    // / 2.17, about 1.03. On narrower ones the quotient falls below 1 and the scale stays 1.
    if (!std::exchange(_isInitialized, true))
        SetScale(std::max(UIRoot::Get().Width() / UIRoot::Get().Height() / authoredRatio, 1.0f));
}

Task<> DialoguePhoneBackgroundCtrl::Show(std::string assetName, std::string leftOrRight) {
    Init();
    // Anything but "Left" counts as right.
    _isRight = leftOrRight != "Left";
    // A copy for the time after the wait, when a later call may already have changed _isRight.
    const bool isRight = _isRight;
    std::string url = co_await PictureOf(std::move(assetName));
    // If this side is still leaving, the end of that motion would hide the layer again.
    Transition(isRight ? "HideRight" : "HideLeft").Stop(false);
    (isRight ? _loaderRight : _loaderLeft)->SetUrl(url);
    _loaderRight->SetVisible(isRight);
    _loaderLeft->SetVisible(!isRight);
    SetVisible(true);
    Transition(isRight ? "ShowRight" : "ShowLeft").Play();
}

void DialoguePhoneBackgroundCtrl::Hide() {
    // Leaves towards the side that the last Show named, and goes off when the motion ends.
    if (IsVisible()) Transition(_isRight ? "HideRight" : "HideLeft").Play([this] { SetVisible(false); });
}

}  // namespace Game

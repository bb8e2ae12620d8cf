/*
 * Gives each story actor a picture of his own and keeps it in step with his mood, his direction
 * and whether he speaks. Create picks the kind by the entry's type, and Initialize makes the
 * render texture that is handed out as his picture. For a skeleton, Initialize gets a figure
 * through CreateRole, fits a canvas and a drawer to it and sets the first mood itself. A painted
 * actor gets his renderer only with his first ChangeMood. Both kinds compare a new mood with
 * _currentMood and keep their object in _roleObj, which the base destroys.
 */
#include "Game/Dialogue/DialogueActor.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Graphics/DrawList.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Animation/SkeletonRenderTextureDrawer.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/Transition/TransitionalTextureRenderer.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/UI/DUTaskFigure.h"

namespace Game {

// In pixels: the height of a picture whose PictureScale is 1. A painted actor's picture is this
// large both ways.
static constexpr int PictureSide = 800;

// How much of the picture's width somebody needs. All around him would be painted anew with him.
static constexpr float Slim = 0.72f;
static float WidthOf(CharacterDressUpController& dressed) {
    // Clothes in either of these two places need the whole width; without them 0.72 of the height
    // is enough.
    const auto& worn = dressed.DressUpData().InUseClothingItems;
    return worn.Get("backpart") || worn.Get("floating") ? 1 : Slim;
}

std::unique_ptr<DialogueActorBase> DialogueActorBase::Create(ActorEntry entry, std::string leftOrRight,
                                                             std::string specialParam) {
    if (entry.ActorType == ActorType::Sprite)
        return std::make_unique<DialogueSpriteActor>(std::move(entry), std::move(leftOrRight), std::move(specialParam));
    return std::make_unique<DialogueSkeletonActor>(std::move(entry), std::move(leftOrRight), std::move(specialParam));
}

DialogueActorBase::DialogueActorBase(ActorEntry entry, std::string leftOrRight, std::string specialParam)
    : _actorEntry(std::move(entry)), _leftOrRight(std::move(leftOrRight)), _specialParam(std::move(specialParam)) {}

DialogueActorBase::~DialogueActorBase() {
    // For a prefab this is the root, though CreateRole may have returned a child of it, so the
    // whole prefab goes.
    if (_roleObj) _roleObj->Destroy();
}

bool DialogueActorBase::IsBakedTo(const std::string& leftOrRight) const {
    return SameIgnoringCase(leftOrRight, EnumName(_actorEntry.BakedLookDirection));
}

void DialogueActorBase::InitOrientationBasedOnPosition(const std::string& leftOrRight) {
    // The argument is the side he stands on. One who was drawn looking left and stands on the left
    // is flipped, and so looks right, towards the middle.
    Mirror(IsBakedTo(leftOrRight));
}

void DialogueActorBase::SetOrientation(const std::string& leftOrRight) {
    // Here the argument is the direction to look in, hence the opposite test: drawn looking left
    // and asked for left, he stays as he is.
    Mirror(!IsBakedTo(leftOrRight));
}

DialogueSkeletonActor::~DialogueSkeletonActor() = default;

Task<std::shared_ptr<Texture>> DialogueSkeletonActor::Initialize() {
    Handle<SceneObject> figure = co_await CreateRole();
    if (!figure) co_return nullptr;
    // A figure that brings its own canvas also brings its proportions: they replace the width that
    // CreateRole chose, and PictureScale stays 1.
    if (auto own = figure->Get<RenderCanvas>()) {
        _width = own->Size.X / own->Size.Y;
    } else {  // people stand on the heroine's feet and are seen from the hips up
        constexpr float Hips = 5.4f, OverTheHead = 12.3f, OverTheHighestHat = 13.6f;
        constexpr float Side = OverTheHighestHat - Hips;
        auto canvas = figure->Add<RenderCanvas>();
        canvas->Size = {Side * _width, Side};
        // The canvas is placed by its middle: half of 8.2 above the hips, which is 9.5 above the
        // feet.
        canvas->Offset = {0, Hips + Side / 2};
        // 8.2 / 6.9 is about 1.19: by so much the picture outgrows one that would end just over
        // the head.
        PictureScale = Side / (OverTheHead - Hips);
    }
    _drawer = figure->GetOrAdd<SkeletonRenderTextureDrawer>();
    SetSpeaking(false);
    // The texture grows by the same factor, so a person keeps his pixels in spite of the room for
    // hats: 950 in height, and 684 in width for a slim figure.
    const float side = PictureSide * PictureScale;
    _drawer->SetRenderTexture(Texture::Target(static_cast<int>(side * _width), static_cast<int>(side)));
    _renderTexture = _drawer->RenderTexture;
    _skeletalAnimation = figure->GetOrAdd<Game::SkeletalAnimation>();
    // Mirror does nothing without _skeletalAnimation, so this can't come earlier.
    InitOrientationBasedOnPosition(_leftOrRight);
    co_await ChangeMood("Default");
    co_return _renderTexture;
}

// Special figures come before plain prefabs. A number in _specialParam that belongs to a contest
// decides over the asset's name, except for the two names tested first.
Task<Handle<SceneObject>> DialogueSkeletonActor::CreateRole() {
    const std::string& asset = _actorEntry.ActorAssetName.empty() ? _actorEntry.Name : _actorEntry.ActorAssetName;
    if (asset == "Rud") co_return co_await CreateRud();
    if (asset == "DUDailyTaskNpc")
        co_return co_await CreateSpecialRud(Profile<DressUpTaskProfile>()->QueryDailyTaskNpcDressUpData());
    auto contest = ReadInt64(_specialParam);
    const auto* client = contest ? Config<DressUpTaskConfig>().QueryById(static_cast<int>(*contest)) : nullptr;
    if (client) co_return co_await CreateSpecialRud(client->QueryDUTaskNpcDressUpData());
    _width = Slim;
    _roleObj = co_await AssetsManager::Instance().LoadAndInstanceAsync("Dialogue/Prefabs/Roles/" + asset + ".prefab");
    // A prefab without a skeleton counts as not to be had, but _roleObj keeps it until the actor
    // goes.
    auto skeleton = _roleObj ? _roleObj->GetInChildren<Skeleton>(true) : nullptr;
    co_return skeleton ? skeleton->Owner() : nullptr;
}

Task<Handle<SceneObject>> DialogueSkeletonActor::CreateRud() {
    auto heroine = MainCharacterSpawnManager::Instance();
    // The empty customization passes no face on to BuildCharacter and leaves the width to the
    // clothes alone.
    if (auto tryingOn = DialogueManager::Instance()->TryItDressUpData())
        co_return co_await CreateSpecialRud(ClientLook{tryingOn->InUseClothingItems.Items(), {}});
    // The clone is taken from her object, so she must have one first.
    if (!heroine->MainCharacterObj()) co_await heroine->Initialize();
    _roleObj = heroine->CloneSkeleton(false, false);
    _animationSuffix = heroine->GetAnimationSuffix();
    if (auto dressing = heroine->GetCharacterDressUpController()) _width = WidthOf(*dressing);
    co_return _roleObj;
}

Task<Handle<SceneObject>> DialogueSkeletonActor::CreateSpecialRud(ClientLook look) {
    _roleObj = co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
    if (!_roleObj) co_return nullptr;
    _dressing = std::make_shared<CharacterDressUpController>(_roleObj);
    std::optional<CharacterDressUpController::CustomizationItems> face;
    // Copied, not moved: the list is needed again below for her bearing and her width.
    if (!look.Customization.empty()) face = look.Customization;
    co_await _dressing->BuildCharacter(std::move(look.Clothing), std::move(face));
    // Speech covers whoever is smaller than the others, so her years don't bend her here.
    std::erase_if(look.Customization, [](const CustomizationItem& item) { return item.QueryCategory() == "face"; });
    // The object may have gone while she was being dressed, so the handle is tested again here and
    // at the end.
    if (_roleObj) DUTaskFigure::TakeBearing(*_roleObj, look.Customization);
    _animationSuffix = _dressing->GetAnimationSuffix();
    constexpr float WithBothHands = 0.8f;  // a client has brought something
    // This counts what is left without the face: a look that had nothing else stays at 0.72, any
    // other gets at least 0.8, and wide clothes make it 1.
    _width = std::max(WidthOf(*_dressing), look.Customization.empty() ? 0 : WithBothHands);
    co_return _roleObj ? _roleObj->Find("Skeleton") : nullptr;
}

Task<bool> DialogueSkeletonActor::ChangeMood(std::string mood) {
    if (!_skeletalAnimation || mood.empty() || mood == _currentMood) co_return false;
    // Noted even if the skeleton turns out not to have it, so the same missing mood asked for
    // twice running is logged once.
    _currentMood = mood;
    if (!_skeletalAnimation->TryPlaySkeletonAnim(mood + _animationSuffix, true)) {
        Log::Warn(_actorEntry.Name + " has no mood " + mood, "Story");
        _skeletalAnimation->TryPlaySkeletonAnim("idle" + _animationSuffix, true);
    }
    co_return true;
}

std::shared_ptr<Texture> DialogueSkeletonActor::GetTexture() {
    if (!_renderTexture) return nullptr;
    // The drawer goes on painting into _renderTexture, so a look that is to last needs a texture
    // of its own. Each call makes a new one.
    auto copy = Texture::Target(_renderTexture->Width(), _renderTexture->Height());
    Renderer::Blit(*_renderTexture, *copy);
    return copy;
}

void DialogueSkeletonActor::SetSpeaking(bool isSpeaking) {
    if (_drawer) _drawer->PicturesPerSecond = isSpeaking ? 30 : 15;
}

void DialogueSkeletonActor::Mirror(bool isMirrored) {
    if (_skeletalAnimation) _skeletalAnimation->SetFlipX(isMirrored);
}

Task<std::shared_ptr<Texture>> DialogueSpriteActor::Initialize() {
    _renderTexture = Texture::Target(PictureSide, PictureSide);
    co_return _renderTexture;
}

Task<bool> DialogueSpriteActor::ChangeMood(std::string mood) {
    if (!_renderTexture || mood.empty() || mood == _currentMood) co_return false;
    // Noted before the load, so that a call that was overtaken while waiting can tell.
    _currentMood = mood;
    auto picture = co_await AssetsManager::Instance().LoadAssetAsync<Texture>("Dialogue/Prefabs/RoleTexture/" +
                                                                              _actorEntry.Name + "/" + mood + ".png");
    if (mood != _currentMood) co_return true;  // a later one came first
    if (!picture) co_return false;             // he keeps the face that he has
    const bool isFirst = !_transitionalTR;
    if (isFirst) {
        _roleObj = SceneObject::Create(_actorEntry.Name);
        _transitionalTR = _roleObj->Add<TransitionalTextureRenderer>();
        _transitionalTR->RenderTexture = _renderTexture;
    }
    // The first picture is there at once and is waited for; later ones blend in over 0.3 seconds
    // while the caller goes on.
    auto changing = _transitionalTR->TransitionToAsync(picture, isFirst ? 0 : 0.3f, EasingType::EaseInQuad);
    if (isFirst) co_await changing;
    // Mirror needs the renderer, which exists only now. As this runs with each new picture, a turn
    // made by SetOrientation lasts until the next one.
    InitOrientationBasedOnPosition(_leftOrRight);
    co_return true;
}

void DialogueSpriteActor::Mirror(bool isMirrored) {
    if (_transitionalTR) _transitionalTR->FlipX = isMirrored;
}

}  // namespace Game

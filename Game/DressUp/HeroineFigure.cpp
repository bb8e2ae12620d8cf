#include "Game/DressUp/HeroineFigure.h"

#include <algorithm>
#include <map>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/LoaderPictures.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"

namespace Game {

REGISTER_CLASS(HeroineFigure);

static Task<Handle<SceneObject>> CloneInto(Handle<SceneObject> parent, std::string animation, bool isFlipX) {
    auto manager = MainCharacterSpawnManager::Instance();
    if (!manager) co_return nullptr;
    if (!manager->MainCharacterObj()) co_await manager->Initialize();
    Handle<SceneObject> figure = parent ? manager->CloneSkeleton(isFlipX, false) : nullptr;
    if (!figure) co_return nullptr;
    figure->SetParent(parent, KeepPlace::Local);
    // Her local place was kept, so the offset that she had under her old parent is cleared here.
    figure->SetLocalPosition({});
    auto skeleton = figure->Get<SkeletalAnimation>();
    // With the suffix _zhanli, "surprised" is tried as surprised_zhanli first; if that can't be
    // played, the plain name is.
    if (!skeleton->TryPlaySkeletonAnim(animation + manager->GetAnimationSuffix(), true))
        skeleton->PlaySkeletonAnim(animation, true);
    co_return figure;
}

void HeroineFigure::OnStart() {
    StartRoutine([this] { return Come(); });
}
Task<> HeroineFigure::Come() {
    co_await CloneInto(Owner(), Animation, IsFlipX);
}

// "heroine://bust" shows her from the hips up, as the pictures of the stories' people do; "heroine://head" is smaller.
// "heroine://photo" is the bust with the clothes of the newspaper's photo. All who show her at the same time share one
// picture. A tall hat makes her smaller there, never shorter.
static Task<Handle<SceneObject>> DressForPhoto(Handle<SceneObject> parent) {
    const std::vector<ClothingItem> clothes = Profile<CharacterDressUpProfile>()->PhotoItems;
    if (clothes.empty()) co_return co_await CloneInto(parent, "idle", false);
    Handle<SceneObject> figure =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath, parent);
    if (!figure) co_return nullptr;
    CharacterDressUpController dressing(figure);
    co_await dressing.BuildCharacter(clothes);
    co_return figure;
}

static Task<std::shared_ptr<Sprite>> PortraitOfHeroine(std::string url) {
    static std::map<std::string, std::weak_ptr<Sprite>> shown;
    // The map holds pictures weakly: once nobody keeps one any more, the next request draws her
    // anew, in what she wears by then.
    if (auto picture = shown[url].lock()) co_return picture;
    auto manager = MainCharacterSpawnManager::Instance();  // no camera looks where he stands
    Handle<SceneObject> figure;
    if (manager)
        figure = co_await (url.ends_with("/photo") ? DressForPhoto(manager->Owner())
                                                   : CloneInto(manager->Owner(), "idle", false));
    co_await NextFrame();  // she takes her pose
    // Another request for the same address may have finished during the waits above; then its
    // picture is used and this figure goes undrawn.
    auto picture = shown[url].lock();
    if (figure && !picture) {
        const bool isHead = url.ends_with("/head");
        const float bottom = isHead ? 8.05f : 5.3f;
        const int pixels = isHead ? 240 : 480;
        DrawList list;
        DrawSubtree(list, *figure, {});
        // A bust without a tall hat spans 5.3 to 11.7, a side of 6.4. A hat up to 12.5 makes it
        // 7.2 on the same 480 pixels, so everything shrinks while the lower edge stays.
        float top = 11.7f;
        for (const Vertex& vertex : list.Vertices()) top = std::max(top, vertex.Position.Y);
        const float side = top - bottom;
        auto texture = Texture::Target(pixels, pixels);
        Renderer::Clear(Transparent, texture.get());
        Renderer::Draw(list, {{0, bottom + side / 2}, {side, side}}, texture.get());
        shown[url] = picture = Sprite::Whole(texture);
    }
    if (figure) figure->Destroy();
    co_return picture;
}
REGISTER(LoaderPictures{"heroine://", PortraitOfHeroine});

}  // namespace Game

#include "Game/Decoration/DecorationItemBase.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationProfile.h"

namespace Game {

REGISTER_CLASS(DecorationItemBase);

void DecorationItemBase::OnCreate() {
    TouchItemBase::OnCreate();
    _look = GetObject().Find("Look");
    _rubbish = GetObject().Find("Rubbish");
}

const DecorationEntry* DecorationItemBase::Entry() const {
    return Config<DecorationConfig>().QueryById(Id);
}

int DecorationItemBase::CurSkinIndex() const {
    if (Entry() && Entry()->DefBroken) return SkinIndex::Broken;
    auto saved = Profile<DecorationProfile>()->GetDecorationItemById(Id);
    return saved ? saved->SkinIndex : SkinIndex::Old;
}

bool DecorationItemBase::Display() const {
    return Profile<DecorationProfile>()->GetDecorationItemById(Id) || (Entry() && Entry()->DefDisplay);
}

bool DecorationItemBase::CanInteract() const {
    auto saved = Profile<DecorationProfile>()->GetDecorationItemById(Id);
    return saved && saved->IsCanClick && Entry() && Entry()->AllowPress;
}

void DecorationItemBase::RefreshDisplay() {
    const bool isThere = Display();
    TrySetActive(_look, isThere);
    TrySetActive(_rubbish, !Profile<DecorationProfile>()->CheckHasClearDecorationById(Id));
    if (Handle<Collider> collider = GetObject().Get<Collider>()) collider->SetEnabled(isThere);
    if (isThere && _look) ChangeSkin(CurSkinIndex()).Detach();
}

Task<> DecorationItemBase::ChangeSkin(int index) {
    const int change = ++_changes;
    if (!Entry() || !_look) co_return;
    auto picture = co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(Entry()->PictureOf(index));
    if (change != _changes) co_return;
    _look->Get<SpriteRenderer>()->Sprite = picture;
    _look->SetActive(true);
}

void DecorationItemBase::SaveSkin(int index) {
    Profile<DecorationProfile>()->UpdateDecorationItem(Id, index, true);
    RefreshDisplay();
}

// It comes out of a cloud of dust, a little too large at first.
Task<> DecorationItemBase::ShowReplaceEffect() {
    Handle<SceneObject> dust = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Decoration/Effects/DecorationReplaceEffect.prefab", Owner());
    if (dust) dust->DestroyAfter(1.5f);
    if (!_look) co_return;
    co_await Tween::FromTo<float>(_look.Life(), 0.7f, 1, 0.5f,
                                  [look = _look](float size) { look->SetLocalScale(size); })
        .SetEase(Ease::BackOut)
        .WaitForEnd();
}

Task<> DecorationItemBase::ShowClearEffect() {
    if (!_rubbish) co_return;
    std::vector<Handle<SpriteRenderer>> heap = _rubbish->GetAllInChildren<SpriteRenderer>();
    const Vec3 place = _rubbish->LocalPosition();
    co_await Tween::FromTo<float>(_rubbish.Life(), 0, 1, 0.7f, [heap, rubbish = _rubbish, place](float share) {
        rubbish->SetLocalPosition(place + Vec3{0, share * 0.6f});
        for (const auto& piece : heap) piece->Tint = White.WithAlpha(1 - share);
    }).WaitForEnd();
    TrySetActive(_rubbish, false);
}

}  // namespace Game

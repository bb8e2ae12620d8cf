/*
 * Counts orders completed in quick succession and shows the count beside a bar that runs out. Each
 * completed order raises CurComboLv, announces it and refills _curComboTime; OnUpdate drains that
 * time while the level runs and ends the combo at zero. IsInCombo switches the countdown on and
 * off, and _freezeTime holds it still for a while after a pet's help. Initialize must run first,
 * as it registers the listeners and sets the time allowed.
 */
#include "Game/Restaurant/UI/GameTarget/ComboBrand.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/SettlementMessages.h"

namespace Game {

REGISTER_CLASS(ComboBrand);

static constexpr float FlashSeconds = 0.4f;

void ComboBrand::Initialize() {
    Handle<LevelManager> level = Level();
    // In a level without combos the board is hidden before any listener is registered, so orders
    // are never counted.
    if (!level->CheckCombo()) return GetObject().SetActive(false);
    Messages().RegisterMessage(MessageKey::OrderEntity_CompleteOrder, this, &ComboBrand::AddComboLv);
    Messages().RegisterMessage(MessageKey::LevelManager_StartSettlement, this, &ComboBrand::SettleGold);
    float seconds = Config<RestaurantConfig>().GetComboTimeByRegionId(level->LevelInfo()->Region());
    // A region without a positive time keeps the default. This also keeps a zero from the
    // configuration out of the division in OnUpdate.
    if (seconds > 0) _maxComboTime = seconds;
}

void ComboBrand::AddComboLv(Vec3) {
    // After ShowMaxCombo an EndCombo may be pending. It would wipe out the combo that this order
    // starts.
    _leaving.Kill();
    // The level rises before everything else, because the message, the picture, the animation and
    // the text all use the new value.
    ++CurComboLv;
    Messages().DispatchMessage(MessageKey::ComboBrand_AddCombo, CurComboLv);
    IsInCombo = true;
    // Levels 1 to 3 use the first picture and 4 upwards the second. If the list is too short, the
    // bar keeps its present picture.
    size_t look = CurComboLv > 3 ? 1 : 0;
    if (look < Sprites.size()) ImgLoadBar->Sprite = Sprites[look];
    TrySetActive(NormalGo, true);
    Root->SetActive(true);
    ShowAnimation(CurComboLv >= MaxCombo);
    _curComboTime = _maxComboTime;
    TextCombo->Text = std::to_string(CurComboLv);
}

void ComboBrand::ShowAnimation(bool isMax) {
    _effectTweener.Kill(true);  // a flash that another one follows must not stay
    Common::DOCustomShake(Root, 1.2f, 0.2f);
    if (isMax && OutLine) {
        Handle<SceneObject> outline = OutLine->Owner();
        Tween::KillAllOf(OutLine.Life());
        // The outline grows as it fades: halfway, at 0.2 seconds, it has alpha 0.5 and scale 1.2.
        // It ends invisible at scale 1.4.
        Tween::FromTo<float>(OutLine.Life(), 0, 1, FlashSeconds, [image = OutLine, outline](float way) {
            image->Tint.A = 1 - way;
            outline->SetLocalScale(1 + 0.4f * way);
        });
    }
    // The effects go by band: levels 1 to 3, from 4 to just below MaxCombo, and from MaxCombo on.
    // With a MaxCombo of 8, level 7 is still in the second band.
    size_t band = CurComboLv < 4 ? 0 : CurComboLv < MaxCombo ? 1 : 2;
    if (band >= Effect.size()) return;
    TrySetActive(Effect[band], true);
    _effectTweener =
        Common::DelayCallLinkObj(*this, FlashSeconds, [effect = Effect[band]] { TrySetActive(effect, false); });
}

void ComboBrand::OnUpdate() {
    Handle<LevelManager> level = Level();
    if (!level || !level->IsRunning()) return;
    float seconds = static_cast<float>(Clock::DeltaTime());
    // Frozen time is used up before combo time, and a frame that spends it takes nothing from the
    // bar. Both stand still while the level isn't running.
    if (_freezeTime > 0) {
        _freezeTime -= seconds;
        return;
    }
    if (!IsInCombo) return;
    _curComboTime = std::max(0.0f, _curComboTime - seconds);
    ImgLoadBar->FillAmount = _curComboTime / _maxComboTime;
    if (_curComboTime <= 0) EndCombo();
}

void ComboBrand::EndCombo() {
    IsInCombo = false;
    CurComboLv = 0;
    Root->SetActive(false);
}

void ComboBrand::ShowMaxCombo() {
    // The count is cleared at once, so an order within the next 0.6 seconds starts again at 1. The
    // board itself stays visible until EndCombo hides it, unless that order cancels the call.
    CurComboLv = 0;
    _leaving.Kill();
    _leaving = Common::DelayCallLinkObj(*this, 0.6f, [this] { EndCombo(); });
}

Task<> ComboBrand::ExtensionComboByPet(Handle<SceneObject> from, float seconds) {
    // The countdown stops while the effect loads and flies, so the combo can't run out before the
    // help arrives.
    IsInCombo = false;
    Vec3 start = from ? from->Position() : GetObject().Position();
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/PetSkill/Effect_UI_PetSkill_Purple");
    if (effect) {
        effect->SetActive(true);
        Tween::FromTo<Vec3>(effect.Life(), start, GetObject().Position(), 0.3f,
                            [effect](Vec3 place) { effect->SetPosition(place); });
    }
    // The wait matches the flight and takes place even if the effect failed to load, so the
    // extension doesn't depend on the picture.
    co_await Seconds(0.3);
    if (effect) {
        TrySetActive(effect->Find("Step_2"), true);
        effect->DestroyAfter(0.4f);
    }
    IsInCombo = CurComboLv > 0;  // it may have ended with the level
    // The freeze is set, not added: a second help replaces what is left of the first. With 5
    // seconds the bar rests for 5 seconds of running play, then drains from where it stood.
    _freezeTime = seconds;
}

}  // namespace Game

/*
 * Shows a combo's number at a place in the scene, works out the coins it pays and sends them
 * flying, with the players kept in a pool. While enabled, the control answers
 * ComboPlayControl_ShowCombo: it takes a player from the pool, or loads one if the pool is empty,
 * and calls Play. Play announces the coins at once by message and then shows the number; a combo
 * that pays goes on to the coin badge. Both ways end in Finish, whose callback hands the player
 * back to be reset, hidden and pooled.
 */
#include "Game/Restaurant/UI/GameTarget/ComboPlayer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/GameTarget/ComboBrand.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"

namespace Game {

REGISTER_CLASS(ComboPlayer);
REGISTER_CLASS(ComboPlayControl);

namespace {

const std::string ComboPath = "Assets/Game/Restaurants/Common/Prefabs/Target/Combo";
constexpr float NumberSeconds = 0.6f;

// The static pointer is weak: the atlas is shared while somebody holds it, goes with its last
// holder, and is built anew at the next call.
std::shared_ptr<SpriteAtlas> Digits() {
    static std::weak_ptr<SpriteAtlas> known;
    std::shared_ptr<SpriteAtlas> digits = known.lock();
    if (digits) return digits;
    // The local pointer must own the atlas first; held by the weak one alone it would be gone at
    // once.
    known = digits = std::make_shared<SpriteAtlas>();
    for (char digit = '0'; digit <= '9'; ++digit)
        if (auto picture = HudParts::PictureIn("Assets/Game/Restaurants/Common/Textures/Target/Combo_", {digit}))
            digits->Sprites[{digit}] = std::move(picture);
    return digits;
}

}  // namespace

// Below MinCombo nothing is paid and no level is needed. Otherwise a negative table value counts
// as 0 and fractions are dropped: 5 coins at a multiplier of 1.5 make 7.
int ComboPlayer::CoinsFor(int combo) const {
    if (combo < ComboBrand::MinCombo) return 0;
    Handle<LevelManager> level = Level();
    int coins = Config<RestaurantConfig>().GetComboGoldByRegionId(level->LevelInfo()->Region(), combo);
    return static_cast<int>(std::floor(static_cast<float>(std::max(coins, 0)) * level->GetDishPriceMultiplier()));
}

// Raises _coins itself and answers only the difference, so _coins must be set before. With 7 coins
// and values[1] at 1.2 the product 8.4 is rounded up to 9, and the answer is 2. The size is tested
// because values[1] is read.
int ComboPlayer::AddPetCoins() {
    Handle<LevelManager> level = Level();
    std::vector<float> values;
    if (_coins <= 0 || !level->LevelStatistics->IsIncreaseComboGold() ||
        !level->CheckReservePetSkill(PetSkillType::IncreaseComboGold, values) || values.size() < 2)
        return 0;
    int before = std::exchange(_coins, static_cast<int>(std::ceil(values[1] * static_cast<float>(_coins))));
    return _coins - before;
}

void ComboPlayer::Play(int combo, std::function<void(Handle<ComboPlayer>)> onDestroy) {
    _destroyCallback = std::move(onDestroy);
    _combo = combo;
    _coins = CoinsFor(combo);
    int petPart = AddPetCoins();
    // The total already contains the pet's part. It goes out before anything is shown, and also
    // when it is 0.
    Messages().DispatchMessage(MessageKey::ComboBrand_SettleGold, _coins, petPart);
    if (petPart > 0) ShowPetSkillEffect(Owner());

    _comboDigits->Sprites = Digits();
    // A reused player still has its last number, and the loop only appends. A combo of 12 becomes
    // <sprite=1><sprite=2>.
    _comboDigits->Text.clear();
    for (char digit : std::to_string(combo)) _comboDigits->Text += Format("<sprite={0}>", digit);
    _coinsText->Text = std::to_string(_coins);
    TrySetActive(combo >= ComboBrand::MaxCombo ? _maxEffect : _normalEffect, true);
    _comboNode->SetActive(true);
    _comboAnim->Play("showcombo");
    // The level is asked for again because it may be gone after the 0.6 seconds; a combo of 3 or
    // more then still shows its coins. A combo of 2 ends here.
    Common::DelayCallLinkObj(*this, NumberSeconds, [this] {
        Handle<LevelManager> level = Level();
        if (_combo < ComboBrand::MinCombo || (level && !level->Rules().CombosPay))
            Finish();
        else
            ShowComboCoin().Detach();
    });
}

Task<> ComboPlayer::ShowComboCoin() {
    Messages().DispatchMessage(MessageKey::ComboBrand_FlyGold, _coins, _flyTarget, false);
    _comboNode->SetActive(false);
    Handle<SceneObject> badge = _coinsNode->Owner();
    // Starts from the alpha of the moment it is called, so the same helper serves for fading in
    // and out.
    auto fade = [this](float to) {
        return Tween::FromTo<float>(_coinsNode.Life(), _coinsNode->Alpha, to, 0.2f,
                                    [group = _coinsNode](float alpha) { group->Alpha = alpha; });
    };
    auto scale = [badge](float from, float to, float seconds) {
        return Tween::FromTo<float>(badge.Life(), from, to, seconds,
                                    [badge](float size) { badge->SetLocalScale(size); });
    };
    // Not awaited: the badge fades in while it grows.
    fade(1);
    co_await scale(0, 1.2f, 0.4f).WaitForEnd();
    co_await scale(1.2f, 0.9f, 0.1f).WaitForEnd();
    co_await scale(0.9f, 1, 0.1f).WaitForEnd();
    // A pause holds the badge here, before it rises. If the level is gone, nothing is waited for.
    co_await While([] {
        Handle<LevelManager> level = Level();
        return level && level->Status() == LevelStatus::Paused;
    });
    Vec3 place = badge->LocalPosition();
    co_await Tween::FromTo<Vec3>(badge.Life(), place, place + Vec3{0, 120}, 0.4f, [badge](Vec3 now) {
        badge->SetLocalPosition(now);
    }).WaitForEnd();
    co_await fade(0).WaitForEnd();
    Finish();
}

// The callback is taken out before it is called, so a second Finish does nothing. Pooled twice,
// one player could be given to two combos at once.
void ComboPlayer::Finish() {
    if (auto callback = std::exchange(_destroyCallback, nullptr)) callback(this);
}

// Undoes what Play and ShowComboCoin leave behind, among it the badge's rise by 120. The number's
// node stays as it is, since Play switches it on.
void ComboPlayer::ResetComboPlayer() {
    _coinsNode->Alpha = 0;
    _coinsNode->GetObject().SetLocalScale(0);
    _coinsNode->GetObject().SetLocalPosition({6.3f, -55, 0});
    TrySetActive(_normalEffect, false);
    TrySetActive(_maxEffect, false);
    _comboAnim->Rewind();
}

void ComboPlayControl::OnCreate() {
    // The loads run side by side and nobody waits for them; the pool fills as they arrive.
    for (int i = 0; i < _initSize; ++i) Enqueue().Detach();
}
void ComboPlayControl::OnEnable() {
    Messages().RegisterMessage(MessageKey::ComboPlayControl_ShowCombo, this, &ComboPlayControl::OnShowCombo);
}
void ComboPlayControl::OnDisable() {
    Messages().RemoveMessage(MessageKey::ComboPlayControl_ShowCombo, this, &ComboPlayControl::OnShowCombo);
}

// Answers null if the prefab can't be loaded or has no ComboPlayer, so callers must test the
// result.
Task<Handle<ComboPlayer>> ComboPlayControl::GetComboObj() {
    Handle<SceneObject> made = co_await AssetsManager::Instance().LoadAndInstanceAsync(ComboPath, Owner());
    Handle<ComboPlayer> player = made ? made->Get<ComboPlayer>() : nullptr;
    if (!player) {
        Log::Error("加载Combo预制体失败，请检查预制体路径 " + ComboPath);
        co_return nullptr;
    }
    Handle<LevelManager> level = Level();
    Handle<Canvas> canvas = made->Get<Canvas>();
    // A ComboLayer of 0 keeps the prefab's own sorting order.
    if (canvas && level && level->Rules().ComboLayer) canvas->SortingOrder = level->Rules().ComboLayer;
    co_return player;
}

Task<> ComboPlayControl::Enqueue() {
    Handle<ComboPlayer> player = co_await GetComboObj();
    if (!player) co_return;
    player->GetObject().SetName(Format("ComboPlayer_{0}", _comboPool.size()));
    Return(player);
}

// One made here because the pool was empty joins it later through Return, so the pool can outgrow
// _initSize.
Task<Handle<ComboPlayer>> ComboPlayControl::Dequeue() {
    if (_comboPool.empty()) co_return co_await GetComboObj();
    Handle<ComboPlayer> player = _comboPool.front();
    _comboPool.pop_front();
    co_return player;
}

Task<> ComboPlayControl::PlayCombo(Vec3 position, int combo) {
    Handle<ComboPlayer> player = co_await Dequeue();
    if (!player) co_return;
    player->GetObject().SetPosition(position);
    player->GetObject().SetActive(true);
    // The control may be gone before the player is done, so the callback tests its handle first.
    player->Play(combo, [self = Handle(this)](Handle<ComboPlayer> done) {
        if (self) self->Return(done);
    });
    // The deed counts from a combo of 2, one earlier than the coins.
    if (combo > 1) Did(Deed::MadeCombo);
}

void ComboPlayControl::Return(Handle<ComboPlayer> player) {
    player->ResetComboPlayer();
    player->GetObject().SetActive(false);
    _comboPool.push_back(player);
}

}  // namespace Game

/*
 * Shows one reward as a picture, a skeleton icon or an avatar, with its count or duration as text.
 * Each SetData goes through Begin, which stores the data, hides the parts and gives out a request
 * number. After waiting for a load, the code compares that number with _request and leaves the
 * parts alone if a newer call has come, so a slow load can't cover a later reward. ChangeAmount
 * then counts the shown text to another amount.
 */
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(CommonRewardIconItem);

static constexpr float SkeletonScale = 0.72f;

const ItemEntry* CommonRewardIconData::ItemEntry() const {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<Game::ItemEntry>(Id);
}

// _textCount isn't looked up here and may be null, which Begin, SetCountTextDisplay and
// ChangeAmount allow for.
void CommonRewardIconItem::Constructed() {
    _loaderIcon = Need<UILoader>("LoaderIcon");
    _graphIcon = Need("GraphIcon");
    _graphAvatar = Need<UIGraph>("GraphAvatar");
    _compTimeLimit = Need<UIComponent>("CompTimeLimit");
    _textTimeLimit = _compTimeLimit->Need<UIText>("TextTimeLimit");
}

// Null both for other kinds of items and for consumables without a lasting effect, so callers need
// to test only the pointer.
const ConsumablesEntry* CommonRewardIconItem::TimeEffectProp() const {
    const auto* prop = dynamic_cast<const ConsumablesEntry*>(ItemEntry());
    return prop && prop->IsTimeEffectProp() ? prop : nullptr;
}

uint32_t CommonRewardIconItem::Begin(CommonRewardIconData data) {
    _rewardData = std::move(data);
    // A count still running would go on writing the old reward's amounts into the text.
    _change.Kill();
    for (Handle<UIObject> part :
         {Handle<UIObject>(_loaderIcon), _graphIcon, Handle<UIObject>(_graphAvatar), Handle<UIObject>(_compTimeLimit),
          Handle<UIObject>(_textCount), Handle<UIObject>(_avatarItem)})
        if (part) part->SetVisible(false);
    return ++_request;
}

// Any item.

Task<> CommonRewardIconItem::SetData(const Game::Reward& reward, std::string specifiedText,
                                     bool forceShowCountTextField, bool useSkeletalIcon) {
    return SetData(reward.Id, reward.Amount, std::move(specifiedText), forceShowCountTextField, useSkeletalIcon);
}
Task<> CommonRewardIconItem::SetData(int id, int amount, std::string specifiedText, bool forceShowCountTextField,
                                     bool useSkeletalIcon) {
    return SetData(
        CommonRewardIconData{id, amount, std::move(specifiedText), forceShowCountTextField, useSkeletalIcon});
}

Task<> CommonRewardIconItem::SetData(CommonRewardIconData data) {
    uint32_t request = Begin(std::move(data));
    const Game::ItemEntry* item = ItemEntry();
    if (!item) co_return;
    if (dynamic_cast<const AvatarEntry*>(item)) {
        co_await SetAvatarDisplay(request);
    } else {
        // What lasts has one picture for all its durations.
        const ConsumablesEntry* prop = TimeEffectProp();
        EffectType effect = prop ? prop->Effect : EffectType::None;
        // Two effects have one fixed picture each, named by the suffix. A TimeLimitProp shows the
        // picture of the item whose id is its EffectParam, and everything else shows its own.
        std::string suffix;
        int iconId = item->Id;
        if (effect == EffectType::InfiniteEnergy) suffix = "12040141_1";
        if (effect == EffectType::InstantDelivery) suffix = "12180361_1";
        if (effect == EffectType::TimeLimitProp) iconId = prop->EffectParam;
        // Can be true only when prop isn't null, since the effect is None without one. The
        // dereference of prop below relies on that.
        bool isTimed = !suffix.empty() || effect == EffectType::TimeLimitProp;
        if (suffix.empty()) {
            co_await IconLoadHelper::LoadPackage(item->Id);
            if (request != _request) co_return;
            const auto* shown = PersistentObjectLocator::Get<GameConfig>().QueryById<Game::ItemEntry>(iconId);
            co_await SetIconDisplay(shown ? shown->IconUrl() : "", std::to_string(iconId), request);
        } else {
            co_await SetIconDisplay("ui://CommonResIconPackage/icon_" + suffix, suffix, request);
        }
        // SetIconDisplay also returns early when it is outdated, so the number is checked again
        // before the time is written.
        if (request != _request) co_return;
        if (isTimed) SetTimeTextDisplay(*prop);
    }
    if (request == _request && CheckShowCountText()) SetCountTextDisplay();
}

Task<> CommonRewardIconItem::SetIconDisplay(std::string url, std::string suffix, uint32_t request) {
    // The flat picture is set in any case but stays hidden until the skeleton is known to be
    // missing or wasn't asked for, so the two never show together.
    _loaderIcon->SetUrl(std::move(url));
    if (_rewardData.UseSkeletalIcon) {
        Handle<SceneObject> icon =
            co_await SkeletonIconHelper::SetSkeletonIcon(_graphIcon, std::move(suffix), false, SkeletonScale);
        // The parts already belong to the newer request, whose visibility must not be touched.
        if (request != _request) co_return;
        if (icon) {
            _graphIcon->SetVisible(true);
            co_return;
        }
    }
    _loaderIcon->SetVisible(true);
}

Task<> CommonRewardIconItem::SetAvatarDisplay(uint32_t request) {
    // Made with the first avatar and reused for later ones. If it can't be made, the avatar's flat
    // picture takes its place.
    if (!_avatarItem) {
        _avatarItem = CommonAvatarItem::CreateInstance();
        if (_avatarItem) _avatarItem->SetParent(_graphAvatar);
    }
    if (!_avatarItem) {
        co_await SetIconDisplay(ItemEntry()->IconUrl(), std::to_string(_rewardData.Id), request);
        co_return;
    }
    co_await _avatarItem->SetAvatar(_rewardData.Id, true);
    if (request == _request) _avatarItem->SetVisible(true);
}

// A picture alone.

void CommonRewardIconItem::SetData(const std::string& url, int amount, std::string specifiedText) {
    // Nothing is awaited here, but Begin is still needed to outdate a load that is under way. With
    // no item to judge by, the count is shown without asking CheckShowCountText.
    Begin({0, amount, std::move(specifiedText)});
    _loaderIcon->SetUrl(url);
    _loaderIcon->SetVisible(true);
    SetCountTextDisplay();
}
void CommonRewardIconItem::SetData(std::shared_ptr<Sprite> picture, int amount, std::string specifiedText) {
    Begin({0, amount, std::move(specifiedText)});
    _loaderIcon->SetSprite(std::move(picture));
    _loaderIcon->SetVisible(true);
    SetCountTextDisplay();
}

// Texts.

bool CommonRewardIconItem::CheckShowCountText() const {
    return _rewardData.ForceShowCountTextField || !RewardHelper::IsOnlyOneCanBeObtained(ItemEntry());
}

void CommonRewardIconItem::SetCountTextDisplay() {
    if (!_textCount) return;
    std::string text = _rewardData.SpecifiedText;
    // A specified text wins and appears unchanged. Otherwise 5 becomes "x5", while an amount of 0
    // or less leaves the field visible but empty.
    int amount = text.empty() ? RewardHelper::GetDisplayAmount(Reward()) : 0;
    if (amount > 0) text = "x" + std::to_string(amount);
    _textCount->SetText(std::move(text));
    _textCount->SetVisible(true);
}

void CommonRewardIconItem::SetTimeTextDisplay(const ConsumablesEntry& prop) {
    // The durations of all pieces are added up: 3 pieces of 30 minutes give 90, shown as 1 hour
    // and 30 minutes.
    _textTimeLimit->SetText(GetTimeText(prop.DurationTime * _rewardData.Amount));
    _compTimeLimit->SetVisible(_rewardData.Amount > 0);
}

// Gives the two largest parts that aren't zero. 1505 minutes are 1 day, 1 hour and 5 minutes, and
// the minutes are dropped; 1445 are 1 day and 5 minutes, and both are shown. Zero or less gives an
// empty text.
std::string CommonRewardIconItem::GetTimeText(int minutes) {
    if (minutes <= 0) return "";
    std::string text;
    int parts = 0;
    auto add = [&](int count, const char* key) {
        if (count == 0 || parts == 2) return;
        if (parts++ > 0) text += ",";
        text += StringUtils::GetLocalizedString(key, count);
    };
    add(minutes / 1440, "TIME_TIPS_D");
    add(minutes % 1440 / 60, "TIME_TIPS_H");
    add(minutes % 60, "TIME_TIPS_M");
    return text;
}

void CommonRewardIconItem::ChangeAmount(int targetAmount, float duration, std::string color) {
    const ConsumablesEntry* prop = TimeEffectProp();
    Handle<UIText> text = prop ? _textTimeLimit : _textCount;
    if (!text) return;
    // Lasting props count in minutes, not pieces: from 1 to 3 pieces of 30 minutes the text runs
    // from 30 to 90.
    int unit = prop ? prop->DurationTime : 1;
    // The target is stored at once, so a further call starts from it even if this count is cut
    // short.
    int from = std::exchange(_rewardData.Amount, targetAmount) * unit;
    bool isTime = prop != nullptr;
    auto show = [text, isTime, color = std::move(color)](double value) {
        int whole = static_cast<int>(value);
        std::string shown = isTime ? GetTimeText(whole) : "x" + std::to_string(whole);
        // The color is a pattern into which the count is put, not a tint; times ignore it.
        text->SetText(isTime || color.empty() ? shown : Format(color, shown));
    };
    _change.Kill();
    if (duration <= 0) return show(targetAmount * unit);
    // Tied to the text's life rather than to this item's, as the text is what each step writes to.
    _change = Tween::FromTo<double>(text.Life(), from, targetAmount * unit, duration, show).SetEase(Ease::Linear);
}

}  // namespace Game

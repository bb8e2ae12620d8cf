/*
 * Takes one reward cell from its first appearance to its departure. Init stores the row and hides
 * the parts, PlayAnimation chooses a course by the row's DisplayType and awaits its steps, and
 * PlayFlyInBagAnimation starts the departure and returns the seconds to wait for it. Init must
 * come first: without a stored row the other two do nothing. The courses share the same icon,
 * amount text, bars and effect graphs, so each relies on the clean state that HideAll leaves and
 * shows just the parts it needs.
 */
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(CommonRewardItem);

namespace {

constexpr float FillSeconds = 0.2f;
constexpr float EffectUnits = 100;  // design units in a unit of an effect

constexpr const char* BottomEffect = "Effect_UI_tongyongguangxiao3";
constexpr const char* SynthesisEffect = "Effect_UI_daojusuipianhecheng";

// What plays around the pieces of a pet.
constexpr const char* PetCardUp = "Effect_UI_chongwusuipiankaikaweimanmiddle2";
constexpr const char* PetBarUp = "Effect_UI_chongwusuipiankaikaweimanmiddle";
constexpr const char* PetSpark = "Effect_UI_chongwusuipiankaikaweimanup";
constexpr const char* PetUpgradeDown = "Effect_UI_chongwusuipiankaikamandow";
constexpr const char* PetUpgradeCardUp = "Effect_UI_chongwusuipiankaikamanmiddle";
constexpr const char* PetUpgradeBarUp = "Effect_UI_chongwusuipiankaikamanup";

// Null when the row's entry is missing or is no fragment, so each user below has a fallback of its
// own.
const FragmentEntry* FragmentOf(const DisplayReward& reward) {
    return dynamic_cast<const FragmentEntry*>(reward.RewardEntry());
}

// The number of pieces that fills the green bar, 20 when the row has no fragment entry.
int WholeOf(const DisplayReward& reward) {
    const FragmentEntry* fragment = FragmentOf(reward);
    return fragment ? fragment->QueryDefaultQuantity() : 20;
}

// Does not return null: for a pet the profile does not know, it hands out a fresh PetItem that
// carries just the id, and callers read levels from it without a check.
PetRef PetOf(const DisplayReward& reward) {
    const FragmentEntry* fragment = FragmentOf(reward);
    int id = fragment ? fragment->ConsumablesId : 0;
    if (PetRef pet = Profile<PetProfile>()->QueryPetItemById(id)) return pet;
    auto unknown = std::make_shared<PetItem>();
    unknown->Id = id;
    return unknown;
}

}  // namespace

void CommonRewardItem::Constructed() {
    _itemBase = Need<UIComponent>("ItemBase");
    _iconItem = _itemBase->Need<CommonRewardIconItem>("CompRewardIcon");
    _graphBottomEffect = _itemBase->Need<UIGraph>("GraphBottomEffect");
    _graphTopEffect = _itemBase->Need<UIGraph>("GraphTopEffect");
    _textCount = _itemBase->Need<UIText>("TextCount");
    _proBarOrange = _itemBase->Need<UIProgressBar>("ProgressBarOrange");
    _proBarGreen = _itemBase->Need<UIProgressBar>("ProgressBarGreen");
    _loaderPetFragmentQuality = _itemBase->Need<UILoader>("LoaderPetFragmentQuality");
    // The icon writes its amount into this cell's own text, so fading, scaling or a new font
    // applied to _textCount here also affects what the icon shows.
    _iconItem->InitUI(_textCount);
    HideAll();
}

void CommonRewardItem::Init(DisplayReward displayReward, int animationTime) {
    _displayReward = std::move(displayReward);
    _itemShowAnimTime = animationTime;
    HideAll();
}

void CommonRewardItem::HideAll() {
    // A pooled cell may have shrunk away in its last flight.
    Tween::KillAllOf(this);
    // Comes after the tweens are killed, or a shrink still running would overwrite it. The base
    // class is named because this class's own SetScale changes _itemBase, while the shrinking
    // works on the cell itself.
    UIComponent::SetScale(1);
    for (Handle<UIObject> part :
         std::initializer_list<Handle<UIObject>>{_graphBottomEffect, _graphTopEffect, _iconItem, _textCount,
                                                 _proBarOrange, _proBarGreen, _loaderPetFragmentQuality})
        part->SetVisible(false);
}

// Appearing.

Task<> CommonRewardItem::PlayAnimation(bool playAnimation) {
    if (!_displayReward) co_return;
    // A copy, because the course is suspended many times and another Init meanwhile would replace
    // the stored row under it.
    const DisplayReward reward = *_displayReward;
    switch (reward.DisplayType) {
        case RewardDisplayType::PetFragment: co_await ShowPetFragment(reward, playAnimation); break;
        case RewardDisplayType::ConsumableFragment: co_await ShowConsumableFragment(reward, playAnimation); break;
        case RewardDisplayType::PetFragmentToCurrency:
        case RewardDisplayType::ConsumableFragmentToConsumable:
            // The conversion already ends on the target's icon, so the call after it repeats that
            // state; without the animation it is the only step.
            if (playAnimation) co_await ShowConversion(reward);
            co_await ShowIcon(reward.TargetId, reward.TargetAmount);
            break;
        case RewardDisplayType::Avatar:
        case RewardDisplayType::Emoji:
            // No amount is passed, so the default of -1 shows none, and the animation below has no
            // text to fade in.
            co_await ShowIcon(reward.RewardId);
            if (playAnimation) co_await PlayShowAnimation(false);
            break;
        default:
            co_await ShowIcon(reward.RewardId, reward.RewardAmount, reward.SpecifiedAmountText);
            if (playAnimation) co_await PlayShowAnimation(true);
    }
    ShowEffect("GraphBottomEffect", BottomEffect, 1.2f);
}

Task<> CommonRewardItem::ShowIcon(int id, int amount, std::string specifiedText) {
    // The icon is made visible only after its data is set, so a reused cell does not uncover the
    // picture of its previous reward while loading.
    co_await _iconItem->SetData(id, amount, std::move(specifiedText));
    _iconItem->SetVisible(true);
}

Task<> CommonRewardItem::PlayShowAnimation(bool containText) {
    _itemBase->Transition("Show").Play();
    if (containText)
        Tween::FromTo<float>(_textCount.Life(), 0, 1, 0.3f,
                             [text = _textCount](float alpha) { text->SetAlpha(alpha); });
    // The transition and the fade run side by side, and this wait alone decides when the next step
    // begins. With a time below 300 the next step starts while the amount is still fading in.
    co_await Milliseconds(_itemShowAnimTime);
}

void CommonRewardItem::ShowBar(const Handle<UIProgressBar>& bar, double value, double whole) {
    bar->SetMax(whole);
    bar->SetValue(value);
    bar->SetVisible(true);
}

// A spark rides on the end of the bar.
Task<> CommonRewardItem::Fill(Handle<UIProgressBar> bar, double value) {
    Handle<UIObject> spark = _itemBase->Need("GraphProgressEffectNode");
    // Puts the spark at the filled end, halfway down the bar: at x 40 with a width of 200 and a
    // share of 0.25 it stands at x 90. The handles are captured by value because the tween keeps
    // calling this.
    auto ride = [bar, spark] {
        spark->SetPosition(bar->Position() + Vec2{bar->Width() * bar->Share(), bar->Height() / 2});
    };
    // Placed once before the effect is shown, otherwise the spark would start where the last fill
    // left it.
    ride();
    ShowEffect("GraphProgressEffectNode", PetSpark, 1);
    bar->TweenTo(value, FillSeconds).OnStep(ride);
    co_await Seconds(FillSeconds);
    spark->SetVisible(false);
}

Task<> CommonRewardItem::ShowConsumableFragment(DisplayReward reward, bool playAnimation) {
    // For this kind TargetAmount is the new total, not the gain: an OldAmount of 5 and a
    // TargetAmount of 8 with a whole of 20 move the bar from 5 to 8.
    int whole = WholeOf(reward);
    co_await ShowIcon(reward.RewardId);
    if (playAnimation) {
        co_await PlayShowAnimation(false);
        ShowBar(_proBarGreen, reward.OldAmount, whole);
        co_await Fill(_proBarGreen, reward.TargetAmount);
        co_await CheckGuide(Lessons::Pieces, "FirstFragment");
    }
    // Both ways end here, so the bar shows the same final state whether or not it was animated.
    ShowBar(_proBarGreen, reward.TargetAmount, whole);
}

// Fragments become what they complete, and surplus pieces of a pet money.
Task<> CommonRewardItem::ShowConversion(DisplayReward reward) {
    // Pieces that complete an item show a bar instead of an amount, while surplus pet pieces show
    // their amount and no bar.
    bool isCompleted = reward.DisplayType == RewardDisplayType::ConsumableFragmentToConsumable;
    co_await ShowIcon(reward.RewardId, isCompleted ? -1 : reward.RewardAmount);
    co_await PlayShowAnimation(!isCompleted);
    if (isCompleted) {
        int whole = WholeOf(reward);
        ShowBar(_proBarGreen, reward.OldAmount, whole);
        // Fills to the whole and not to the row's amount: with 15 of 20 there before, the bar runs
        // from 15 to 20 and then gives way to the finished item.
        co_await Fill(_proBarGreen, whole);
        co_await CheckGuide(Lessons::PiecesOfBooster, "FirstFragmentToConsumable");
    }
    ShowEffect("GraphTopEffect", SynthesisEffect, 1);
    // The bar and the amount belong to the pieces, so they go before the icon is exchanged for the
    // target's.
    _proBarGreen->SetVisible(false);
    _textCount->SetVisible(false);
    _itemBase->Transition("Hide").Play();
    co_await Milliseconds(600);
    co_await ShowIcon(reward.TargetId, reward.TargetAmount);
    co_await PlayShowAnimation(true);
    co_await While([] { return Guides().CheckGuideIsPlayingById(Lessons::WholeBooster); });
}

Task<> CommonRewardItem::ShowPetFragment(DisplayReward reward, bool playAnimation) {
    // The end of the bar is read from the pet's profile and only its start from the row, so the
    // pieces must already be booked in the profile when this runs.
    PetRef pet = PetOf(reward);
    const FragmentEntry* fragment = FragmentOf(reward);
    co_await ShowIcon(reward.RewardId);
    _loaderPetFragmentQuality->SetUrl("ui://CommonResUIPackage/Fragment_Quality_" +
                                      std::to_string(fragment ? fragment->Quality : 1));
    _loaderPetFragmentQuality->SetVisible(true);
    if (playAnimation) {
        co_await PlayShowAnimation(false);
        co_await FillPetBar(pet, reward.OldAmount);
    }
    // Also corrects the bar after FillPetBar, which may return with the old level's full bar still
    // standing.
    ShowBar(_proBarOrange, pet->CurrentLevelFragmentCount(), pet->CurrentLevelUpgradeConsume());
    if (pet->IsMaxLevel()) _proBarOrange->Need("title")->SetText(StringUtils::GetLocalizedString("UPGRADE_MAX"));
}

// A full bar means a new level, and begins again for the next one.
Task<> CommonRewardItem::FillPetBar(PetRef pet, int oldAmount) {
    // With 7 of 10 pieces before and 5 new ones, the bar runs from 7 to 10, the level effects
    // play, and it runs again from 0 to 2 against the next level's need. Several levels gained at
    // once still give one full bar, followed by the current level's.
    int oldLevel = pet->GetLevelByFragmentCount(oldAmount), oldNeed = pet->GetLevelUpgradeConsumeByLevel(oldLevel);
    bool isLevelUp = oldLevel < pet->Level;
    ShowBar(_proBarOrange, pet->GetCurrentLevelHaveFragmentCountByFragmentCount(oldAmount), oldNeed);
    // The level effects further down use the same graph nodes, so these two play only when no
    // level is gained.
    if (!isLevelUp) {
        ShowEffect("GraphIconUpEffectNode", PetCardUp, 1);
        ShowEffect("GraphProgressBarUpEffectNode", PetBarUp, 1);
    }
    co_await Fill(_proBarOrange, isLevelUp ? oldNeed : pet->CurrentLevelFragmentCount());
    if (!isLevelUp) co_return;
    ShowEffect("GraphIconDownEffectNode", PetUpgradeDown, 1);
    ShowEffect("GraphIconUpEffectNode", PetUpgradeCardUp, 1);
    ShowEffect("GraphProgressBarUpEffectNode", PetUpgradeBarUp, 1);
    co_await Milliseconds(500);
    // At the highest level, or when the pieces ended exactly on a level, there is nothing left to
    // fill; ShowPetFragment sets the final bar.
    if (pet->IsMaxLevel() || pet->CurrentLevelFragmentCount() == 0) co_return;
    ShowBar(_proBarOrange, 0, pet->CurrentLevelUpgradeConsume());
    co_await Fill(_proBarOrange, pet->CurrentLevelFragmentCount());
}

Task<> CommonRewardItem::CheckGuide(int guideId, std::string condition) {
    GuideManager& guides = GuideManager::Instance();
    // Starts nothing while another guide plays or once this one is complete. The trigger goes by
    // the condition and the wait below by the id, so both must belong to the same guide; if it did
    // not start, the wait ends at once.
    if (guides.IsInGuide() || guides.CheckGuideComplete(guideId)) co_return;
    guides.CheckGuideTrigger<TriggerGuideType::CustomCondition>({std::move(condition)});
    while (guides.CheckGuideIsPlayingById(guideId)) co_await NextFrame();
}

void CommonRewardItem::ShowEffect(const char* graph, const char* effect, float scale) {
    // The loading is detached, so callers go on without waiting for the effect. A scale of 1.2
    // reaches the graph as 120.
    auto place = _itemBase->Need<UIGraph>(graph);
    place->SetVisible(true);
    ToolkitUtils::CreateObjectToGGraph(std::string("Assets/Game/Effects/") + effect + ".prefab", place,
                                       scale * EffectUnits)
        .Detach();
}

// Leaving.

float CommonRewardItem::PlayFlyInBagAnimation(const CommonRewardItemFlyData& data) {
    if (!_displayReward) return 0;
    // Without a FlyCount the amount decides: 50 with a maximum of 5 gives 5 icons, and 0 still
    // gives one. The inner max keeps the upper bound from falling below the lower one, which
    // std::clamp does not allow.
    int count = data.FlyCount > 0 ? data.FlyCount : _displayReward->TargetAmount;
    count = std::clamp(count, 1, std::max(data.MaxFlyCount, 1));
    if (RewardHelper::IsOnlyOneCanBeObtained(_iconItem->ItemEntry())) count = 1;
    // One icon takes 0.5 seconds, five take 0.9.
    float seconds = 0.1f * count + 0.4f;

    const ItemEntry* target = _displayReward->TargetEntry();
    const auto* currency = dynamic_cast<const CurrencyEntry*>(target);
    const auto* consumable = dynamic_cast<const ConsumablesEntry*>(target);
    Handle<UIObject> icon = _iconItem;
    bool isLeaving = data.HideSelfInTheBeginningOfFlying;
    // The first destination that fits wins: a given position, a currency bar that has this
    // currency, the energy bar for infinite energy, then the bag. The two bars take a second
    // longer, so five icons need 1.9 seconds.
    if (data.FlyTargetPos) {
        IconFlyHelper::PlayIconFlyingAnim(icon, *data.FlyTargetPos,
                                          {.FlyCount = count,
                                           .TweenToScale = data.TargetScale,
                                           .EveryFlightEndCallBack = data.FlyTargetEveryFlightEndCallBack});
    } else if (currency && data.CurrencyHud && data.CurrencyHud->CheckHudHasCurrencyById(TargetId())) {
        data.CurrencyHud->ChangeDisplayById(TargetId(), count, icon, true, true);
        seconds += 1;
    } else if (consumable && consumable->Effect == EffectType::InfiniteEnergy && data.EnergyHud) {
        data.EnergyHud->ChangeDisplay(count, icon, true);
        seconds += 1;
    } else if (!data.HasBag) {
        // Nothing flies here, so the cell shrinks even if the caller wanted it to stay.
        isLeaving = true;
    } else {
        IconFlyHelper::PlayIconFlyingAnim(icon, IconFlySharedConsts::BagPosition(),
                                          {.FlyCount = count, .TweenToScale = 0.6f});
    }
    if (isLeaving) {
        _graphBottomEffect->SetVisible(false);
        // Tied to this cell, so that HideAll can stop it on reuse. Its 0.2 seconds are over before
        // even the shortest returned time of 0.5.
        Tween::FromTo<float>(this, 1, 0, 0.2f, [this](float scale) { UIComponent::SetScale(scale); });
    }
    return seconds;
}

// Looks.

void CommonRewardItem::SetScale(float scale) {
    // Scales the inner base and not the cell, so a host's scale survives the reset in HideAll and
    // may be set before Init.
    _itemBase->SetScale(scale);
}
void CommonRewardItem::SetTextCountScale(float scale) {
    _textCount->SetScale(scale);
}

void CommonRewardItem::ChangeFont(const std::string& font) {
    for (Handle<UIText> text :
         {_textCount, _proBarOrange->Need<UIText>("title"), _proBarGreen->Need<UIText>("title")}) {
        // The style is copied and put back with only the font changed, which keeps its other
        // settings.
        TextStyle style = text->Style();
        style.Font = font;
        text->SetStyle(std::move(style));
    }
}

void CommonRewardItem::ChangeTextColor(const std::string& textName, const std::string& color,
                                       const std::string& outlineColor) {
    Handle<UIText> text;
    if (textName == "TextCount") text = _textCount;
    if (textName == "OrangeProBarTitle") text = _proBarOrange->Need<UIText>("title");
    if (textName == "GreenProBarTitle") text = _proBarGreen->Need<UIText>("title");
    // An unknown name changes nothing.
    if (!text) return;
    text->SetTint(std::string_view(color));
    UITextEdge edge = text->Edge();
    // A colour that cannot be read leaves the outline as it was.
    edge.OutlineTint = ReadHtmlColor(outlineColor).value_or(edge.OutlineTint);
    text->SetEdge(edge);
}

Handle<UILoader> CommonRewardItem::IconLoader() const {
    return _iconItem->LoaderIcon();
}

bool CommonRewardItem::CheckIsFragment() const {
    if (!_displayReward) return false;
    if (_displayReward->DisplayType == RewardDisplayType::ConsumableFragment) return true;
    // Pieces of a pet count only while its level is below 1; later ones no longer qualify for the
    // guide.
    return _displayReward->DisplayType == RewardDisplayType::PetFragment && PetOf(*_displayReward)->Level < 1;
}
bool CommonRewardItem::CheckIsFragmentToConsumable() const {
    return _displayReward && _displayReward->DisplayType == RewardDisplayType::ConsumableFragmentToConsumable;
}

}  // namespace Game

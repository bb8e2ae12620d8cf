/*
 * Presents a set of rewards screen by screen and sends each screen off to the bars or the bag.
 * InitData splits the rows into stages, OnShown starts the opening flow of gift box, rewards and
 * prompts, and each accepted click flies the current screen away, then shows the next stage or
 * ends the window. _displayStage is the gate between the flows and the player: a click hurries the
 * rewards while they appear and goes on only once they are all shown. Both flows run detached
 * inside Run, so a failure in either still leads to End.
 */
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"

#include <algorithm>
#include <map>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/CommonRewardUI/CommonOutfitRewardItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/PetUpgradeLevelWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(CommonRewardWindow);

namespace {

constexpr size_t MostRowsOnOneScreen = 21, OutfitRewardsCountOnOneScreen = 3;
constexpr float FadeSeconds = 0.2f, AppearSeconds = 0.3f, DimmedAlpha = 0.7f;
constexpr float ShiftPerCurrency = 106;  // keeps a bar with several currencies near the middle
constexpr int BlockingGuides[] = {Lessons::Pieces, Lessons::PiecesOfBooster,
                                  Lessons::WholeBooster};  // point to what the window shows

std::string TemplateOf(const std::string& name) {
    return "Assets/Game/Common/Prefabs/" + name + ".prefab";
}
// BoxSkeletonType::Gift takes the default branch, which PlayGiftBoxShowAnimation relies on for its
// fallback box.
std::string TemplateOf(BoxSkeletonType box) {
    switch (box) {
        case BoxSkeletonType::TreasureBox: return TemplateOf("TreasureBox");
        case BoxSkeletonType::GuildChests: return TemplateOf("GuildChest");
        case BoxSkeletonType::DizivezuveFun: return TemplateOf("DizivezuveFunBox");
        default: return TemplateOf("NormalGiftBox");
    }
}
const std::string GiftBoxEffect = "Assets/Game/Effects/GiftBoxEffect.prefab";

void Fade(const Handle<UIObject>& object, float to, float seconds = FadeSeconds) {
    // Starts from the present alpha, so a fade that follows another does not jump.
    Tween::FromTo<float>(object.Life(), object->Alpha(), to, seconds,
                         [object](float alpha) { object->SetAlpha(alpha); });
}

bool IsCurrencyWithHud(const DisplayReward& row) {
    // Asks for the target and not the reward itself, so surplus pet pieces that turn into a
    // currency count as that currency.
    const auto* currency = dynamic_cast<const CurrencyEntry*>(row.TargetEntry());
    return currency && currency->IsHaveHUD;
}
bool IsHearts(const DisplayReward& row) {
    const auto* item = dynamic_cast<const ConsumablesEntry*>(row.TargetEntry());
    return item && item->Effect == EffectType::InfiniteEnergy;
}

// The pet whose level these pieces raised, otherwise null. The old amount gives the level before
// and the profile the level now: 2 before and 3 now returns the pet, 3 and 3 does not. The profile
// must therefore already contain the reward.
PetRef RaisedPet(const DisplayReward& row) {
    const auto* fragment = dynamic_cast<const FragmentEntry*>(row.RewardEntry());
    if (row.DisplayType != RewardDisplayType::PetFragment || !fragment) return nullptr;
    PetRef pet = Profile<PetProfile>()->QueryPetItemById(fragment->ConsumablesId);
    return pet && pet->GetLevelByFragmentCount(row.OldAmount) < pet->Level ? pet : nullptr;
}

bool CheckClosingIsNotAllowed() {
    return std::ranges::any_of(BlockingGuides,
                               [](int id) { return GuideManager::Instance().CheckGuideIsPlayingById(id); });
}

}  // namespace

// What there is to show.

std::vector<CommonRewardWindow::Rows> CommonRewardWindow::StagesOf(const Rows& rows) {
    using enum RewardDisplayType;
    // Up to 21 rows share one screen, apart from outfits, which get pages of their own. Beyond
    // that the rows are split by kind in a fixed order, and kinds are joined only where they fit
    // together.
    std::vector<Rows> stages;
    auto add = [&stages](Rows stage) {
        // Empty stages are dropped, so a stage that exists has at least one row.
        if (!stage.empty()) stages.push_back(std::move(stage));
    };
    // Copies the rows of the given types and keeps their order.
    auto pick = [&rows](auto... types) {
        Rows picked;
        for (const DisplayReward& row : rows)
            if (((row.DisplayType == types) || ...)) picked.push_back(row);
        return picked;
    };
    auto join = [](Rows first, const Rows& second) {
        first.insert(first.end(), second.begin(), second.end());
        return first;
    };
    auto addOutfits = [&] {
        Rows outfits = pick(DressUpOutfit);
        // Seven outfits become pages of 3, 3 and 1; the min keeps the last page from reaching past
        // the end.
        for (size_t i = 0; i < outfits.size(); i += OutfitRewardsCountOnOneScreen)
            add(Rows(outfits.begin() + i,
                     outfits.begin() + std::min(i + OutfitRewardsCountOnOneScreen, outfits.size())));
    };
    if (rows.size() <= MostRowsOnOneScreen) {
        addOutfits();
        Rows others = rows;
        std::erase_if(others, [](const DisplayReward& row) { return row.DisplayType == DressUpOutfit; });
        add(std::move(others));
        return stages;
    }
    add(pick(Currency));
    addOutfits();
    add(pick(DressUp));
    Rows boosters = pick(Consumable), completed = pick(ConsumableFragmentToConsumable),
         fragments = pick(ConsumableFragment), others = pick(Avatar, Emoji, Other);
    // Adds up the sizes of the lists. With 10 boosters, 4 completed, 5 fragments and 6 others the
    // sum of 25 is too much for one screen, so boosters and others share one with 16 and the rest
    // share another with 9.
    auto fit = [](auto&... lists) { return (lists.size() + ...) <= MostRowsOnOneScreen; };
    if (fit(boosters, completed, fragments, others)) {
        add(join(join(join(boosters, completed), fragments), others));
    } else {
        bool othersFit = fit(boosters, others);
        add(othersFit ? join(boosters, others) : boosters);
        if (fit(completed, fragments)) {
            add(join(completed, fragments));
        } else {
            add(completed);
            add(fragments);
        }
        // When they fitted, they have already gone out together with the boosters.
        if (!othersFit) add(others);
    }
    add(pick(PetFragment, PetFragmentToCurrency));
    return stages;
}

Task<> CommonRewardWindow::Initialize(std::shared_ptr<CommonRewardWindowData> data) {
    InitData(std::move(data));
    // Without data no handle below is set; OnShown then closes the window instead of starting the
    // show.
    if (!_data) co_return;
    std::vector<int> ids;
    for (const DisplayReward& row : _wholeDisplayRewards) ids.push_back(row.RewardId);
    co_await IconLoadHelper::LoadPackage(std::move(ids));
    InitUI();
}

void CommonRewardWindow::InitData(std::shared_ptr<CommonRewardWindowData> data) {
    _data = std::move(data);
    if (!_data) return;
    _wholeDisplayRewards = _data->Rewards.Rows();
    // Collected from the plain rewards for End, which opens the window for new avatars with them.
    for (const Reward& reward : _data->Rewards.Items())
        if (dynamic_cast<const AvatarEntry*>(reward.ItemEntry())) _avatarRewardIds.push_back(reward.Id);
    for (const DisplayReward& text : _data->SpecifiedRewardText) {
        // Only the first row with this id takes the text, and a text without a row is ignored.
        // This must happen before StagesOf, which copies the rows.
        auto row = std::ranges::find(_wholeDisplayRewards, text.RewardId, &DisplayReward::RewardId);
        if (row != _wholeDisplayRewards.end()) row->SpecifiedAmountText = text.SpecifiedAmountText;
    }
    _stageDisplayRewards = StagesOf(_wholeDisplayRewards);
    if (_stageDisplayRewards.empty()) return;
    // The first stage becomes the current one, and _stageDisplayRewards keeps only those still to
    // come; once it is empty, the screen on show is the last.
    _currentDisplayRewards = _stageDisplayRewards.front();
    _stageDisplayRewards.erase(_stageDisplayRewards.begin());
}

void CommonRewardWindow::InitUI() {
    Handle<UIComponent> content = Content();
    _blackMask = content->Need("BlackMask");
    _title = content->Need("TextTitle");
    _tips = content->Need("TextTips");
    _rewardList = content->Need<UIList>("RewardList");
    _outfitRewardList = content->Need<UIList>("OutfitRewardList");
    _graphGift = content->Need<UIGraph>("GraphGift");
    // The entry of the gift box scales this graph, which with a central pivot grows from its
    // middle.
    _graphGift->SetPivot({0.5f, 0.5f});

    Handle<UIObject> hint = content->Need("TextContinue"), next = content->Need("BtnContinue"),
                     more = content->Need("BtnReWatch"), leave = content->Need("BtnCancel");
    bool hasAds = _data->NeedShowAdsBtn;
    content->Need("BtnReWatch/Title")->SetText(StringUtils::GetLocalizedString("BUTTON_WATCH_MORE"));
    content->Need("BtnCancel/Title")->SetText(StringUtils::GetLocalizedString("BUTTON_CONTINUE"));
    // The argument tells whether CloseCallBack runs at the end: BtnContinue and BtnReWatch ask for
    // it, BtnCancel leaves without it.
    next->OnClick.Add(this, [this] { OnContinueBtnClick(true); });
    more->OnClick.Add(this, [this] { OnContinueBtnClick(true); });
    leave->OnClick.Add(this, [this] { OnContinueBtnClick(false); });
    // Without ads this button is there from the start, so a click can hurry the rewards; the
    // prompts wait until a screen is complete.
    next->SetVisible(!hasAds);
    for (const Handle<UIObject>& object : {hint, more, leave}) object->SetVisible(false);
    _prompts = hasAds ? std::vector{more, leave} : std::vector{hint};

    InitHUD();
    _subtitle = content->Need("CompSubtitle");
    _subtitle->SetVisible(!_data->Subtitle.empty());
    content->Need("CompSubtitle/Text")->SetText(_data->Subtitle);
}

// The bars show what was there before, and the icons that arrive count them up.
void CommonRewardWindow::InitHUD() {
    auto money = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    auto hearts = Content()->Need<CommonEnergyHudComponent>("CompEnergyHud");
    money->Hide(HideAnimType::None);
    hearts->Hide(HideAnimType::None);
    // A host that brings a bar of its own leaves both members empty, and RewardFly then takes the
    // bars from the data.
    if (_data->CurrencyHud || _data->EnergyHud) return;

    // Sums by target, so two rows of 50 and 30 of the same currency count as 80.
    std::map<int, int> granted;
    for (const DisplayReward& row : _wholeDisplayRewards)
        if (IsCurrencyWithHud(row)) granted[row.TargetId] += row.TargetAmount;
    if (!granted.empty()) {
        money->SetData(granted, true);
        // One currency shifts nothing, three shift the bar 212 to the left. The subtraction is
        // unsigned and relies on the map not being empty.
        money->SetX(money->X() - ShiftPerCurrency * (granted.size() - 1));
        money->HideAddButton();
        _currencyHud = money;
    }
    if (std::ranges::any_of(_wholeDisplayRewards, IsHearts)) {
        hearts->HideAddButton();
        _energyHud = hearts;
    }
}

// The show.

void CommonRewardWindow::OnShown() {
    UIWindowView::OnShown();
    if (_displayStage != DisplayStage::None) return;  // another window had covered it
    if (!_data) return Close();
    Run(PlayShowAnimation()).Detach();
}

// A show that fails must leave neither the player nor whoever waits for the window's end behind.
Task<> CommonRewardWindow::Run(Task<> flow) {
    // The flows are detached and nobody awaits them, so an exception has to be caught here.
    // Otherwise the stage would stay at a value at which clicks do nothing. The callback runs in
    // this case whatever the player chose.
    try {
        co_await flow;
    } catch (...) {
        LogError("showing rewards", std::current_exception());
        End(true);
    }
}

void CommonRewardWindow::End(bool isShowCallBack) {
    // From here on clicks are ignored. The host's callback runs before the window closes, the
    // message goes out after that, and the window for new avatars opens last.
    _displayStage = DisplayStage::End;
    // Those that flew to a bag or another display have had nobody who counts them.
    if (std::ranges::any_of(_wholeDisplayRewards, IsHearts)) EnergyManager::Instance().CheckUseCacheEnergy();
    if (isShowCallBack && _data->CloseCallBack) Guarded("going on after rewards", _data->CloseCallBack);
    Close();
    Messages().DispatchMessage(MessageKey::CommonRewardWindow_Close);
    if (!_avatarRewardIds.empty()) UIWindowHelper::OpenNewAvatarWindow(_avatarRewardIds);
}

void CommonRewardWindow::ShowTexts() {
    // Also undoes the fades of the previous screen's departure, which is why PlayEndAnimation
    // calls this again before the next stage.
    _title->SetAlpha(1);
    _blackMask->SetAlpha(DimmedAlpha);
    _subtitle->SetAlpha(0);
    Fade(_subtitle, 1, AppearSeconds);
    Tween::FromTo<float>(_subtitle.Life(), 0.6f, 1, AppearSeconds, [subtitle = _subtitle](float width) {
        subtitle->SetScale(Vec2{width, 1});
    });
}

void CommonRewardWindow::ShowPrompts() {
    for (const Handle<UIObject>& prompt : _prompts) {
        // Made transparent before it becomes visible, so that it does not flash up ahead of its
        // fade.
        prompt->SetAlpha(0);
        prompt->SetVisible(true);
        Fade(prompt, 1);
    }
}

Task<> CommonRewardWindow::PlayShowAnimation() {
    ShowTexts();
    for (Handle<UIObject> part : std::initializer_list<Handle<UIObject>>{_rewardList, _outfitRewardList, _graphGift})
        part->SetVisible(false);
    if (_data->IsShowGiftBox) co_await PlayGiftBoxShowAnimation();
    co_await PlayRewardsShowAnimation();
    _tips->SetText(_data->CustomTipAtShowEnd);
    ShowPrompts();
}

// The gift box.

Task<> CommonRewardWindow::PlayGiftBoxShowAnimation() {
    _title->SetVisible(_data->ShowTitleWhenPlayGiftBoxAni);
    AssetsManager& assets = AssetsManager::Instance();
    // An empty path takes the box for BoxSkeletonType, a bare name such as "MyBox" becomes
    // "Assets/Game/Common/Prefabs/MyBox.prefab", and anything with a slash is used as it is.
    std::string path = _data->GiftBoxPath;
    if (path.empty())
        path = TemplateOf(_data->BoxSkeletonType);
    else if (path.find('/') == std::string::npos)
        path = TemplateOf(path);
    Handle<SceneObject> box = co_await assets.LoadAndInstanceAsync(path);
    // If this one cannot be loaded either, the box is skipped and the rewards follow directly.
    if (!box) box = co_await assets.LoadAndInstanceAsync(TemplateOf(BoxSkeletonType::Gift));
    if (box) {
        // From here on the holder owns it.
        _graphGift->SetContent(new UIHolder(box));
        Handle<SceneObject> place = box->Find("EffectPoint");
        Handle<SceneObject> fireworks = co_await assets.LoadAndInstanceAsync(GiftBoxEffect, place ? place : box);
        _displayStage = DisplayStage::GiftBoxDisplaying;
        // Centres the box in the graph: half of its size, in units of 100 and with y pointing up.
        // A graph of 400 by 300 gives (2, -1.5).
        box->SetLocalPosition(Vec2{_graphGift->Width(), -_graphGift->Height()} / 200);
        // Shown only now that the box is in place and the fireworks have been loaded.
        _graphGift->SetVisible(true);
        if (_data->IsHaveGiftBoxEnterPos) {
            Vec2 from = _data->GiftBoxEnterPos, to = _graphGift->Position();
            // Not awaited, so the box opens while it is still flying in. Start and end are read
            // beforehand because the tween moves the graph itself; halfway, a small scale of 0.2
            // has grown to 0.6.
            Tween::FromTo<float>(_graphGift.Life(), 0, 1, 0.5f,
                                 [gift = _graphGift, from, to, small = _data->GiftBoxEnterScale](float way) {
                                     gift->SetPosition(from + (to - from) * way);
                                     gift->SetScale(small + (1 - small) * way);
                                 });
        }
        co_await OpenGiftBox(box->GetInChildren<SkeletalAnimation>(true), fireworks);
    }
    _title->SetVisible(true);
}

std::string CommonRewardWindow::GiftAnimationOf(const SkeletalAnimation& box) const {
    // A given name comes first, then the animation for the box's rank if the skeleton has it, such
    // as "box2_work" for rank 2, then the one for the colour. The bundle supplies the colour only
    // when the data names none.
    std::string name = _data->GiftAnimationName;
    if (name.empty()) {
        GiftType color = _data->GiftType;
        const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(_data->RewardBundleId);
        if (color == GiftType::None && bundle) color = static_cast<GiftType>(bundle->AnimationType);
        name = ToLower(EnumName(color)) + "_work";
        std::string ranked = "box" + std::to_string(static_cast<int>(_data->BoxRank)) + "_work";
        if (box.CheckHaveAnim(ranked)) name = ranked;
    }
    // Even a given name is checked, so a skeleton without it plays its default animation.
    return box.CheckHaveAnim(name) ? name : box.GetDefaultWorkAnimationName();
}

Task<> CommonRewardWindow::OpenGiftBox(Handle<SkeletalAnimation> box, Handle<SceneObject> fireworks) {
    if (!box) co_return;
    // Does nothing when the fireworks were not loaded or have no part of that name.
    auto light = [fireworks](const char* name) {
        if (Handle<SceneObject> effect = fireworks ? fireworks->Find(name) : nullptr) effect->SetActive(true);
    };
    // Kept and awaited further down, which leaves room for the first burst before the wait for the
    // animation's end.
    Task<bool> opening = PlayAndWait(box, GiftAnimationOf(*box));
    if (_data->WhetherPlayFireworks) {
        co_await Milliseconds(500);
        light("effect_UI_libao1");
    }
    co_await opening;
    // The handle is tested again because the box may have gone during the waits.
    if (box) box->GetObject().SetActive(_data->AlwaysShowGiftBoxSkeleton);
    // Without fireworks the stage stays at GiftBoxDisplaying until the rewards begin; clicks treat
    // both gift box stages alike and ignore them.
    if (!_data->WhetherPlayFireworks) co_return;
    light("effect_UI_libao2");
    PlaySound(SoundEffect::OpenBox);
    co_await Milliseconds(500);
    _displayStage = DisplayStage::GiftBoxDisplayed;
}

// A screen of rewards.

Task<> CommonRewardWindow::PlayRewardsShowAnimation() {
    // Both lists are emptied for every screen, since the departure goes through both and would
    // otherwise send off cells of the previous one.
    _rewardItemList.clear();
    _outfitRewardItemList.clear();
    _rewardList->SetVisible(false);
    _outfitRewardList->SetVisible(false);
    if (!_currentDisplayRewards.empty()) {
        _displayStage = DisplayStage::RewardListDisplaying;
        PlaySound(SoundEffect::EarnRewards);
        // StagesOf keeps outfits apart from everything else, so one outfit is enough to tell which
        // list the whole screen belongs to.
        bool hasOutfits = std::ranges::any_of(_currentDisplayRewards, [](const DisplayReward& row) {
            return row.DisplayType == RewardDisplayType::DressUpOutfit;
        });
        if (hasOutfits)
            co_await PlayOutfitRewardsShowAnimation();
        else
            co_await PlayNormalRewardsShowAnimation();
        _displayStage = DisplayStage::RewardListDisplayed;
        if (_data->RewardDisplayEndCallBack) Guarded("telling that rewards are shown", _data->RewardDisplayEndCallBack);
        // Awaited before the final stage is set, so no click can send the rewards off while a
        // pet's upgrade is on show.
        co_await CheckPlayPetUpgradeLevelAnimation();
    }
    // Reached without rewards too, so that an empty window can still be left.
    _displayStage = DisplayStage::RewardDisplayedEnd;
}

Task<> CommonRewardWindow::PlayNormalRewardsShowAnimation() {
    int count = static_cast<int>(_currentDisplayRewards.size());
    int lines = count <= 4 ? 1 : count <= 12 ? 2 : 3;
    float scale = count < 5 ? 1.4f : 1;
    _rewardList->SetVisible(true);
    _rewardList->RemoveAll(true);
    auto row = _currentDisplayRewards.begin();
    for (int line = 0; line < lines; ++line) {
        auto cells = _rewardList->AddItem("ui://CommonRewardWindowPackage/CompRewardLineList")
                         .As<UIComponent>()
                         ->Need<UIList>("RewardList");
        // A cell's SetScale enlarges only its inside, so the list still lays it out at its old
        // width and the gap has to make room. At 1.4f the product lies just under 80 and is cut to
        // 79; at 1 the gap is 0.
        cells->SetGaps({std::trunc((scale - 1) * 200), 0});
        // 14 rewards on 3 lines give 4, 5 and 5, and 5 on 2 lines give 2 and 3. The parts add up
        // to count, so row does not run past the end.
        int inLine = count / lines + (line >= lines - count % lines ? 1 : 0);  // the last lines are the longer ones
        for (int i = 0; i < inLine; ++i, ++row) {
            Handle<CommonRewardItem> cell = cells->AddItem().As<CommonRewardItem>();
            cell->SetScale(scale);
            cell->Init(*row);
            _rewardItemList.push_back(cell);
        }
    }
    // Goes through a copy, because the member may change during the waits. The flag is read anew
    // for each cell: after a click the current one finishes its animation and the rest appear at
    // once, without being awaited.
    for (const Handle<CommonRewardItem>& cell : std::vector(_rewardItemList)) {
        if (_immediatelyShowsAllRewards)
            cell->PlayAnimation(false).Detach();
        else
            co_await cell->PlayAnimation(true);
    }
    CheckFragmentGuide();
}

Task<> CommonRewardWindow::PlayOutfitRewardsShowAnimation() {
    _outfitRewardList->SetVisible(true);
    _outfitRewardList->RemoveAll(true);
    for (const DisplayReward& row : _currentDisplayRewards) {
        auto card = _outfitRewardList->AddItem().As<CommonOutfitRewardItem>();
        card->Init(row);
        _outfitRewardItemList.push_back(card);
    }
    // Hurried by a click in the same way as the plain cells.
    for (const Handle<CommonOutfitRewardItem>& card : std::vector(_outfitRewardItemList)) {
        if (_immediatelyShowsAllRewards)
            card->PlayShowAnimation(false).Detach();
        else
            co_await card->PlayShowAnimation(true);
    }
}

Task<> CommonRewardWindow::CheckPlayPetUpgradeLevelAnimation() {
    for (const DisplayReward& row : Rows(_currentDisplayRewards)) {
        // Several raised pets get their windows one after another, each once no blocking guide is
        // playing.
        if (!RaisedPet(row)) continue;
        while (CheckClosingIsNotAllowed()) co_await NextFrame();
        _displayStage = DisplayStage::PetUpgradeLevelDisplaying;
        auto cell =
            std::ranges::find_if(_rewardItemList, [&](const auto& item) { return item->TargetId() == row.TargetId; });
        // Shared with the callback, which may outlive this coroutine. The loop below also watches
        // the handle, so a window that disappears without calling back does not hold up the show.
        auto isClosed = std::make_shared<bool>(false);
        PetUpgradeLevelWindowData data{.FragmentId = row.TargetId,
                                       .RewardFragmentAmount = row.RewardAmount,
                                       .CloseCallBack = [isClosed] { *isClosed = true; }};
        // Without a matching cell the window opens with no source icon.
        if (cell != _rewardItemList.end()) data.SourceFragmentLoader = (*cell)->IconLoader();
        Handle<PetUpgradeLevelWindow> window = co_await System().Open<PetUpgradeLevelWindow>(std::move(data));
        while (window && !*isClosed) co_await NextFrame();
    }
}

void CommonRewardWindow::CheckFragmentGuide() {
    GuideManager& guides = GuideManager::Instance();
    // Cells that appear without animation skip their own guide check, so the whole screen is
    // checked once more after a hurried show.
    if (guides.IsInGuide() || guides.CheckGuideComplete(Lessons::Pieces)) return;
    if (std::ranges::any_of(_rewardItemList, [](const auto& cell) { return cell->CheckIsFragment(); }))
        guides.CheckGuideTrigger<TriggerGuideType::CustomCondition>({"FirstFragment"});
}

// Going on.

void CommonRewardWindow::CloseWindow() {
    // Closing from outside obeys the same rules as a click. With the ads buttons it counts as
    // BtnCancel, so the callback does not run.
    OnContinueBtnClick(!_data || !_data->NeedShowAdsBtn);
}

void CommonRewardWindow::OnContinueBtnClick(bool isShowCallBack) {
    // Only sets the flag; the next line then returns, as the stage is not yet RewardDisplayedEnd.
    if (_displayStage == DisplayStage::RewardListDisplaying) _immediatelyShowsAllRewards = true;
    if (_displayStage != DisplayStage::RewardDisplayedEnd || CheckClosingIsNotAllowed()) return;
    // Set before the flight starts, so a second click cannot start another.
    _displayStage = DisplayStage::RewardFlying;
    Run(PlayEndAnimation(isShowCallBack)).Detach();
}

Task<> CommonRewardWindow::PlayEndAnimation(bool isShowCallBack) {
    for (const Handle<UIObject>& text : {_title, _subtitle, _tips}) Fade(text, 0);
    for (const Handle<UIObject>& prompt : _prompts) Fade(prompt, 0);
    // Must finish before the current rows are replaced, because it reads them to decide which bars
    // to show.
    co_await PlayRewardFlyAnimation();
    if (!_stageDisplayRewards.empty()) {
        _currentDisplayRewards = _stageDisplayRewards.front();
        _stageDisplayRewards.erase(_stageDisplayRewards.begin());
        // Each new screen is animated again, even if the previous one was hurried.
        _immediatelyShowsAllRewards = false;
        ShowTexts();
        co_await PlayRewardsShowAnimation();
        ShowPrompts();
        // The window stays open, and the next click brings its own choice about the callback; only
        // the one made on the last screen reaches End.
        co_return;
    }
    End(isShowCallBack);
}

Task<> CommonRewardWindow::PlayRewardFlyAnimation() {
    // Outfit cards do not fly anywhere: they play their own hiding, and a screen that has only
    // them ends after the 300 milliseconds.
    for (const Handle<CommonOutfitRewardItem>& card : _outfitRewardItemList) card->PlayHideAnimation();
    if (!_outfitRewardItemList.empty()) co_await Milliseconds(300);
    if (_rewardItemList.empty()) co_return;
    if (!_currencyHud && !_energyHud) {
        // Without bars of its own the window clears the dimming during the flight; ShowTexts
        // brings it back if another stage follows.
        Fade(_blackMask, 0);
        co_await Seconds(RewardFly());
        co_return;
    }
    // Only the bars that this screen's rewards count towards slide in, and the flight waits until
    // they have had time to arrive.
    std::vector<Handle<CommonHudComponent>> bars;
    if (_energyHud && std::ranges::any_of(_currentDisplayRewards, IsHearts)) bars.push_back(_energyHud);
    if (_currencyHud && std::ranges::any_of(_currentDisplayRewards, IsCurrencyWithHud)) bars.push_back(_currencyHud);
    for (const auto& bar : bars) bar->Show(ShowAnimType::TopEntry, false);
    if (!bars.empty()) co_await Seconds(FadeSeconds);
    co_await Seconds(RewardFly());
    for (const auto& bar : bars) bar->Hide(HideAnimType::TopExit);
    if (!bars.empty()) co_await Seconds(FadeSeconds);
    Messages().DispatchMessage(MessageKey::CommonRewardWindow_RefreshHud);
}

float CommonRewardWindow::RewardFly() {
    size_t count = _rewardItemList.size();
    // The more cells, the fewer icons each: 5 cells send up to 25, 10 or 15 up to 30, and 21 just
    // one each. The window's own bars take precedence over the host's, and HasBag keeps its
    // default of true.
    CommonRewardItemFlyData flight{.FlyCount = _data->FlyCount,
                                   .MaxFlyCount = count <= 5    ? 5
                                                  : count <= 10 ? 3
                                                  : count <= 15 ? 2
                                                                : 1,
                                   .CurrencyHud = _currencyHud ? _currencyHud : _data->CurrencyHud,
                                   .EnergyHud = _energyHud ? _energyHud : _data->EnergyHud,
                                   .TargetScale = _data->TargetScale,
                                   .FlyTargetEveryFlightEndCallBack = _data->FlyTargetEveryFlightEndCallBack};
    // Left empty otherwise, so that each cell looks for its own destination.
    if (_data->IsHaveFlyTargetPos) flight.FlyTargetPos = _data->FlyTargetPos;
    // All cells leave at the same time, so the longest flight counts, with 0.8 seconds as the
    // least.
    float seconds = 0.8f;
    for (const Handle<CommonRewardItem>& cell : _rewardItemList)
        seconds = std::max(seconds, cell->PlayFlyInBagAnimation(flight));
    return seconds;
}

}  // namespace Game

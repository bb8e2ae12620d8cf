/*
 * Puts the progress on this device beside the server's copy and lets the player keep one of them.
 * A choice leads to a panel where a fixed number must be typed, then to the upload or the
 * overwriting, and then to the success panel or, after a failure, to the offline window.
 * _selectedCurrent carries the choice across these steps. Keeping the local progress just closes
 * the window, while taking the server's starts the session anew.
 */
#include "Game/Common/Login/ProgressReplaceWindow.h"

#include <array>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/MetaProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

UI_CLASS(ProgressReplaceWindow);

namespace {

constexpr const char* VerificationString = "6500";
// The order matters twice: balances are compared in it and listed in it.
constexpr CurrencyType Compared[] = {CurrencyType::Gem, CurrencyType::DecorateCoin, CurrencyType::CityCoin,
                                     CurrencyType::DressCoin};

// What is shown of a progress, in the order in which it is compared: the first difference tells which one is further.
struct Progress {
    int City = 0;
    int Level = 0;  // of that city
    int Won = 0;    // the last level, which may lie in a city before it
    std::array<int64_t, std::size(Compared)> Balances{};
    DateTime PlayedTime;

    Progress(const CityProfile& cities, const RestaurantProfile& restaurants, CurrencyProfile& money,
             const MetaProfile& meta)
        : City(cities.GetMaxUnlockedCityId()), PlayedTime(meta.GetPlayedTime()) {
        // LevelId may name no entry, and then Level and Won stay 0. With city 3 reached and the
        // last win at level 40 of city 2, Level is 0 while Won keeps that level's id.
        const LevelEntry* level = Config<LevelConfig>().QueryById(restaurants.LevelId);
        Level = level && level->CityId == City ? level->CityLvl : 0;
        Won = level ? level->Id : 0;
        for (size_t i = 0; i < std::size(Compared); ++i) Balances[i] = money.GetCurrencyNumById(CurrencyId(i));
    }
    // City coins belong to a city, so two progresses in different cities hold different currencies
    // here. That does not disturb the comparison, as City has decided it before the balances are
    // reached.
    int CurrencyId(size_t index) const {
        const auto& currencies = Config<CurrencyConfig>();
        return Compared[index] == CurrencyType::CityCoin ? currencies.GetCityCoinId(City)
                                                         : currencies.GetCurrencyIdByType(Compared[index]);
    }
    // Compares the fields in the order of their declaration, so moving a field changes which
    // progress counts as further. City 3 with level 0 is ahead of city 2 with level 40, and the
    // time played matters only when everything else is equal.
    auto operator<=>(const Progress&) const = default;
};

// Whoever has just reached a city has won nothing there yet, but much before it.
std::string LevelText(const Progress& progress) {
    const LevelEntry* won = Config<LevelConfig>().QueryById(progress.Won);
    // With no level found this gives "0". In the example of city 3 it is the other branch that
    // runs, and the text is "40" with the name of city 2 in brackets.
    if (!won || won->CityId == progress.City) return std::to_string(progress.Level);
    return Format("{0} ({1})", won->CityLvl, Config<CityConfig>().GetCityNameById(won->CityId));
}

// The colour and the remark about the time are independent: the progress that is further may well
// be the one played earlier.
void Fill(const Handle<UIComponent>& column, const Progress& progress, const char* titleKey, bool isFurther,
          bool isLater) {
    const char* color = isFurther ? "Green" : "Red";
    column->SelectPage("Color", color);
    column->Need("TextTitle")->SetText(StringUtils::GetLocalizedString(titleKey));
    column->Need("TextCityName")->SetText(Config<CityConfig>().GetCityNameById(progress.City));
    std::string time = TimeKit::GetDateText(TimeKit::ToLocalTime(progress.PlayedTime));
    column->Need("TextSaveTime")->SetText(isLater ? StringUtils::GetLocalizedString("SAVE_PLAYED_LAST", time) : time);
    Handle<UIList> list = column->Need<UIList>("ItemList");
    auto add = [&](const std::string& icon, const std::string& amount) {
        Handle<UIComponent> item = list->AddItem().As<UIComponent>();
        item->Need<UILoader>("LoaderIcon")->SetUrl(icon);
        item->Need("TextNum")->SetText(amount);
        item->SelectPage("Color", color);
    };
    add("ui://AccountPackage/Level", LevelText(progress));
    // A currency without a configuration entry gets no row, though its balance still took part in
    // the comparison.
    for (size_t i = 0; i < std::size(Compared); ++i)
        if (const CurrencyEntry* currency = Config<CurrencyConfig>().QueryById(progress.CurrencyId(i)))
            add(currency->IconUrl(), std::to_string(progress.Balances[i]));
}

}  // namespace

Task<> ProgressReplaceWindow::Initialize(ProgressReplaceWindowData data) {
    // Taken over before the early exit below, since OnClose calls it there as well.
    _closeCallBack = std::move(data.CloseCallBack);
    SaveFileSynchronizer::Instance().NeedToShowProgressWindow = false;  // it is being asked
    if (!PersistentObjectLocator::Get<GameSave>().GetServer<MetaProfile>()) {
        OnClose();  // there is nothing to choose from any more
        return {};
    }
    Handle<UIComponent> choice = Content()->Need<UIComponent>("CompProgressReplace");
    choice->Need("BtnLoadCurrent")->OnClick.Add(this, [this] { AskForConfirmation(true); });
    choice->Need("BtnLoadServer")->OnClick.Add(this, [this] { AskForConfirmation(false); });

    // ShowPanel also returns the panel, so hiding it and wiring up its buttons go together.
    Handle<UIComponent> verification = ShowPanel("CompVerification", false);
    verification->Need<UIInput>("InputVerification")->ExpectDigits();
    verification->Need<UIInput>("InputVerification")->OnChanged.Add(this, [this] { OnInputValueChanged(); });
    verification->Need("BtnVerificationCancel")->OnClick.Add(this, [this] { ShowPanel("CompVerification", false); });
    verification->Need("BtnVerificationGrayOK")->OnClick.Add(this, [] {
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_INPUT_CAPITALIZE_OK"));
    });
    verification->Need("BtnVerificationOK")->OnClick.Add(this, [this] { Confirm().Detach(); });
    ShowPanel("CompSuccess", false)->Need("BtnSuccessOK")->OnClick.Add(this, [this] { OnSuccess(); });
    RefreshDataDisplay();
    return {};
}

void ProgressReplaceWindow::RefreshDataDisplay() {
    GameSave& save = PersistentObjectLocator::Get<GameSave>();
    // The server's profiles are used below without a test, so this runs only after Initialize has
    // found the server's MetaProfile.
    Progress here(*save.Get<CityProfile>(), *save.Get<RestaurantProfile>(), *save.Get<CurrencyProfile>(),
                  *save.Get<MetaProfile>());
    Progress there(*save.GetServer<CityProfile>(), *save.GetServer<RestaurantProfile>(),
                   *save.GetServer<CurrencyProfile>(), *save.GetServer<MetaProfile>());
    // A complete tie goes to this device, so one column is green and the other red in every case.
    // The times are compared strictly, so with equal times neither column is marked as played
    // last.
    bool isHereFurther = here >= there;
    Handle<UIComponent> choice = Content()->Need<UIComponent>("CompProgressReplace");
    Fill(choice->Need<UIComponent>("CompCurrentDataContent"), here, "SAVE_COMPARISON_CURRENT", isHereFurther,
         here.PlayedTime > there.PlayedTime);
    Fill(choice->Need<UIComponent>("CompServerDataContent"), there, "SAVE_COMPARISON_SERVER", !isHereFurther,
         there.PlayedTime > here.PlayedTime);
}

Handle<UIComponent> ProgressReplaceWindow::ShowPanel(const char* name, bool isShown) {
    Handle<UIComponent> panel = Content()->Need<UIComponent>(name);
    panel->SetVisible(isShown);
    // Both panels share the one mask, so the latest call decides whether it shows. Confirm
    // therefore hides the verification first and shows the success panel after it.
    Content()->Need("MaskBlack")->SetVisible(isShown);
    return panel;
}

void ProgressReplaceWindow::AskForConfirmation(bool keepsCurrent) {
    _selectedCurrent = keepsCurrent;
    Handle<UIComponent> panel = ShowPanel("CompVerification", true);
    // An earlier attempt may have left the right number in the field. It is emptied, and the
    // buttons are set by the explicit call at the end rather than left to a change event.
    panel->Need("InputVerification")->SetText("");
    std::string text = StringUtils::GetLocalizedString(keepsCurrent ? "SAVE_CONFIRM_CURRENT" : "SAVE_CONFIRM_SERVER");
    panel->Need("TextIntroduce")->SetText(Format(text, VerificationString));
    OnInputValueChanged();
}

void ProgressReplaceWindow::OnInputValueChanged() {
    Handle<UIComponent> panel = Content()->Need<UIComponent>("CompVerification");
    bool isRight = panel->Need("InputVerification")->Text() == VerificationString;
    // The two buttons take turns: the real one appears only while the text matches exactly, and
    // the grey one merely explains what is expected.
    panel->Need("BtnVerificationOK")->SetVisible(isRight);
    panel->Need("BtnVerificationGrayOK")->SetVisible(!isRight);
}

Task<> ProgressReplaceWindow::Confirm() {
    // Hidden before the upload is awaited, so that its button cannot start a second one meanwhile.
    ShowPanel("CompVerification", false);
    SaveFileSynchronizer& saves = SaveFileSynchronizer::Instance();
    // Only the upload has to be waited for; taking the server's copy gives its result at once.
    bool isDone = _selectedCurrent ? co_await saves.UploadToServer() : saves.OverwriteWithServerSave();
    if (isDone) {
        ShowPanel("CompSuccess", true);
        co_return;
    }
    // Nothing after this uses the window's members, as it has just been closed.
    OnClose();
    co_await Windows().Open<NetOffLineWindow>();
}

void ProgressReplaceWindow::OnSuccess() {
    // The callback is called only on this path. With the server's progress the session begins
    // again instead, and OnClose is not run from here.
    if (_selectedCurrent) return OnClose();
    Session::BeginAnew();  // nothing may go on with what it knew of the other progress
}

void ProgressReplaceWindow::OnClose() {
    // Moved into a local before closing, so it outlasts the window's own field and a second
    // OnClose finds nothing left to call. It runs after Close, when the window has already been
    // told to go.
    Callback closed = std::exchange(_closeCallBack, {});
    Close();
    if (closed) closed();
}

}  // namespace Game

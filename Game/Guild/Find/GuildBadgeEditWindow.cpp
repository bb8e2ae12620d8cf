/*
 * Edits a copy of the badge it is given and redraws the preview after each choice. A click on a
 * style switch runs ShowPage, which fills the list and clicks the entry that fits the badge; that
 * click runs OnSelectStyle, which goes on to ShowColors. _style and _color remember what the next
 * click on a style or a colour will change. The copy goes out through SubmitBadgeData as a
 * message, so closing the window any other way drops it.
 */
#include "Game/Guild/Find/GuildBadgeEditWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildEditController.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(GuildBadgeEditWindow);

using enum GuildLogoElement;

Task<> GuildBadgeEditWindow::Initialize(GuildBadgeEditWindowParam data) {
    _emblem = data.BadgeData;
    _base = Content()->Need<UIComponent>("BaseNode");
    _badge = _base->Need<CompGuildBadge>("GuildBadge");
    _badge->Initialize(_emblem);
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    _base->Need("SubmitBtn")->OnClick.Set(this, [this] { SubmitBadgeData(); });
    _base->Need("RandomBtn")->OnClick.Set(this, [this] { RandomGuildBadge(); });
    auto bind = [this](const char* list, int place, Callback act) {
        _base->Need<UIList>(list)->ChildAt(place)->OnClick.Set(this, std::move(act));
    };
    bind("StyleSwitchBtnList", 0, [this] { ShowPage(Logo_Shape); });
    bind("StyleSwitchBtnList", 1, [this] { ShowPage(Logo_Icon); });
    bind("ColorSwitchBtnList", 0, [this] { ShowColors(Logo_Shape_FrameColor); });
    bind("ColorSwitchBtnList", 1, [this] { ShowColors(Logo_Shape_BgColor); });
    // The colours must be in their list before the click below, which can lead on to ShowColors,
    // where one of them is selected.
    AddColors();
    _base->Need<UIList>("StyleSwitchBtnList")->ChildAt(0)->FireClick();
    return {};
}

void GuildBadgeEditWindow::AddColors() {
    auto list = _base->Need<UIList>("ColorList");
    // A colour is stored as its place in BadgeColors, counted from 0, so the order here must stay
    // that of the configuration.
    int index = 0;
    for (Color color : Config<GuildConfig>().BadgeColors) {
        auto item = list->AddItem().As<UIComponent>();
        item->Need("Color")->SetTint(color);
        item->OnClick.Set(this, [this, index] { OnSelectColor(index); });
        ++index;
    }
}

// What is chosen now counts as touched, so that the badge keeps nothing that there isn't any more.
void GuildBadgeEditWindow::ShowPage(GuildLogoElement style) {
    _style = style;
    const GuildConfig& rules = Config<GuildConfig>();
    auto list = _base->Need<UIList>("StyleList");
    list->RemoveAll(true);
    Handle<UIObject> chosen;
    auto add = [&](int id, int current) {
        auto item = list->AddItem().As<UIComponent>();
        item->OnClick.Set(this, [this, id] { OnSelectStyle(id); });
        if (id == current) chosen = item;
        return item;
    };
    if (style == Logo_Shape) {
        for (const GuildShape& shape : GuildEditController::Shapes()) {
            auto badge = add(shape.Id, rules.CheckShapeValidity(_emblem.Frame))->Need<CompGuildBadge>("GuildBadge");
            badge->SetUpBadgeStyle(shape.Id, true);
            badge->HideLogoContent();
        }
    } else {
        for (const GuildLogo& logo : GuildEditController::Logos())
            add(logo.Id, rules.CheckLogoValidity(_emblem.Logo))
                ->Need("IconLoader")
                ->SetIcon(CompGuildBadge::LogoUrl(logo.Id));
    }
    _base->SelectPage("Style", EnumName(style));
    // Must come before the click below, since OnSelectStyle reads _color for a shape. For a sign
    // it picks the colour page from the sign itself.
    if (style == Logo_Shape) _color = Logo_Shape_FrameColor;
    // Without a match nothing is clicked, and _emblem keeps its style.
    if (chosen) chosen->FireClick();
}

void GuildBadgeEditWindow::OnSelectStyle(int id) {
    const bool isShape = _style == Logo_Shape;
    (isShape ? _emblem.Frame : _emblem.Logo) = id;
    _badge->SetUpBadgeStyle(id, isShape);
    if (isShape) return ShowColors(_color);
    ShowColors(Config<GuildConfig>().CheckLogoImageHasColor(id) ? Logo_IconColor_Have : Logo_IconColor_None);
}

// Returns a reference, so one choice serves both reading and writing. Whatever isn't one of the
// two shape colours falls to LogoColor.
int& GuildBadgeEditWindow::ColorOf(GuildLogoElement element) {
    return element == Logo_Shape_BgColor      ? _emblem.BgColor
           : element == Logo_Shape_FrameColor ? _emblem.FrameColor
                                              : _emblem.LogoColor;
}

void GuildBadgeEditWindow::ShowColors(GuildLogoElement element) {
    _color = element;
    _base->SelectPage("Colors", EnumName(element));
    // A sign without colours just turns the page; nothing is selected or tinted.
    if (element == Logo_IconColor_None) return;
    _base->Need<UIList>("ColorSwitchBtnList")->Select(element == Logo_Shape_BgColor ? 1 : 0);
    // The stored number is also the place in the list: 3 selects the fourth colour.
    _base->Need<UIList>("ColorList")->Select(ColorOf(element));
    _badge->SetUpBadgeColor(ColorOf(element), element);
}

void GuildBadgeEditWindow::OnSelectColor(int index) {
    ColorOf(_color) = index;
    _badge->SetUpBadgeColor(index, _color);
}

void GuildBadgeEditWindow::RandomGuildBadge() {
    _emblem = GuildEditController::RandomGuildLogo();
    _badge->Initialize(_emblem);
    // Fills the page that is open anew, so that the selected entries follow the new badge.
    ShowPage(_style);
}

void GuildBadgeEditWindow::SubmitBadgeData() {
    Close();
    Messages().DispatchMessage(MessageKey::GuildSystem_SubmitGuildBadgeData, std::make_shared<TeamEmblem>(_emblem));
}

}  // namespace Game

/*
 * Puts a badge together from a tinted sign and the four layers of a frame. Initialize shows a
 * whole emblem and remembers it; the SetUp methods change single parts for a preview and leave the
 * remembered emblem as it was.
 */
#include "Game/Guild/Find/CompGuildBadge.h"

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Guild/GuildConfig.h"

namespace Game {

UI_CLASS(CompGuildBadge);

std::string CompGuildBadge::LogoUrl(int logoId) {
    return Format("ui://GuildWindowPackage/guild_sign_{0}", logoId);
}

void CompGuildBadge::Initialize(const Game::TeamEmblem& emblem) {
    _emblem = emblem;
    LoadIcon(emblem.Logo, emblem.LogoColor);
    LoadShape(emblem.Frame, emblem.FrameColor, emblem.BgColor);
}

void CompGuildBadge::LoadIcon(int logoId, int color) {
    if (logoId == -1) return;
    const GuildConfig& rules = Config<GuildConfig>();
    const int id = rules.CheckLogoValidity(logoId);
    auto sign = Need("ContentIcon");
    sign->SetIcon(LogoUrl(id));
    // White covers both a missing colour and a sign that takes none, so a tint from an earlier
    // sign doesn't remain.
    sign->SetTint(color != -1 && rules.CheckLogoImageHasColor(id) ? rules.GetLogoColorByIndex(color) : White);
}

void CompGuildBadge::LoadShape(int shapeId, int frameColor, int bgColor) {
    if (shapeId == -1) return;
    const int id = Config<GuildConfig>().CheckShapeValidity(shapeId);
    auto load = [&](const char* layer, const char* part) {
        // Frame 3 takes its shadow from guild_frame_3_shadow, and the other layers likewise.
        Need(layer)->SetIcon(Format("ui://GuildWindowPackage/guild_frame_{0}_{1}", id, part));
    };
    load("ShadowIcon", "shadow");
    load("BorderIcon", "out");
    load("InSideIcon", "in");
    load("LightIcon", "light");
    // Only the border and the inside are tinted; shadow and light keep their own look.
    LoadColor("BorderIcon", frameColor);
    LoadColor("InSideIcon", bgColor);
}

void CompGuildBadge::LoadColor(const char* layer, int color) {
    if (color != -1) Need(layer)->SetTint(Config<GuildConfig>().GetLogoColorByIndex(color));
}

void CompGuildBadge::SetUpBadgeStyle(int id, bool isShape) {
    // With -1 for the colours a new frame keeps its tints, while a new sign turns white.
    isShape ? LoadShape(id, -1, -1) : LoadIcon(id, -1);
}

void CompGuildBadge::SetUpBadgeColor(int color, GuildLogoElement element) {
    switch (element) {
        case GuildLogoElement::Logo_IconColor_Have: return LoadColor("ContentIcon", color);
        case GuildLogoElement::Logo_Shape_BgColor: return LoadColor("InSideIcon", color);
        case GuildLogoElement::Logo_Shape_FrameColor: return LoadColor("BorderIcon", color);
        // The remaining choices aren't colours to apply, so they change nothing here.
        default: return;
    }
}

void CompGuildBadge::HideLogoContent() {
    Need("ContentIcon")->SetVisible(false);
}

}  // namespace Game

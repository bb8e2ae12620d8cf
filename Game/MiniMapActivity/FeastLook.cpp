/*
 * Derives a feast's picture addresses, text keys and music from the event name in the profile, and
 * moves the layers of its landscape. The name is asked for at each call, so nothing here has to be
 * reset when another feast begins. In the scenery, LookAt only sets a goal, and Advance brings the
 * layers nearer to it with each frame.
 */
#include "Game/MiniMapActivity/FeastLook.h"

#include <cmath>
#include <string_view>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Audio/Bgm.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

UI_CLASS(FeastScenery);

static const std::string& Feast() {
    return Profile<MiniMapProfile>()->EventName;
}

Task<> FeastLook::LoadPackage() {
    co_await ToolkitUtils::AddPackage("UI/Extend/MiniMap/" + Feast() + "/", "MiniMapPackage_" + Feast());
}

std::string FeastLook::Item(const std::string& name) {
    const std::string own = "ui://MiniMapPackage_" + Feast() + "/" + name;
    return UIPackage::Exists(own) ? own : "ui://MiniMapPackage_Common/" + name;
}

Bgm FeastLook::Music() {
    // A feast whose name has no entry of its own in Bgm gets the Hawaiian music.
    return EnumValue<Bgm>("MiniMap_" + Feast()).value_or(Bgm::MiniMap_Hawaii_Island);
}

std::string FeastLook::Text(const std::string& key) {
    // For "Hawaii_Island" the key MINIMAP_ACTIVITY_THEME becomes
    // MINIMAP_ACTIVITY_THEME_HAWAII_ISLAND.
    return StringUtils::GetLocalizedString(key + "_" + Engine::ToUpper(Feast()));
}
std::string FeastLook::Title() {
    return Text("MINIMAP_ACTIVITY_THEME");
}
std::string FeastLook::TitleOf(int region) {
    return StringUtils::GetLocalizedString(Format("MINIMAP_ACTIVITY_RESTAURANT_{0}_{1}", Engine::ToUpper(Feast()),
                                                  Profile<MiniMapProfile>()->IndexOfRegion(region)));
}

std::string FeastLook::KeyNameOf(int region) {
    static constexpr const char* Names[] = {"RUBY", "TOPAZ", "SAPPHIRE", "EMERALD"};
    // Regions count from 1, so region index 1 gives RUBY. An index of 0 wraps round to a huge
    // size_t, fails the check below and gives an empty name, as does 5.
    const auto index = static_cast<size_t>(Profile<MiniMapProfile>()->IndexOfRegion(region) - 1);
    return index < std::size(Names) ? StringUtils::GetLocalizedString(Format("MINIMAP_ACTIVITY_{0}_KEY", Names[index]))
                                    : "";
}
std::string FeastLook::KeyUrlOf(int region) {
    return Format("ui://MiniMapPackage_Common/key_{0}", Profile<MiniMapProfile>()->IndexOfRegion(region));
}

Task<> FeastLook::PutMotion(Handle<UIGraph> place, std::string name) {
    if (place) co_await ToolkitUtils::CreateObjectToGGraph(Feast() + "/Prefab/" + name + ".prefab", place, 100);
}

void FeastScenery::Constructed() {
    for (auto [layer, picture] : {std::pair{"Sky", "tex://{0}/Textures/Sky.jpg"},
                                  {"Shore", "atlas://{0}/Textures/Shore.png"},
                                  {"Left", "atlas://{0}/Textures/Near.png"},
                                  {"Right", "atlas://{0}/Textures/Near.png"}})
        if (Handle<UIObject> loader = Find(layer)) loader->SetIcon(Format(picture, Feast()));
}

void FeastScenery::Advance(float seconds) {
    constexpr float Haste = 2.5f, Sway = 0.12f, SwaySpeed = 0.5f;
    _time += seconds;
    // Takes a share of the way that is left, which depends on the time passed and not on the frame
    // rate: 0.1 seconds cover 1 - exp(-0.25), about 22 percent. The share stays below 1, so the
    // view can't overshoot its goal.
    _side += (_goal - _side) * (1 - std::exp(-Haste * seconds));
    // The sway is added to a copy. Added to _side itself, it would pile up from frame to frame.
    const float side = _side + Sway * std::sin(_time * SwaySpeed);
    // Only children with data move. A layer stands in the middle and is shifted against the view:
    // data 40 and side 0.5 put it 20 units to the left. Data that is no number counts as 0.
    for (const Handle<UIObject>& layer : Children())
        if (!layer->DataText.empty())
            layer->SetX((Width() - layer->Width()) / 2 - ReadFloat(layer->DataText).value_or(0) * side);
    UIComponent::Advance(seconds);
}

}  // namespace Game

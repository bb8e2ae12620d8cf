// What differs from feast to feast: its package with the map and the ladder, its names, its music. A feast is called by
// the name of its event, such as "Hawaii_Island".
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
}

namespace Game {

enum class Bgm : int;

namespace FeastLook {

Task<> LoadPackage();
std::string Item(const std::string& name);  // its URL: the feast's own one, else what all have
Bgm Music();

std::string Text(const std::string& key);  // of the text "<key>_<FEAST>"
std::string Title();
std::string TitleOf(int region);
std::string KeyNameOf(int region);
std::string KeyUrlOf(int region);

// "BGKinetic", "UnderBGKinetic", "TitleKinetic": what moves there. A graph that isn't there needs none.
Task<> PutMotion(Handle<UIGraph> place, std::string name);

}  // namespace FeastLook

// Layers of the feast's landscape. The nearer one is, the faster it passes: its data says how many units when the
// player looks from the middle to one side. It is never quite still.
class FeastScenery : public UIComponent {
public:
    void LookAt(float side) { _goal = side; }  // -1: the left, 1: the right

    void Advance(float seconds) override;

protected:
    void Constructed() override;

private:
    float _goal = 0, _side = 0, _time = 0;
};

}  // namespace Game

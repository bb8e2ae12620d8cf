// The landscape along a road. It has depth, because its layers go along with the camera, each as far as it seems away;
// and it has a time of day, which changes on the way.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Stage/CameraRig.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Engine.h"

namespace Game {

struct MapLayer {
    Handle<SceneObject> Object;
    float Follows = 0;  // the share of the camera's way; 1: the sky, less than 0: nearer than the road
    RECORD(MapLayer, Object, Follows)
};

class MapScenery : public Component {
public:
    std::vector<MapLayer> Layers;
    std::vector<Handle<SpriteRenderer>> Skies;  // from the road's beginning to its end; one turns into the next
    Vec2 From, To;                              // the road's ends
    float Room = 1;                             // how far above and below the road the player may look

    static void Settle();  // the camera has been put somewhere else: at once there, without a glide
    void FollowCamera();   // once the camera has moved

protected:
    void OnCreate() override { FollowCamera(); }
    void OnEnable() override { _shown = this; }
    void OnLateUpdate() override { KeepToRoad(); }

private:
    friend class MapSceneryLoop;
    void KeepToRoad() const;
    static inline Handle<MapScenery> _shown;

    CLASS(MapScenery, Component, Layers, Skies, From, To, Room)
};

// Many things along a line: trees, drifts, stones. The lower one stands in front.
//
//     MapRow Sprites=…/Pine_1.png,…/Pine_2.png From=-10,0 To=90,16 Every=1.4 Scatter=0.5,0.3 Scale=0.8,1.2
class MapRow : public Component {
public:
    std::vector<std::shared_ptr<Sprite>> Sprites;
    Vec2 From, To;
    float Every = 1;            // units from one to the next
    Vec2 Scatter;               // how far each strays from its place
    Vec2 Scale{1, 1};           // smallest and largest
    std::vector<Color> Colors;  // on the way from the first to the last, evenly
    int SortingOrder = 0;
    int Seed = 1;

protected:
    void OnCreate() override;

    CLASS(MapRow, Component, Sprites, From, To, Every, Scatter, Scale, Colors, SortingOrder, Seed)
};

Color ColorAlong(const std::vector<Color>& colors, float ratio);  // white without any

}  // namespace Game

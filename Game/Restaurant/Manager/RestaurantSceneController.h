// Builds the scene in which every level is played: the restaurant, the manager that the level's kind asks for, and its
// display. The level is the one that LevelInfo holds. Developers start right here:
//
//     ./play --scene GameScene --setting Level=21001001
//     ./play --scene GameScene --setting Challenge=DeliveryChallenge
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

class LevelManager;

struct RestaurantSceneArgs : SceneArgs {};

class RestaurantSceneController : public AbstractSceneController<RestaurantSceneController, RestaurantSceneArgs> {
public:
    Handle<SceneObject> UICanvasTrans;  // its child Medium gets the display

    Task<> BuildScene() override;

    // The address of the tree that a restaurant consists of.
    static std::string AddressOf(int restaurantId);
    // Tells the level where its parts are in that tree.
    static void Connect(LevelManager& level, SceneObject& restaurant);

private:
    Task<> InitRestaurant();
    Task<Handle<LevelManager>> InitLevelManager(Handle<SceneObject> restaurant);
    Task<Handle<SceneObject>> AddToDisplay(std::string address, bool isNeeded);
    static int GetRestaurantId();
    static Task<> PreloadingAssets();

    CLASS(RestaurantSceneController, SceneController, UICanvasTrans)
};

}  // namespace Game

// The picture of one ingredient on a plate.
#pragma once

#include <vector>

#include "Engine/Stage/EventBinding.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/Restaurant/RestaurantEntity/Model/Dependency.h"

namespace Game {

class ProductHolder;

class ProductIngredient : public Component {
public:
    ENUM_IN_CLASS(ProductSpriteType, CtrByIngredient, CtrByIngredientAndDevice, CtrByDevice)

    int LinkedId = 0;
    int DependIndex = 0;  // from 1; 0: any place
    std::vector<Dependency> Dependencies;

    Handle<SpriteRenderer> Render;
    std::vector<std::shared_ptr<Sprite>> Sprites;
    ProductSpriteType ProductSprType = ProductSpriteType::CtrByIngredient;
    int DeviceId = 0;
    Handle<SceneObject> FlashPotGo;
    IngredientAddSound AddSound = IngredientAddSound::None;
    std::vector<int> RepulsionSeries;  // ingredients whose arrival hides it
    EventBinding OnInitialize;         // with a bool: it is part of an order
    EventBinding OnAddIngredient;      // with the id of each other ingredient, whenever one comes

    int Level = 0, DeviceLevel = 1;

    virtual void Initialize(bool isOrder, Handle<ProductHolder> holder);
    virtual void InitGraph();
    virtual void AddIngredient(int addIngredientId);
    std::shared_ptr<Sprite> GetSprite() const;

private:
    Handle<ProductHolder> _productHolder;

    CLASS(ProductIngredient, Component, LinkedId, DependIndex, Dependencies, Render, Sprites, ProductSprType, DeviceId,
          FlashPotGo, AddSound, RepulsionSeries, OnInitialize, OnAddIngredient)
};

}  // namespace Game

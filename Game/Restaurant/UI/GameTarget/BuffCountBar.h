// The boosters that work in this level, each with the uses that are left.
#pragma once

#include <map>
#include <memory>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Stage/Template.h"
#include "Game/Engine.h"

namespace Game {

// The opaque declaration fixes the underlying type as int, so the enum can be passed by value and
// used as a map key here without its list of values.
enum class EffectType : int;
struct LevelBuffEntry;

class CountBuffItem : public Component {
public:
    Handle<SceneObject> Root;
    Handle<CanvasText> TextCount;
    Handle<CanvasImage> ImgCostEffect;
    Handle<SceneObject> PetEffect;

    void Initialize(Handle<SceneObject> icon, EffectType type, int count);  // 0: no number
    void RefreshCount(int count, bool isSpent);
    void ChangeDisplayState(bool isShown);
    void ShowPetEffect();

private:

    CLASS(CountBuffItem, Component, Root, TextCount, ImgCostEffect, PetEffect)
};

class BuffCountBar : public Component {
public:
    std::shared_ptr<Template> Item;

    // The base has nothing to prepare and returns an empty task. NormalBuffCountBar overrides it
    // together with CreateBuffItem.
    virtual Task<> Initialize() { return {}; }
    // The item is the result of a task, so a caller has it only once that task is done.
    virtual Task<Handle<CountBuffItem>> CreateBuffItem(std::shared_ptr<LevelBuffEntry> data, bool checkGuide);
    Handle<CountBuffItem> GetBuffItem(EffectType type) const;
    Task<Handle<CountBuffItem>> GetOrCreateBuffItem(EffectType type);  // a new one is hidden
    int GetBuffCount(EffectType type) const;

protected:
    void OnCreate() override;
    void CheckCorrectScale();  // makes it small enough for the screen
    // The type is the key, so a type has at most one item here, and walking the map follows the
    // numeric order of the enum.
    std::map<EffectType, Handle<CountBuffItem>> BuffItems;

private:
    void CostBuff(EffectType type);

    CLASS(BuffCountBar, Component, Item)
};

class NormalBuffCountBar : public BuffCountBar {
public:
    Task<> Initialize() override;
    Task<Handle<CountBuffItem>> CreateBuffItem(std::shared_ptr<LevelBuffEntry> data, bool checkGuide) override;
    CLASS(NormalBuffCountBar, BuffCountBar)
};

}  // namespace Game

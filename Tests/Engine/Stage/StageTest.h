// A clean stage for each test, and a component that writes down what happens to it.
#pragma once

#include <string>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Stage/Template.h"

namespace Engine {

// One string for all test files. Witnesses and other test components append to it, so their order
// across objects can be read.
inline std::string g_story;

class Witness : public Component {
public:
    std::string As = "W";
    int Number = 0;
    std::function<void(const std::string&)> During;  // may interfere

protected:
    void OnCreate() override { Tell("create"); }
    void OnEnable() override { Tell("enable"); }
    void OnStart() override { Tell("start"); }
    void OnUpdate() override { Tell("update"); }
    void OnLateUpdate() override { Tell("late"); }
    void OnDisable() override { Tell("disable"); }
    void OnDestroy() override { Tell("destroy"); }
    void OnFieldsLoaded() override { Tell("loaded"); }

private:
    void Tell(const std::string& what) {
        // Written before During is called, so the entry stands even if During throws or destroys
        // this component. Nothing may touch members after that call.
        g_story += As + "." + what + " ";
        if (During) During(what);
    }
    CLASS(Witness, Component, As, Number)
};

class StageTest : public testing::Test {
protected:
    StageTest() { g_story.clear(); }
    // Runs after the destructor of a derived fixture, so hooks called here must not rely on that
    // fixture's members.
    ~StageTest() override { Stage::Clear(); }

    static Handle<Witness> AddWitness(Handle<SceneObject> object, std::string name) {
        // Creation waits while the object is inactive. Otherwise the create and enable entries
        // would still bear the name W.
        object->SetActive(false);
        auto witness = object->Add<Witness>();
        witness->As = std::move(name);
        object->SetActive(true);
        return witness;
    }
    static std::string Story() { return std::exchange(g_story, {}); }
    static void Step(double seconds = 0.02) { Frame::Step(seconds); }
};

}  // namespace Engine

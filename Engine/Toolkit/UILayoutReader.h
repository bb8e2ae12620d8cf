// Builds objects from compiled layouts.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

class UILayoutReader {
public:
    // Children, controllers, looks and transitions of one component, and at last its Constructed. The component has
    // just been made; it takes the authored size.
    static void Fill(UIComponent& component, const UIBlock& block, std::string url);
    // An empty component of the class that the block extends.
    static UIComponent* MakeKind(const UIBlock& block);

private:
    static UIObject* Make(const UIBlock& block);
    static void SetCommon(UIObject& object, const UIBlock& block);
    static void SetGeneral(UIObject& object, const UIBlock& block);
    static void SetKind(UIObject& object, const UIBlock& block);
    static void AddController(UIComponent& component, const UIBlock& block);
    static void AddEffect(UIComponent& component, const UIBlock& block);
    static void AddTransition(UIComponent& component, const UIBlock& block);
};

}  // namespace Engine

// Authored settings outside any scene: one record of a registered class in a file of its own. Everyone who names the
// file gets the same instance, which lives until the game ends.
//
//     KitchenSettings BurnSeconds=4
//         Prices 10 12 15
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Engine/Core/Fields.h"

namespace Engine {

class DataObject : public Asset, public Reflected {
public:
    // The instance of that address; the text is read when it is the first time. Nothing, and an error in the log, when
    // the text names no class of data objects.
    static std::shared_ptr<DataObject> Read(std::string_view text, const std::string& address);
    static void EndAll();  // disables and forgets them

protected:
    virtual void OnEnable() {}  // its fields are set
    virtual void OnDisable() {}

    CLASS(DataObject, void)
};

}  // namespace Engine

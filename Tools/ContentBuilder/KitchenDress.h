// A kitchen in another dress: the same devices at the same places, other food, room and light. One line is enough,
//
//     kitchen RestaurantRoot_35901 like=35001
//
// and a row in RestaurantConfig. Its own devices, ingredients and dishes follow from the other kitchen's rows, numbered for
// it (22000101 becomes 22090101) and without upgrades. Rows that a table has already stay as they are. Without levels of
// its own it has those of the first dress of the same kitchen. Pictures that its Textures/ lacks are the other kitchen's,
// and further lines of the .kitchen add or change parts.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Tools/ContentBuilder/Recipe.h"

class KitchenDress {
public:
    // By the first line of a .kitchen; nothing when it is like no other.
    static std::optional<KitchenDress> Of(std::string_view kitchen);
    static std::string PathOf(int restaurant);  // of its .kitchen

    int Renumbered(int id) const;                         // ids of other restaurants and tables stay
    std::string Renumbered(std::string_view text) const;  // all ids in it
    // This kitchen's source, followed by what it takes over.
    std::string Completed(Cooking& cooking, std::string source) const;
    // The finished template with pictures that exist.
    std::string WithPictures(Cooking& cooking, std::string text) const;

    // For the kitchens among these sources, once the written rows have been checked.
    static void AddRows(Cooking& cooking, const Game::AuthoredTables& tables);

    int Like = 0, Own = 0;  // ids of the restaurants
};

// The rows of ClothingConfig and CustomizationConfig that code asks for.
#pragma once

namespace Game::Garments {

inline constexpr int FirstDress = 13040127, FirstShoes = 13070154;  // lent to her until she is dressed by the player
inline constexpr int LessonDress = 13040101;                        // the first that is bought
inline constexpr int PlainTop = 13020135;                           // below what covers too little
inline constexpr int SkinColour = 14070001;                         // no choice of its own

}  // namespace Game::Garments

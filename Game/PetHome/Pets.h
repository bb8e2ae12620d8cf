// The rows of PetConfig that code asks for.
#pragma once

namespace Game::Pets {

inline constexpr int Labrador = 26001001, AmerShort = 26001002, Siamese = 26002001, Beagle = 26002002,
                     Pomeranian = 26003001, Doberman = 26003002;
inline constexpr int First = Labrador;  // the one of the story

}  // namespace Game::Pets

/*
 * Checks that handles notice the end of an object's life, whichever of its types they were made
 * for. A handle is bound to a life and not just to an address, so it turns empty as soon as the
 * life ends, even if the memory remains or is used again. Handles and lives also serve as keys of
 * hash maps.
 */
#include "Engine/Core/Handle.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace Engine {
namespace {

// Not an Object itself, so a handle to it has to get the life from the Fish it was converted from.
struct Edible {
    virtual ~Edible() = default;
    virtual int Bites() const = 0;
};
struct Animal : Object {
    int Age = 3;
    // Ends the life without freeing the memory, which lets a test look at the object afterwards.
    void Leave() { EndLife(); }
};
struct Fish : Animal, Edible {
    int Bites() const override { return 7; }
};

TEST(HandleTest, ADestroyedObjectIsAbsentEverywhere) {
    auto fish = std::make_unique<Fish>();
    Handle<Fish> handle = fish.get();
    Handle<Animal> animal = handle;
    Handle<Edible> edible = handle;
    EXPECT_EQ(edible->Bites(), 7);
    EXPECT_EQ(edible.As<Animal>(), animal);
    EXPECT_EQ(animal.Life(), edible.Life());

    fish->Leave();  // gone for everyone, though its memory still stands
    EXPECT_FALSE(handle || animal || edible);
    EXPECT_EQ(handle, nullptr);
    EXPECT_EQ(handle, Handle<Fish>());
    EXPECT_EQ(animal.Get(), nullptr);
    // The handle equals an empty one but still remembers which life it had.
    EXPECT_TRUE(handle.Life().IsSet());
    try {
        animal->Age = 4;
        ADD_FAILURE() << "an absent animal was used";
    } catch (const AbsentObject& error) {
        EXPECT_NE(std::string(error.what()).find("Animal"), std::string::npos);
    }
    // The arrow threw before the assignment, so the age is still 3.
    EXPECT_EQ(fish->Age, 3);
}

TEST(HandleTest, AnOldHandleNeverFitsANewLife) {
    std::vector<Handle<Animal>> old;
    for (int i = 0; i < 100; ++i) {
        // Each turn ends this Animal, and the next may well lie at the same address. Handles from
        // earlier turns must stay empty even then.
        Animal animal;
        for (const Handle<Animal>& handle : old) ASSERT_FALSE(handle);
        old.emplace_back(&animal);
        ASSERT_TRUE(old.back());
    }
}

TEST(HandleTest, HandlesAndLivesAreKeys) {
    Animal a, b;
    std::unordered_map<Handle<Animal>, int> ages{{&a, 1}, {&b, 2}};
    EXPECT_EQ(ages[&b], 2);
    std::unordered_map<LifeId, int> lives{{a, 1}};
    EXPECT_TRUE(lives.contains(LifeId(&a)));
    EXPECT_FALSE(lives.contains(LifeId(b)));
    EXPECT_FALSE(LifeId(static_cast<Animal*>(nullptr)).IsSet());
}

}  // namespace
}  // namespace Engine

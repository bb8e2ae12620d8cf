// Ready motions that an animation is made of by one word each: "breathe", "shake", "pop" … Motions.cpp lists them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/SkeletonData.h"

namespace Engine {

// How long the motion lasts by itself; 0 when there is none of that name.
float MotionSeconds(std::string_view motion);
std::vector<std::string> MotionNames();

// Adds the motion's tracks to an animation whose length is set. What repeats does so a whole number of times, so that
// the animation loops without a jump. The bone is the one that it is about; limbs with the usual names (head, eyes,
// armL, armR, legL, legR) join in by themselves.
void AddMotion(std::string_view motion, const SkeletonData& data, SkeletonAnimation& animation, int bone,
               float strength);

}  // namespace Engine

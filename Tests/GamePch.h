// The same for tests of the game: the headers that the game is compiled with, too.
#pragma once
#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Game/Pch.h"

// What nearly every test includes anyway.
#pragma once
#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Task.h"
#include "Engine/Pch.h"

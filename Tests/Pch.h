#pragma once
#include <gtest/gtest.h>
#include "Engine/Pch.h"

#pragma once
#include "Game/Pch.h"

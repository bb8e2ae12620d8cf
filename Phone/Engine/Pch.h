#pragma once
#include "Engine/Pch.h"

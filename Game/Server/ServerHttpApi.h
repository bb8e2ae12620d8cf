#pragma once
#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/TeamMessage.h"

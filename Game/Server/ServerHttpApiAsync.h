#pragma once
#include "Game/Server/DataModels/Announcement.h"

// What the game remembers of the player's guild between two answers of the server.
#pragma once

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DailyTasks/DailyTaskType.h"

namespace Game {

class GuildInformationProfile : public PersistentScriptableObject {
public:
    int CacheTeamId = -1;  // -1: the player is in no guild
    bool GuildSignCanClaim = false;
    bool NeedShowHeartCanClaimRedPoint = false;
    bool NeedShowGiftCanClaimRedPoint = false;

    bool ShowRedPoint() const {
        return NeedShowHeartCanClaimRedPoint || GuildSignCanClaim || NeedShowGiftCanClaimRedPoint;
    }
    bool AnyTaskCanClaim() const;
    void CheckGuildTask(DailyTaskType taskType, int value, SetValueMethod method);  // reports progress

    CLASS(GuildInformationProfile, PersistentScriptableObject, GuildSignCanClaim, NeedShowHeartCanClaimRedPoint,
          NeedShowGiftCanClaimRedPoint, CacheTeamId)
};

}  // namespace Game

// Whoever loses a level has lost it, also if he ends the game at the window that offers to go on. The loss is noted
// when the window comes, and told in the town unless the level went on or has told of it itself.
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

class UntoldLossProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    int LevelId = 0;  // 0: none
    int LevelType = 0;

    void Tell() {
        if (LevelId == 0) return;
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = static_cast<Game::LevelType>(LevelType);
        level->SetLevelId(LevelId);
        Did(Deed::GaveUpLevel);  // it ends rows of wins
        Messages().DispatchMessage(MessageKey::LevelManager_GameFailed, std::make_shared<LevelStatistics>(), level);
    }

    void RegisterMessages() override {
        using namespace MessageKey;
        using Statistics = std::shared_ptr<LevelStatistics>;
        using Level = std::shared_ptr<LevelInfo>;
        Messages().RegisterMessage(LevelManager_GameFailTriggered, this, [this](const Statistics&, const Level& level) {
            Note(level->LevelId(), static_cast<int>(level->LevelType));
        });
        Messages().RegisterMessage(LevelManager_GameRunning, this, [this] { Note(0, 0); });  // by booster or advert
        for (auto ending : {LevelManager_GameFailed, LevelManager_LevelQuited, LevelManager_LevelComplete})
            Messages().RegisterMessage(ending, this, [this](const Statistics&, const Level&) { Note(0, 0); });
    }
    void RemoveMessages() override { Messages().RemoveMessage(this); }

    CLASS(UntoldLossProfile, PersistentScriptableObject, LevelId, LevelType)

private:
    void Note(int levelId, int type) {
        if (levelId == LevelId) return;
        LevelId = levelId;
        LevelType = type;
        SaveToCache();
        StoreAtFrameEnd();
    }
};
REGISTER_CLASS(UntoldLossProfile);
REGISTER(UncountedProfile{UntoldLossProfile::SimpleName});

static Task<> TellOfLoss() {
    Profile<UntoldLossProfile>()->Tell();
    return {};
}
REGISTER(TownVisit{TownVisit::Arrived, TellOfLoss});

}  // namespace Game

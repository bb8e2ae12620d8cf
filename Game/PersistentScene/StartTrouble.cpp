/*
 * Turns an exception that stopped the start into a message for the player, waits for the answer
 * and then goes back to the start scene. The session is ended and the scene loaded whatever the
 * answer is; BeginAnew additionally sets the save file and its backup aside first.
 */
#include "Game/PersistentScene/StartTrouble.h"

#include "Engine/Core/Guard.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/TroubleScreen.h"
#include "Game/Common/UI/TroubleTexts.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {

// Writes isOfSave for a SaveTrouble alone, so the caller has to begin with false. Such a trouble's
// own text stands by itself; other errors follow the general text in brackets.
static std::string Sentence(const std::exception_ptr& error, bool& isOfSave) {
    std::string reason = "of an unknown kind";
    try {
        std::rethrow_exception(error);
    } catch (const SaveTrouble& trouble) {
        isOfSave = true;
        return trouble.what();
    } catch (const std::exception& other) {
        reason = other.what();
    } catch (...) {
    }
    return std::string(TroubleTexts::Now().Files) + "\n\n(" + reason + ")";
}

Task<> TellStartTrouble(std::exception_ptr error) {
    LogError("the start", error);
    bool isOfSave = false;
    std::string why = Sentence(error, isOfSave);
    TroubleScreen::Answer answer = co_await TroubleScreen::Ask(std::move(why), isOfSave);
    co_await FrameEnd();
    if (answer == TroubleScreen::Answer::BeginAnew) {
        DataSaver::SetAside(DataSaver::DefaultSaveFile);
        DataSaver::SetAsideBackup(DataSaver::DefaultSaveFile);
    }
    Session::End();
    Scene::Load(std::string(SharedConsts::SceneNameGameStart), false);
}

}  // namespace Game

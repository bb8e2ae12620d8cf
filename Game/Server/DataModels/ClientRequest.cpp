/*
 * Stamps version, platform and language on each request built on the main thread; on other threads
 * these three stay empty.
 */
#include "Game/Server/DataModels/ClientRequest.h"

#include "Engine/Core/Frame.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/LocaleUtils.h"

namespace Game {

ClientRequest::ClientRequest() {
    if (!MainThread::IsCurrent()) return;  // a server reads somebody else's
    ClientVersion = Device::Current().Version;
    Platform = Device::Current().PlatformName;
    Lang = LocaleUtils::Get2LetterIsoCodeFromSystemLanguage();
}

}  // namespace Game

#include "Game/Server/DataModels/ClientRequest.h"

#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/LocaleUtils.h"

namespace Game {

ClientRequest::ClientRequest()
    : ClientVersion(Device::Current().Version),
      Platform(Device::Current().PlatformName),
      Lang(LocaleUtils::Get2LetterIsoCodeFromSystemLanguage()) {}

}  // namespace Game

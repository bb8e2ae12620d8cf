#include "Game/Common/Login/SocialUtils.h"

#include "Engine/Data/Digest.h"
#include "Engine/Data/WebAddress.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Utilities/DeviceUtility.h"

namespace Game {
namespace {

std::string OrZero(const std::string& id) {
    return id.empty() ? "0" : id;
}

}  // namespace

void SocialUtils::SendMail(const std::string& address) {
    const std::string newLine = "\n<br>";
    const std::string rule = "___________________________";
    Device& device = Device::Current();
    std::string subject = "[" + device.ProductName + "] Feedback for Version:" + device.Version;
    // Whoever knows the device's identifier can log in with it, so the letter holds only its digest.
    std::string body = "Please describe your problems or suggestions:" + newLine + newLine + newLine + rule + newLine +
                       "Our team greatly appreciates your feedback. All the information below is important to help us "
                       "to address the problem." +
                       newLine + "Version:" + device.Version + newLine +
                       "UDID:" + Sha256(DeviceUtility::DeviceIdentifier()) + newLine +
                       "FBID:" + OrZero(LoginUtils::GetFaceBookId()) + newLine +
                       "PFID:" + OrZero(LoginUtils::GetBackendId()) + newLine + "Model:" + device.Model + newLine +
                       "OS:" + device.OperatingSystem + newLine + rule;
    device.OpenAddress("mailto:" + address + "?subject=" + EscapeForAddress(subject) + "&body=" + EscapeForAddress(body));
}

}  // namespace Game

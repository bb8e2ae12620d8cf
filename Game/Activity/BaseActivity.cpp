#include "Game/Activity/BaseActivity.h"

#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

DateTime BaseActivity::StartDateTime() const {
    return DateTimeUtils::Convert2DateTime(StartTime);
}

DateTime BaseActivity::EndDateTime() const {
    return DateTimeUtils::Convert2DateTime(EndTime);
}

}  // namespace Game

/*
 * Compares a noted day with today and rewrites it when it is past or too far ahead.
 */
#include "Game/Common/TimeCore/NewDay.h"

#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

bool BeginsNewDay(std::string& noted, DateTime today) {
    const DateTime last = DateTimeUtils::Convert2DateTime(noted);
    // If today is the 10th, a noted 11th stays and a 12th is replaced; both return false.
    if (last < today || last > today.AddDays(1)) noted = DateTimeUtils::ToUnifiedString(today);
    return last < today;
}

}  // namespace Game

// The server's days begin at midnight and its weeks on Monday, UTC. Times are Unix seconds.
#pragma once

#include <cstdint>

namespace GameServer {

constexpr int64_t Day = 86400;
constexpr int64_t FirstMonday = 4 * Day;  // after the beginning of Unix time
inline int64_t DayOf(int64_t time) {
    return time / Day;
}
inline int64_t WeekOf(int64_t time) {
    return (time - FirstMonday) / (7 * Day);
}

}  // namespace GameServer

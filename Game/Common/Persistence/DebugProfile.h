// Switches of the developers' debug window. They last as long as the process.
#pragma once

namespace Game::DebugProfile {

inline bool IsEasilyPlay = false;  // levels end after three points, 15 seconds or one customer
inline bool IsSkipAllGuide = false;
inline int TempExtraRegion = 1;
inline bool ExtraDontRandom = false;  // the next extra level of a restaurant is the table's next one
inline int TempActivityRegion = -1;   // -1: none chosen
inline bool ShowMemoryLog = false;
inline bool IsClockAhead = false;  // of the server's, and stays so

}  // namespace Game::DebugProfile

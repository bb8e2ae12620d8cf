// The page knows the player's time zone.
#pragma once
#include_next <time.h>
#ifdef __cplusplus
extern "C"
#endif
void tzset(void);
#define strptime_l(text, pattern, time, locale) strptime(text, pattern, time)  // it speaks English only

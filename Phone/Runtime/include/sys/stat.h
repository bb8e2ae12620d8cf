// Whoever opens the page is the only user of its files.
#pragma once
#include_next <sys/stat.h>
static inline mode_t umask(mode_t mask) { return mask; }
static inline int chmod(const char* path, mode_t mode) { (void)path; (void)mode; return 0; }

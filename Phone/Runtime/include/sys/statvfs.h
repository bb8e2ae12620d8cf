/*
 * Refuses to tell the free space, with ENOSYS, and leaves facts unfilled.
 */
#pragma once
#include <errno.h>
struct statvfs { unsigned long f_bsize, f_frsize; unsigned long long f_blocks, f_bfree, f_bavail; };
static inline int statvfs(const char* path, struct statvfs* facts) { (void)path; (void)facts; errno = ENOSYS; return -1; }

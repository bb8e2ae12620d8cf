/*
 * With no child processes, waiting fails at once and leaves status unset.
 */
#pragma once
static inline int waitpid(int process, int* status, int options) { (void)process; (void)status; (void)options; return -1; }

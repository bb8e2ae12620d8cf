// What the file library asks for and this system lacks: there are no rights and no links to follow.
#pragma once
#include <dirent.h>
#include <stdlib.h>
#include <string.h>
#include <sys/stat.h>
#ifndef DT_SOCK
#define DT_SOCK 12
#endif
#ifndef DT_FIFO
#define DT_FIFO 1
#endif
static inline int fchmod(int file, mode_t mode) { (void)file; (void)mode; return 0; }
static inline int fchmodat(int at, const char* path, mode_t mode, int flag) { (void)at; (void)path; (void)mode; (void)flag; return 0; }
static inline char* realpath(const char* path, char* to) { return to ? strcpy(to, path) : strdup(path); }

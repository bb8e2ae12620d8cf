// A page starts no other programs.
#pragma once
#include <errno.h>
#include <sys/types.h>
typedef int pid_t;
// C wants at least one member in a struct; nobody reads this one.
typedef struct { int unused; } posix_spawn_file_actions_t;
// Preparing succeeds, so that a caller gets as far as posix_spawnp and meets the failure there.
static inline int posix_spawn_file_actions_init(posix_spawn_file_actions_t* a) { (void)a; return 0; }
static inline int posix_spawn_file_actions_destroy(posix_spawn_file_actions_t* a) { (void)a; return 0; }
static inline int posix_spawn_file_actions_adddup2(posix_spawn_file_actions_t* a, int from, int to) { (void)a; (void)from; (void)to; return 0; }
static inline int posix_spawnp(pid_t* process, const char* file, const posix_spawn_file_actions_t* actions, const void* attributes, char* const words[], char* const environment[]) {
    (void)process; (void)file; (void)actions; (void)attributes; (void)words; (void)environment;
    // This family of functions returns the error itself instead of setting errno. The process
    // number stays untouched.
    return ENOSYS;
}

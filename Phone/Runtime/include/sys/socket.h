// A page has no sockets of its own. Who asks for a free port is told 0.
#pragma once
#include_next <sys/socket.h>
#include <stddef.h>
static inline int socket(int family, int type, int protocol) { (void)family; (void)type; (void)protocol; return 1 << 20; }
static inline int bind(int socket, const struct sockaddr* address, socklen_t size) { (void)socket; (void)address; (void)size; return 0; }
static inline int getsockname(int socket, struct sockaddr* address, socklen_t* size) { (void)socket; (void)address; (void)size; return 0; }

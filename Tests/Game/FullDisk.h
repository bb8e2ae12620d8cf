// While it lives, the disk takes nothing more, whoever runs the test.
#pragma once

#include <sys/resource.h>

#include <csignal>

namespace Game {

class FullDisk {
public:
    FullDisk() : _before(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &_limit);
        rlimit none = _limit;
        none.rlim_cur = 0;
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_limit);
        std::signal(SIGXFSZ, _before);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit _limit{};
    void (*_before)(int);
};

}  // namespace Game

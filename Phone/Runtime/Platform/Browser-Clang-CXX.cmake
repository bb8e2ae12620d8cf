# Found by its name in Toolchain.cmake; our own functions for headers count on this ending.
set(CMAKE_CXX_OUTPUT_EXTENSION .o)

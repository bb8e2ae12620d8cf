// Graphics drivers keep some memory until the process ends. Their names tell those leaks from ours, as long as the
// drivers stay loaded.
extern "C" int dlclose(void*) {
    return 0;
}
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libLLVM\n"
           "leak:_dri.so\n"
           "leak:libEGL\n"
           "leak:libGLX\n"
           "leak:libSDL2\n";
}

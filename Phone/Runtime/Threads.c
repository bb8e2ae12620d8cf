// The only thread ends with the page, and nobody tidies up after it.
int __cxa_thread_atexit(void (*end)(void*), void* object, void* program) {
    (void)end, (void)object, (void)program;
    return 0;
}

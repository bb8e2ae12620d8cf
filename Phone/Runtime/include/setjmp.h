// The compiler turns a jump into an exception of WebAssembly; Jumps.c has the rest.
#pragma once
#ifdef __cplusplus
extern "C" {
#endif
typedef struct {
    void* call;
    unsigned label;
    struct {
        void* buffer;
        int value;
    } thrown;
} jmp_buf[1];
__attribute__((returns_twice)) int setjmp(jmp_buf);
__attribute__((noreturn)) void longjmp(jmp_buf, int);
#define setjmp setjmp
#ifdef __cplusplus
}
#endif

// What compiled code calls for setjmp and longjmp. A buffer knows which call of a function filled it, and where in there.
#include <setjmp.h>

void __wasm_setjmp(void* buffer, unsigned label, void* call) {
    jmp_buf* jump = buffer;
    (*jump)->call = call;
    (*jump)->label = label;
}

unsigned __wasm_setjmp_test(void* buffer, void* call) {
    jmp_buf* jump = buffer;
    return (*jump)->call == call ? (*jump)->label : 0;
}

void __wasm_longjmp(void* buffer, int value) {
    jmp_buf* jump = buffer;
    (*jump)->thrown.buffer = buffer;
    (*jump)->thrown.value = value ? value : 1;
    __builtin_wasm_throw(1, &(*jump)->thrown);
}

#pragma once

// EACH(M, C, a, b, …) writes M(C, a) M(C, b) …, for up to 340 names.
#define EACH(M, C, ...) __VA_OPT__(EACH4(EACH0(M, C, __VA_ARGS__)))
#define EACH4(...) EACH3(EACH3(EACH3(EACH3(__VA_ARGS__))))
#define EACH3(...) EACH2(EACH2(EACH2(EACH2(__VA_ARGS__))))
#define EACH2(...) EACH1(EACH1(EACH1(EACH1(__VA_ARGS__))))
#define EACH1(...) UNPACK(UNPACK(UNPACK(UNPACK(__VA_ARGS__))))
#define EACH0(M, C, x, ...) M(C, x) __VA_OPT__(AGAIN PARENS(M, C, __VA_ARGS__))
#define AGAIN() EACH0
#define PARENS ()
#define UNPACK(...) __VA_ARGS__

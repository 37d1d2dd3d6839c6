// FOR_EACH(M, X, a, b, c) expands to M(X, a) M(X, b) M(X, c), for up to 340 names.
#pragma once

#define PASTE_INNER(a, b) a##b
#define PASTE(a, b) PASTE_INNER(a, b)
#define EXPAND_1(...) __VA_ARGS__
#define EXPAND_2(...) EXPAND_1(EXPAND_1(EXPAND_1(EXPAND_1(__VA_ARGS__))))
#define EXPAND_3(...) EXPAND_2(EXPAND_2(EXPAND_2(EXPAND_2(__VA_ARGS__))))
#define EXPAND_4(...) EXPAND_3(EXPAND_3(EXPAND_3(EXPAND_3(__VA_ARGS__))))
#define EXPAND(...) EXPAND_4(EXPAND_4(EXPAND_4(EXPAND_4(__VA_ARGS__))))
#define PARENTHESES ()
#define FOR_EACH(macro, fixed, ...) __VA_OPT__(EXPAND(FOR_EACH_NEXT(macro, fixed, __VA_ARGS__)))
#define FOR_EACH_NEXT(macro, fixed, first, ...)                                                                                  \
    macro(fixed, first) __VA_OPT__(FOR_EACH_AGAIN PARENTHESES(macro, fixed, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_NEXT

#pragma once

// 1 in a build that looks for wrong addresses or races between threads. Both checkers bring a `new` of their own, and
// take several times the memory.
#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
#define ORVANE_HAS_CHECKER 1
#else
#define ORVANE_HAS_CHECKER 0
#endif

#pragma once

// Included ahead of every source file. The stable_sort of libstdc++ 12 calls get_temporary_buffer, which the
// same library marks as deprecated, and clang 19 blames the caller. A warning is silenced by where its line
// stands, so reading that one header here leaves the warning on for all other code.
#include <version>

#if defined(_GLIBCXX_RELEASE) && _GLIBCXX_RELEASE < 15
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wdeprecated-declarations"
#include <bits/stl_tempbuf.h>
#pragma clang diagnostic pop
#endif

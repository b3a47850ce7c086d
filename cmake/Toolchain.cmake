if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR
        "Zentile needs clang 19 or newer (g++ 12 miscompiles everyday coroutine code). "
        "Run scripts/install-packages, or install clang-19 and lld-19, then: cmake --preset release")
endif()

option(ZENTILE_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)

# No fused multiply-add: the judge's rounding rules must give the same ticks on every processor.
add_compile_options(-ffp-contract=off -Wall -Wextra -Werror -Wno-missing-field-initializers)
add_compile_options("SHELL:-include \"${CMAKE_CURRENT_LIST_DIR}/StandardLibraryFixes.h\"")
# Each library calls its own copies of inline functions: directly, and optimised as it is itself.
add_compile_options(-fvisibility-inlines-hidden)
add_link_options(-fuse-ld=lld)

if(ZENTILE_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
else()
    add_link_options(LINKER:--no-undefined)
endif()

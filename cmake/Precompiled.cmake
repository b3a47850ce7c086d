# The headers that nearly every source above the engine reads, compiled once: `precompiled` for the layers, and
# `precompiled_for_tests` for their tests, fixtures and measurements. Sources still include what they use.
set(common_headers
    <algorithm> <cmath> <map> <ranges> <set> <fmt/format.h>
    [["engine/canvas/Image.h"]]
    [["engine/content/Registration.h"]]
    [["engine/controls/Button.h"]]
    [["engine/stream/Subject.h"]]
    [["engine/task/Combinators.h"]]
    [["engine/task/Waits.h"]]
    [["engine/text/Text.h"]])
set(test_headers <gmock/gmock.h> <gtest/gtest.h> [["engine/testing/TestApplication.h"]])

# A precompiled header serves only sources that agree with it on these, and ccache knows it by its bytes.
add_compile_options(-fPIC -pthread "SHELL:-Xclang -fno-pch-timestamp")

file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/Nothing.cpp CONTENT "")
foreach(target precompiled precompiled_for_tests)
    add_library(${target} OBJECT ${CMAKE_BINARY_DIR}/Nothing.cpp)
    target_include_directories(${target} PRIVATE ${PROJECT_SOURCE_DIR})
    target_link_libraries(${target} PRIVATE PkgConfig::fmt)
    target_precompile_headers(${target} PRIVATE ${common_headers})
    # It holds absolute paths, so one checkout must never get another's from the cache.
    set_target_properties(${target} PROPERTIES CXX_COMPILER_LAUNCHER "")
endforeach()
target_link_libraries(precompiled_for_tests PRIVATE GTest::gmock)
target_precompile_headers(precompiled_for_tests PRIVATE ${test_headers})

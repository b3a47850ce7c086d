include(GoogleTest)

# zentile_layer(<name> [USES <layer>...] [LIBRARIES <target>...] [TESTS_USE <target>...] [NEEDS_CONTENT])
#
# Makes the targets of the calling folder from what lies in it, at any depth:
#
#   *.cpp            <name>           the layer; shared, so that its components' registrations are all linked
#   testing/*.cpp    <name>_testing   fixtures and doubles, for its own tests and those of the layers above
#   tests/*.cpp      <name>_tests     its tests, labelled <name>
#   bench/*.cpp      <name>_bench     its measurements
#
# A Main.cpp is left to the folder, which makes a program of it. USES names the layers that the folder may
# include; the build stops at any other. LIBRARIES stay private to the layer. NEEDS_CONTENT has the content
# packed before the tests and measurements run.
function(zentile_layer name)
    cmake_parse_arguments(PARSE_ARGV 1 arg NEEDS_CONTENT "" "USES;LIBRARIES;TESTS_USE")
    file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.cpp *.h)
    list(FILTER files EXCLUDE REGEX "(^|/)Main\\.cpp$")
    foreach(kind testing tests bench)
        set(${kind} ${files})
        list(FILTER ${kind} INCLUDE REGEX "(^|/)${kind}/.*\\.cpp$")
        list(FILTER files EXCLUDE REGEX "(^|/)${kind}/")
    endforeach()

    add_library(${name} SHARED ${files})
    _zentile_include_root(root)
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${root} OUTPUT_VARIABLE prefix)
    set_target_properties(${name} PROPERTIES OUTPUT_NAME zentile_${name} LINKER_LANGUAGE CXX INCLUDE_PREFIX ${prefix})
    target_include_directories(${name} PUBLIC ${root})
    set(precompiled precompiled_engine)
    if(ui IN_LIST arg_USES)
        set(precompiled precompiled_game)
    endif()
    if(engine IN_LIST arg_USES)
        target_precompile_headers(${name} REUSE_FROM ${precompiled})
    endif()
    target_link_libraries(${name} PUBLIC ${arg_USES} PRIVATE ${arg_LIBRARIES})
    _zentile_check_includes(${name} "${arg_USES}" "${files}")

    list(TRANSFORM arg_USES APPEND _testing OUTPUT_VARIABLE support)
    _zentile_testing(${name} "${testing}" "${name};${support};${arg_TESTS_USE}")
    _zentile_runner(${name} tests "${tests}" GTest::gmock_main ${arg_NEEDS_CONTENT})
    _zentile_runner(${name} bench "${bench}" bench_main ${arg_NEEDS_CONTENT})
    if(tests)
        # The more a layer stands on, the longer its tests take, and the longest must not start last.
        list(LENGTH arg_USES cost)
        gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES
                             TEST_PREFIX ${name}. PROPERTIES LABELS ${name} TIMEOUT 600 COST ${cost})
    endif()
endfunction()

# zentile_scene(<folder> [USES <layer>...])
#
# Makes the layer scene_<folder> of a folder under game/scenes. It may use all that lies below the shared
# folders, and those of them that USES names. Its tests get the `SceneRig`. The global property ZENTILE_SCENES
# lists these layers, for the program that is made of them.
function(zentile_scene folder)
    cmake_parse_arguments(PARSE_ARGV 1 arg "" "" USES)
    zentile_layer(scene_${folder} USES ${ZENTILE_FOUNDATION} ${arg_USES} TESTS_USE startup_testing NEEDS_CONTENT)
    set_property(GLOBAL APPEND PROPERTY ZENTILE_SCENES scene_${folder})
endfunction()

set(ZENTILE_FOUNDATION engine core audio play assets net records ui services)

add_custom_target(benches)

# Headers of the game are included by their path below game/, all others from the folder's parent.
function(_zentile_include_root result)
    set(root ${PROJECT_SOURCE_DIR}/game)
    cmake_path(IS_PREFIX root ${CMAKE_CURRENT_SOURCE_DIR} in_game)
    if(NOT in_game)
        cmake_path(GET CMAKE_CURRENT_SOURCE_DIR PARENT_PATH root)
    endif()
    set(${result} ${root} PARENT_SCOPE)
endfunction()

function(_zentile_testing name sources uses)
    if(sources)
        add_library(${name}_testing STATIC ${sources})
        target_link_libraries(${name}_testing PUBLIC ${uses} GTest::gmock)
        target_precompile_headers(${name}_testing REUSE_FROM ${precompiled}_tests)
    else()
        add_library(${name}_testing INTERFACE)
        target_link_libraries(${name}_testing INTERFACE ${uses} GTest::gmock)
    endif()
endfunction()

function(_zentile_runner name kind sources main needs_content)
    if(NOT sources)
        return()
    endif()
    add_executable(${name}_${kind} ${sources})
    target_link_libraries(${name}_${kind} PRIVATE ${name}_testing ${main})
    target_precompile_headers(${name}_${kind} REUSE_FROM ${precompiled}_tests)
    if(needs_content)
        add_dependencies(${name}_${kind} packed_content)
    endif()
    if(kind STREQUAL "bench")
        add_dependencies(benches ${name}_bench)
        # Nothing is measured under the sanitizers.
        set_target_properties(${name}_bench PROPERTIES EXCLUDE_FROM_ALL ${ZENTILE_SANITIZE})
    endif()
endfunction()

function(_zentile_check_includes name uses files)
    foreach(layer IN LISTS name uses)
        get_target_property(prefix ${layer} INCLUDE_PREFIX)
        list(APPEND prefixes ${prefix})
    endforeach()
    set(stamp ${CMAKE_CURRENT_BINARY_DIR}/${name}.includes-checked)
    add_custom_command(OUTPUT ${stamp}
        COMMAND ${PROJECT_SOURCE_DIR}/scripts/check-includes "${prefixes}" ${files}
        COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
        DEPENDS ${files}
        WORKING_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR}
        COMMENT "Checking that ${name} includes only downwards"
        VERBATIM)
    target_sources(${name} PRIVATE ${stamp})
endfunction()

# The headers that nearly every source reads, compiled once. Sources still include what they use.
#
#   precompiled_engine   for the layers that stand on the engine
#   precompiled_game     for those that stand on the widgets: the scenes and what they share
#
# Each has a twin <name>_tests for those layers' tests, fixtures and measurements.
set(engine_headers
    <algorithm> <cmath> <map> <ranges> <set> <fmt/format.h> <nlohmann/json.hpp>
    [["engine/canvas/Group.h"]]
    [["engine/canvas/Image.h"]]
    [["engine/content/Registration.h"]]
    [["engine/content/Template.h"]]
    [["engine/controls/Button.h"]]
    [["engine/controls/ScrollView.h"]]
    [["engine/controls/Slider.h"]]
    [["engine/data/Json.h"]]
    [["engine/motion/animator/Animator.h"]]
    [["engine/object/Scenes.h"]]
    [["engine/stream/ReactiveValue.h"]]
    [["engine/task/Combinators.h"]]
    [["engine/task/Waits.h"]]
    [["engine/text/Text.h"]]
    [["engine/time/DateTime.h"]])
set(game_headers
    [["assets/loading/DisposableCollection.h"]]
    [["core/chart/PlayResult.h"]]
    [["core/scene/SystemContext.h"]]
    [["net/api/Reply.h"]]
    [["play/chart/IFumenSequence.h"]]
    [["records/RecordCache.h"]]
    [["ui/failure/RunUnderLock.h"]]
    [["ui/button/SelectableButton.h"]]
    [["ui/button/TwoFacedButton.h"]]
    [["ui/list/ScrollableSelectableList.h"]]
    [["ui/popup/NowLoadingPopup.h"]]
    [["ui/popup/message/MessageDialogue.h"]])
set(test_headers <gmock/gmock.h> <gtest/gtest.h> [["engine/testing/TestApplication.h"]])
set(rig_headers [["startup/testing/SceneRig.h"]])

# A precompiled header serves only sources that agree with it on these, and ccache knows it by its bytes.
add_compile_options(-fPIC -pthread "SHELL:-Xclang -fno-pch-timestamp")

file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/Nothing.cpp CONTENT "")
function(_zentile_precompile target library)
    add_library(${target} OBJECT ${CMAKE_BINARY_DIR}/Nothing.cpp)
    target_include_directories(${target} PRIVATE ${PROJECT_SOURCE_DIR} ${PROJECT_SOURCE_DIR}/game)
    target_link_libraries(${target} PRIVATE PkgConfig::fmt ${library})
    target_precompile_headers(${target} PRIVATE ${ARGN})
endfunction()

_zentile_precompile(precompiled_engine "" ${engine_headers})
_zentile_precompile(precompiled_engine_tests GTest::gmock ${engine_headers} ${test_headers})
_zentile_precompile(precompiled_game "" ${engine_headers} ${game_headers})
_zentile_precompile(precompiled_game_tests GTest::gmock
                    ${engine_headers} ${game_headers} ${test_headers} ${rig_headers})

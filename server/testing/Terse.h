#pragma once

#include <string>
#include <string_view>

namespace Server::Testing {

/// A reply as another server may rightly send it: whatever says nothing is left out of its "result", and in
/// the end the "result" itself. That is each list and object in which nothing stands, each 0, each false and
/// each empty text. Only what every server has to send stays.
///
///     SceneRig rig({.service = [](Server::ServiceSettings& settings) { settings.revise = Terse; }});
std::string Terse(std::string_view reply);

}  // namespace Server::Testing

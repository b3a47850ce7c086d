#include "app/tour/Tourist.h"

#include <fmt/core.h>

#include <regex>

#include "core/scene/SystemContext.h"
#include "core/util/CommonAttribute.h"
#include "engine/base/Files.h"
#include "engine/canvas/Drawing.h"
#include "engine/motion/animator/Animator.h"
#include "engine/platform/Png.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "engine/time/Time.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

constexpr double kPatienceSeconds = 180;
constexpr double kSettleSeconds = 0.6;

void RemoveEarlierPictures(const std::filesystem::path& folder) {
    const std::regex pictureName(R"(\d+-[\w-]+\.png)");
    std::error_code folderIsAbsent;
    for (const auto& file : std::vector(std::filesystem::directory_iterator(folder, folderIsAbsent), {})) {
        if (std::regex_match(file.path().filename().string(), pictureName)) std::filesystem::remove(file);
    }
}

}  // namespace

Tourist::Tourist(std::filesystem::path pictureFolder) : _pictureFolder(std::move(pictureFolder)) {
    if (!_pictureFolder.empty()) RemoveEarlierPictures(_pictureFolder);
}

Task<> Tourist::Do(Hand hand) const {
    co_await hand.Done();
    co_await Settle();
}

Task<> Tourist::Tap(Spot spot) const {
    spot.RequireActive();
    return Do(Hand().Tap(std::move(spot)));
}

Task<> Tourist::TapInto(Spot spot, ActivityScene scene) const {
    spot.RequireActive();
    const auto arrivals =
        SystemContext::OnEndLoadScene().Filter([scene](SceneChange change) { return change.next == scene; });
    const Task<> arrival = EndsWithin(arrivals.First(), kPatienceSeconds);
    Hand().Tap(std::move(spot));
    co_await arrival;
    co_await Settle();
}

Task<> Tourist::Until(std::function<bool()> condition, std::string expectation) const {
    const double limit = Time::Real() + kPatienceSeconds;
    co_await WaitUntil([&] { return condition() || Time::Real() > limit; });
    Expect(condition(), expectation);
}

Task<> Tourist::Settle() const {
    return WaitSeconds(kSettleSeconds);
}

void Tourist::Shoot(std::string_view stop) {
    if (_pictureFolder.empty()) return;
    const std::filesystem::path file = _pictureFolder / fmt::format("{:02}-{}.png", ++_picturesTaken, stop);
    Files::Write(file, Png::Encode(Drawing::TakePicture(), Png::Channels::Rgb, {})).OrThrow();
}

bool IsIn(ActivityScene scene) {
    return Scenes::Find(*CommonAttribute::GetStringValue(scene)) &&
           SystemContext::CurrentCommand().Scene() == scene;
}

bool IsOpen(std::string_view popup) {
    const Ref<Animator> animator = At<Animator>(popup);
    return animator && animator->CurrentState() == "ShowIdle";
}

void Expect(bool holds, std::string_view expectation) {
    if (!holds) throw Error(fmt::format("the tour expected {}", expectation));
}

}  // namespace Zentile::Tour

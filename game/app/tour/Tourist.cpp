#include "app/tour/Tourist.h"

#include <fmt/core.h>

#include <regex>

#include "core/scene/SystemContext.h"
#include "core/util/CommonAttribute.h"
#include "engine/base/Files.h"
#include "engine/canvas/Drawing.h"
#include "engine/canvas/Group.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/motion/animator/Animator.h"
#include "engine/net/HttpClient.h"
#include "engine/platform/Png.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "engine/task/Workers.h"
#include "engine/text/Text.h"
#include "engine/time/Time.h"
#include "ui/focus/FocusHierarchyContext.h"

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

Task<> UntilReadable(Ref<const Object> object) {
    return WaitUntil([object] { return !object || !DoubleTapGuard::Covers(*object); });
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
    co_await UntilReadable(spot.object);
    co_await Do(Hand().Tap(std::move(spot)));
}

Task<> Tourist::TapLabel(std::string text) const {
    co_await Until([&] { return static_cast<bool>(Labelled(text)); }, "to see the label " + text);
    co_await Tap(*Labelled(text));
}

Task<> Tourist::TapInto(Spot spot, ActivityScene scene) const {
    spot.RequireActive();
    const auto arrivals =
        SystemContext::OnEndLoadScene().Filter([scene](SceneChange change) { return change.next == scene; });
    const Task<> arrival = EndsWithin(arrivals.First(), kPatienceSeconds);
    co_await UntilReadable(spot.object);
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
    double calmSince = Time::Game();
    const auto isCalm = [&] {
        if (HttpClient::Instance().IsBusy() || Workers::AreBusy()) calmSince = Time::Game();
        return Time::HasPassed(calmSince + kSettleSeconds, Time::Game());
    };
    co_await Until(isCalm, "the game to come to rest");
}

Task<> Tourist::UntilNothingLoads() const {
    const auto isFree = [] {
        return Focused() != "Shutter" && Focused() != "Loading" &&
               At<Group>("Overlays/Shutter")->Alpha() == 0;
    };
    do {
        co_await Until(isFree, "the scene to finish loading");
        co_await Settle();
    } while (!isFree());
}

void Tourist::Shoot(std::string_view stop) {
    if (_pictureFolder.empty()) return;
    const std::filesystem::path file = _pictureFolder / fmt::format("{:02}-{}.png", ++_picturesTaken, stop);
    Files::Write(file, Png::EncodeQuickly(Drawing::TakePicture())).OrThrow();
}

std::string_view SceneName(ActivityScene scene) {
    // All but the two play scenes are called as their files are.
    if (scene == ActivityScene::Play) return "Play";
    if (scene == ActivityScene::MultiPlay) return "MultiPlay";
    return CommonAttribute::GetStringValue(scene).value_or("None");
}

bool IsIn(ActivityScene scene) {
    return Scenes::Find(*CommonAttribute::GetStringValue(scene)) &&
           SystemContext::CurrentCommand().Scene() == scene;
}

bool IsOpen(std::string_view popup) {
    const Ref<Animator> animator = At<Animator>(popup);
    return animator && animator->CurrentState() == "ShowIdle";
}

std::string Focused() {
    const Ref<Object> popup = At<FocusHierarchyContext>("Overlays")->Focused();
    return popup ? popup->Name() : "";
}

Ref<Object> Labelled(std::string_view text) {
    const auto hides = [](const Ref<Group>& group) { return group->Alpha() == 0; };
    Ref<Object> frontmost;
    for (const Object* root : Scenes::FindObject("Overlays")->GetScene()->Roots()) {
        for (const Ref<Text>& label : root->GetAllInTree<Text>()) {
            Object& object = label->GetObject();
            if (label->GetText() == text && object.IsActiveInHierarchy() &&
                std::ranges::none_of(object.GetAllInAncestors<Group>(), hides))
                frontmost = object;
        }
    }
    return frontmost;
}

void Expect(bool holds, std::string_view expectation) {
    if (!holds) throw Error(fmt::format("the tour expected {}", expectation));
}

}  // namespace Zentile::Tour

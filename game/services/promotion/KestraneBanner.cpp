/*
 * Reserves a place on the canvas for a banner that the plug-in draws, and keeps the plug-in's view
 * in step with the object. Messages drive it: the advert's name arrives first, a finished load
 * then requests the banner once, and the plug-in's answer marks it as prepared. From then on it is
 * shown when the game wants it and hidden when the advert or the object goes away. Separate flags
 * hold the request, the readiness, the wish and what is on screen.
 */
#include "services/promotion/KestraneBanner.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/platform/Platform.h"
#include "services/promotion/EngineKestraneListener.h"
#include "services/promotion/KestraneServiceTrigger.h"

namespace Zentile {

using namespace Engine;
namespace Plugin = EngineKestranePlugin;

namespace {

const Registration<KestraneBanner> registration;

// Turns a box whose y grows upwards into distances from the screen's edges. On a 1080 by 1920
// screen, a box from (40, 0) to (1040, 160) gives left 40, top 1760, right 40 and bottom 0.
// Fractions of a pixel are cut off.
Plugin::Margins MarginsAround(Box area) {
    const Vector2 screen = Services::Get<Platform>().ScreenSize();
    return {.left = static_cast<int>(area.min.x),
            .top = static_cast<int>(screen.y - area.max.y),
            .right = static_cast<int>(screen.x - area.max.x),
            .bottom = static_cast<int>(area.min.y)};
}

}  // namespace

void KestraneBanner::Describe(Fields& fields) {
    fields.Optional("content", _content);
    fields.Optional("isVisible", _isVisible);
}

void KestraneBanner::AddNeeded(Object& object) {
    object.GetOrAdd<KestraneServiceTrigger>();
}

void KestraneBanner::Enabled() {
    // Before the plug-in has answered there is nothing to show; OpenRecommendAdAreaResult does it
    // later.
    if (_isPrepared) ShowIfWanted();
}

void KestraneBanner::Disabled() {
    Hide();
}

void KestraneBanner::Destroyed() {
    // The flag is cleared as it is read, so the close is sent at most once for a request, and not
    // at all if none was made.
    if (std::exchange(_isRequested, false)) Plugin::CloseRecommendAdArea();
    _isPrepared = false;
    _isAppeared = false;
}

void KestraneBanner::SetVisible(bool visible) {
    // The wish is stored first because ShowIfWanted reads it. Before the banner is prepared, this
    // is the call's only lasting effect.
    _isVisible = visible;
    OnCurrentAdVisible(visible);
}

Box KestraneBanner::ContentArea() const {
    const Ref<Rect> rect = _content ? _content : GetObject().Get<Rect>();
    if (!rect) return {};
    const auto [bottomLeft, topLeft, topRight, bottomRight] = rect->WorldCorners();
    // Two opposite corners are enough for an upright box: the left and top come from topLeft, the
    // right and bottom from bottomRight.
    return {{topLeft.x, bottomRight.y}, {bottomRight.x, topLeft.y}};
}

bool KestraneBanner::Receive(std::string_view method, std::string_view argument) {
    if (method == "OnCurrentAdStart") {
        // The name must arrive before a load finishes, since OnAdLoadFinished does nothing while
        // the label is empty.
        OnCurrentAdStart(argument);
    } else if (method == "OnAdLoadFinished") {
        OnAdLoadFinished();
    } else if (method == "OnCurrentAdVisible") {
        OnCurrentAdVisible(EngineKestraneListener::IsSet(argument));
    } else if (method == "OpenRecommendAdAreaResult") {
        OpenRecommendAdAreaResult(argument);
    } else {
        return false;
    }
    return true;
}

void KestraneBanner::OnCurrentAdStart(std::string_view name) {
    Debug::Log("[Kestrane Banner] Start advertise {}", name);
    _advertiseLabel = name;
}

void KestraneBanner::OnAdLoadFinished() {
    Debug::Log("[Kestrane Banner] Done loading advertises");
    // A load can finish many times, once for each refresh, but one request is enough while it is
    // pending or has succeeded.
    if (_isRequested || _advertiseLabel.empty()) return;
    const auto ad = EngineKestrane::GetAd<EngineKestrane::Recommend>(_advertiseLabel);
    // No request is recorded here, so a later refresh tries again.
    if (!ad) return;
    Plugin::OpenRecommendAdArea(ad->adModel, ad->adLocation, MarginsAround(ContentArea()),
                                Plugin::AdVerticalAlign::MIDDLE,
                                {GetObject().Name(), "OpenRecommendAdAreaResult"});
    _isRequested = true;
}

void KestraneBanner::OpenRecommendAdAreaResult(std::string_view result) {
    Debug::Log("[Kestrane Banner] Open with {}", result);
    if (result == "opened" || result == "loaded") {
        // This has to be set before the next call, which returns early while the banner is not
        // prepared.
        _isPrepared = true;
        OnCurrentAdVisible(_isVisible);
    } else {
        // The next refresh that finishes asks again.
        _isRequested = false;
    }
}

void KestraneBanner::OnCurrentAdVisible(bool status) {
    if (!_isPrepared) return Debug::Log("[Kestrane Banner] Banner is not prepared.");
    LogState("before", status);
    if (status) {
        ShowIfWanted();
    } else {
        Hide();
    }
    LogState("after", status);
}

void KestraneBanner::ShowIfWanted() {
    if (_isAppeared || !_isVisible) return;
    Plugin::SetRecommendAdAreaVisible(true);
    _isAppeared = true;
}

void KestraneBanner::Hide() {
    // Sent even if the banner is not showing. _isVisible is left alone, so Enabled can bring the
    // banner back.
    Plugin::SetRecommendAdAreaVisible(false);
    _isAppeared = false;
}

void KestraneBanner::LogState(std::string_view moment, bool status) const {
    Debug::Log("[Kestrane Banner] {} status: {} / visible: {} / appeared: {}", moment, status, _isVisible,
               _isAppeared);
}

}  // namespace Zentile

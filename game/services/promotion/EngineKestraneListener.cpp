/*
 * Turns the states that EngineKestrane reports into messages for the components on the same
 * object. Start announces the advert, registers as a listener and asks for a refresh; each state
 * then comes in through OnState, which forwards it and, in the ordinary case, adds the advert's
 * current flags. Return from the background and a closed list each lead to another refresh, which
 * keeps those flags up to date.
 */
#include "services/promotion/EngineKestraneListener.h"

#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "engine/task/Waits.h"

namespace Zentile {

using namespace Engine;
using State = EngineKestrane::State;

namespace {

const Registration<EngineKestraneListener> registration(PerObject::Several);

constexpr std::string_view kFuncPrefix = "OnAd";
constexpr std::string_view kCurrentFuncPrefix = "OnCurrentAd";
constexpr double kSecondsFromResumeToRefresh = 0.15;

}  // namespace

void EngineKestraneListener::Describe(Fields& fields) {
    fields.Optional("adType", _adType);
    fields.Optional("adName", _adName);
    fields.Optional("isListenCurrentEvent", _isListenCurrentEvent);
}

void EngineKestraneListener::Start() {
    Application::Current().OnPause().Filter([](bool isPaused) { return !isPaused; }).Subscribe(*this, [this] {
        return ReturnFromBackground();
    });

    Send(_adName, "Start", _adName);
    // Components beside this one begin from a hidden advert until a refresh reports otherwise.
    Send(_adName, "Visible", FlagText(false));
    // A receiver of the two messages may have ended this component. Stopping here leaves
    // _isListening false, so Destroyed does not remove a listener that was never added.
    if (HasEnded()) return;
    _isListening = true;
    // Registration comes before the refresh, so that the states the refresh causes are heard.
    EngineKestrane::AddListener(*this, _adName);
    EngineKestrane::UpdateState();
}

void EngineKestraneListener::Destroyed() {
    if (_isListening) EngineKestrane::RemoveListener(*this, _adName);
}

Task<> EngineKestraneListener::ReturnFromBackground() {
    EngineKestrane::Resume();
    // The token ties the wait to this component, so that the wait does not outlast it.
    co_await WaitSeconds(kSecondsFromResumeToRefresh, TokenOf(*this));
    EngineKestrane::UpdateState();
}

void EngineKestraneListener::OnState(State state, const std::string& sender) {
    const std::string_view event = NameOf(state).value();
    if (state == State::LoadFinishedWithError || state == State::ClosedWithError)
        return Send(sender, event, EngineKestrane::Error());
    Send(sender, event);
    // The flags are skipped here because they would predate the refresh that this line starts;
    // later states bring new ones.
    if (state == State::Closed) return EngineKestrane::UpdateState();
    SendFlags();
}

std::shared_ptr<const EngineKestrane::Ad> EngineKestraneListener::FindAd() const {
    if (_adType == AdType::Reward) return EngineKestrane::GetAd<EngineKestrane::Reward>(_adName);
    if (_adType == AdType::Recommend) return EngineKestrane::GetAd<EngineKestrane::Recommend>(_adName);
    return nullptr;
}

// Reports on this component's own advert, whichever advert's state led here. Visible goes last,
// after the count or the installable flag, and a hidden advert sends Visible alone.
void EngineKestraneListener::SendFlags() {
    const auto ad = FindAd();
    if (!ad) return Log::Error("no ad found: '{}'", _adName);
    if (ad->isVisible && _adType == AdType::Recommend)
        Send(_adName, "UnreadCount", std::to_string(ad->unreadCount));
    if (ad->isVisible && _adType == AdType::Reward) Send(_adName, "Installable", FlagText(ad->isInstallable));
    Send(_adName, "Visible", FlagText(ad->isVisible));
}

void EngineKestraneListener::Send(std::string_view sender, std::string_view event,
                                  std::string_view argument) {
    // For its own advert, "Visible" goes out as "OnCurrentAdVisible" and then as "OnAdVisible".
    // Another advert's event, an empty name or a cleared _isListenCurrentEvent leaves just the
    // second form.
    if (_isListenCurrentEvent && !_adName.empty() && sender == _adName)
        GetObject().Send(std::string(kCurrentFuncPrefix).append(event), argument);
    GetObject().Send(std::string(kFuncPrefix).append(event), argument);
}

}  // namespace Zentile

/*
 * Shows one advert at a time: the network's if it loads in time, otherwise an own movie. `_status`
 * goes from Idle to Loading, then to Active or Error, and back to Idle; the shared network's
 * events and a time limit move it while `Open` waits. A network advert's outcome comes from the
 * reward noted before it closes, an own movie's is fixed.
 */
#include "services/adverts/AdvertiseMoviePopup.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/outside/video/VideoPlayer.h"
#include "engine/task/Waits.h"
#include "engine/time/Time.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

using namespace Engine;
using Outcome = AdvertiseMoviePopup::Outcome;

namespace {

const Registration<AdvertiseMoviePopup> registration;

/// A network that stays silent for this long counts as having no advert.
constexpr double kSecondsToLoad = 15;
constexpr double kSecondsToBecomePlayable = 3;

/// Whether the condition came true within that much game time.
Task<bool> ComesTrueWithin(double seconds, std::function<bool()> condition, CancelToken token = {}) {
    const double deadline = Time::Game() + seconds;
    // The wait ends by the condition or by the deadline, so the condition is asked once more to
    // tell which. If both come together, the condition wins.
    co_await WaitUntil([&] { return condition() || Time::HasPassed(deadline, Time::Game()); }, token);
    co_return condition();
}

}  // namespace

void AdvertiseMoviePopup::Describe(Fields& fields) {
    fields.Required("mediaPlayer", _mediaPlayer);
    fields.Required("movieArea", _movieArea);
    fields.Optional("cancelButton", _cancelButton);
    fields.Required("cancelArea", _cancelArea);
    fields.Optional("skipWaitSecond", _skipWaitSecond);
    fields.Optional("focusHierarchy", _focusHierarchy);
}

void AdvertiseMoviePopup::Start() {
    HideAreas();
    FollowNetwork();
    if (!_cancelButton) return;
    _cancelButton->OnClick().Subscribe(*this, [this] {
        // The source exists only while an own movie runs; at other times a click does nothing.
        if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
    });
}

void AdvertiseMoviePopup::FollowNetwork() {
    const AdvertNetwork& network = AdvertNetwork::Current();
    network.OnLoaded().Subscribe(*this, [this] { EndLoading(Status::Active); });
    network.OnFailed().Subscribe(*this, [this] { EndLoading(Status::Error); });
    // The reward is only noted here and handed out on closing. An advert closed without one gives
    // an empty outcome.
    network.OnRewarded().Subscribe(*this, [this](const AdvertReward& reward) { _reward = reward; });
    network.OnClosed().Subscribe(*this, [this] {
        // The popup is idle before the outcome is emitted, so a listener already finds it free.
        BecomeIdle();
        _onEnd.Emit(Outcome(_reward));
    });
}

// The network is shared and may answer late. An answer that this popup does not wait for would leave it busy
// for ever.
void AdvertiseMoviePopup::EndLoading(Status status) {
    if (_status == Status::Loading) _status = status;
}

Task<Outcome> AdvertiseMoviePopup::Open(AdvertiseSource advertiseSource, AdvertiseCategory) {
    HideAreas();
    _reward.reset();
    if (_status != Status::Idle) throw InvalidOperationError("an advert is running already");

    if (_focusHierarchy) _focusHierarchy->Push(GetObject());
    // Made after the check above, so a refused second call does not set the running advert to
    // idle. It takes effect on every way out from here, exceptions included.
    const Subscription idleAgain([this] { BecomeIdle(); });
    co_await LoadNetworkAdvert(advertiseSource.AdmobIdentifier);
    if (_status == Status::Active) co_return co_await ShowNetworkAdvert();
    if (_status == Status::Error) co_return co_await ShowOwnMovie(advertiseSource.EnterpriseSource);
    // Reached when the network reports a close during loading: that sets Idle, which ends the wait
    // as well.
    throw InvalidOperationError("the advert closed before it had loaded");
}

Task<> AdvertiseMoviePopup::LoadNetworkAdvert(std::string adUnit) {
    _status = Status::Loading;
    AdvertNetwork::Current().Load(adUnit);
    // Silence becomes an error. An advert that arrives after 16 seconds finds the status no longer
    // Loading, and `EndLoading` ignores it.
    if (!co_await ComesTrueWithin(kSecondsToLoad, [this] { return _status != Status::Loading; }))
        _status = Status::Error;
}

Task<Outcome> AdvertiseMoviePopup::ShowNetworkAdvert() {
    // The wait for the close is set up before `Show`, so a close reported during that call is not
    // missed.
    Task<Outcome> closed = OnEnd().First();
    AdvertNetwork::Current().Show();
    return closed;
}

Task<Outcome> AdvertiseMoviePopup::ShowOwnMovie(std::string location) {
    // Held until the function ends, so the player stops and the areas hide however the movie ends.
    const Subscription ending([this] { EndOwnMovie(); });
    // The screen still holds the last picture of the movie before.
    _mediaPlayer->SetSprite(nullptr);
    if (VideoPlayer::Current().Open(std::move(location))) {
        const CancelToken token = _cancellationTokenSource.emplace().Token();
        OfferSkipping(token);
        // Skipping cancels the token, which ends `Watch` with `Cancelled`; it is taken here as a
        // normal end. A movie seen in full, skipped, or impossible to open gives the same reward
        // with an amount of 0.
        co_await FailureOf<Cancelled>(Watch(token));
    }
    co_return AdvertReward{.type = "enterprise advertise", .amount = 0};
}

Task<> AdvertiseMoviePopup::Watch(CancelToken skipped) {
    const VideoPlayer& player = VideoPlayer::Current();
    // A movie that is not ready within 3 seconds is passed over, and its area stays hidden.
    if (!co_await ComesTrueWithin(kSecondsToBecomePlayable, [&] { return player.CanPlay(); }, skipped))
        co_return;
    CanvasGroupExtension::SetVisible(_movieArea, true);
    co_await WaitUntil([&] { return player.IsFinished(); }, skipped);
}

// Runs beside the movie without being awaited. `EndOwnMovie` cancels the same token, so the button
// does not appear once the movie is over.
Task<> AdvertiseMoviePopup::OfferSkipping(CancelToken ended) {
    co_await WaitRealSeconds(_skipWaitSecond, ended);
    CanvasGroupExtension::SetVisible(_cancelArea, true);
}

void AdvertiseMoviePopup::EndOwnMovie() {
    VideoPlayer::Current().Stop();
    // The member is emptied before the cancel, so whatever the cancel wakes finds no source left,
    // and a further call has nothing to cancel.
    if (const auto source = std::exchange(_cancellationTokenSource, std::nullopt)) source->Cancel();
    HideAreas();
}

void AdvertiseMoviePopup::HideAreas() {
    CanvasGroupExtension::SetVisible(_movieArea, false);
    CanvasGroupExtension::SetVisible(_cancelArea, false);
}

void AdvertiseMoviePopup::BecomeIdle() {
    if (_focusHierarchy) _focusHierarchy->Remove(GetObject());
    _status = Status::Idle;
}

}  // namespace Zentile

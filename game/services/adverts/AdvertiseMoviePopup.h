#pragma once

#include <optional>

#include "core/model/store/AdvertiseSource.h"
#include "engine/canvas/Group.h"
#include "engine/controls/Button.h"
#include "engine/outside/AdvertNetwork.h"
#include "engine/outside/video/VideoScreen.h"
#include "ui/focus/FocusHierarchyContext.h"
#include "ui/popup/IPopupFrame.h"

namespace Zentile {

/// The audience that an advert must be fit for.
enum class AdvertiseCategory { G, PG, T, MA };

/// Shows one rewarded advert and answers with what it earned ("Adverts/Movie.template"). When the advert
/// network has none, the game's own movie plays instead. The caller stops the music meanwhile, and claims the
/// bonus from the server afterwards.
class AdvertiseMoviePopup final
    : public Engine::Component,
      public IPopupFrame<std::optional<Engine::AdvertReward>(AdvertiseSource, AdvertiseCategory)> {
public:
    /// The reward that was earned; none when the player closed the network's advert before it rewarded. The
    /// game's own movie always rewards, also when it is skipped or cannot be played.
    using Outcome = std::optional<Engine::AdvertReward>;

    /// `Active`: the network has an advert. `Error`: it has none, and the game's own movie plays.
    enum class Status { Idle, Loading, Active, Error };

    /// Shows an advert. Fails with `InvalidOperationError` while another runs. The category is not read.
    Engine::Task<Outcome> Open(AdvertiseSource advertiseSource, AdvertiseCategory category) override;
    /// Does nothing: the popup closes by itself.
    void Close() override {}
    /// Emits each time the network's advert closes, and never for the game's own movie.
    Engine::Stream<Outcome> OnEnd() const override { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void FollowNetwork();
    void EndLoading(Status status);
    Engine::Task<> LoadNetworkAdvert(std::string adUnit);
    Engine::Task<Outcome> ShowNetworkAdvert();
    Engine::Task<Outcome> ShowOwnMovie(std::string location);
    Engine::Task<> Watch(Engine::CancelToken skipped);
    Engine::Task<> OfferSkipping(Engine::CancelToken ended);
    void EndOwnMovie();
    void HideAreas();
    void BecomeIdle();

    Engine::Subject<Outcome> _onEnd{*this};
    Outcome _reward;
    Status _status = Status::Idle;
    Engine::Ref<Engine::VideoScreen> _mediaPlayer;
    Engine::Ref<Engine::Group> _movieArea;
    Engine::Ref<Engine::Button> _cancelButton;
    /// Cancels the game's own movie. It exists only while that movie runs.
    std::optional<Engine::CancelSource> _cancellationTokenSource;
    Engine::Ref<Engine::Group> _cancelArea;
    /// The seconds of real time after which the movie may be skipped.
    int _skipWaitSecond = 20;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
};

}  // namespace Zentile

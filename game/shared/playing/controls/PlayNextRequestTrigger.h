#pragma once

#include "engine/controls/Button.h"

namespace Zentile {

/// The next and retry buttons of a result screen as one stream. Either button may be missing.
class PlayNextRequestTrigger final : public Engine::Component {
public:
    enum class Request { Next = 0, Retry = 1 };

    Engine::Stream<Request> OnRequested() const { return _onRequested.AsStream(); }

    /// Whether the retry button is there to be seen.
    bool IsRetryable() const { return _retryButton && _retryButton->GetObject().IsActive(); }
    void SetRetryable(bool isRetryable);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _nextButton;
    Engine::Ref<Engine::Button> _retryButton;
    Engine::Subject<Request> _onRequested{*this};
};

}  // namespace Zentile

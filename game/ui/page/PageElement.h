#pragma once

#include "engine/object/Component.h"
#include "engine/stream/Subject.h"
#include "ui/page/Direction.h"

namespace Engine {
class Animator;
}

namespace Zentile {

/// One page of a `PageScroll` or a `PageStackControll`. The animator beside it opens and closes it; the page
/// only asks it to, and reads its states. Place "Ui/Pages/Page.template".
class PageElement : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

    /// These emit when the page has been asked to open, when it is fully open, and when its closing has
    /// ended.
    Engine::Stream<Direction> OnBegin() const { return _onBegin.AsStream(); }
    Engine::Stream<> OnAppear() const { return _onAppear.AsStream(); }
    Engine::Stream<Direction> OnEnd() const { return _onEnd.AsStream(); }

    void Open(Direction direction);
    void Close(Direction direction);

    /// Whether the page can be seen, which it can in every state but the closed one.
    bool IsVisible() const { return _visible; }
    /// Jumps to the opened or the closed state, without animation.
    void SetVisible(bool visible);

    bool IsOpened() const;
    bool IsClosed() const;
    bool IsOpening() const { return IsInAny(_openingState); }
    bool IsClosing() const { return IsInAny(_closingState); }

private:
    void AddNeeded(Engine::Object& object) override;
    void Start() override;

    Engine::Animator& GetAnimator() const;
    bool IsInAny(const std::vector<std::string>& states) const;
    void Request(bool shown, Direction direction);
    void Entered(const std::string& state);

    std::string _openedState = "ShowIdle";
    std::string _closedState = "Idle";
    std::vector<std::string> _openingState{"Play01", "Play02"};
    std::vector<std::string> _closingState{"Close01", "Close02"};
    bool _visible = false;
    Engine::Subject<Direction> _onBegin{*this};
    Engine::Subject<> _onAppear{*this};
    Engine::Subject<Direction> _onEnd{*this};
};

}  // namespace Zentile

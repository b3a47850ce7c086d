#pragma once

#include "engine/object/Object.h"
#include "engine/stream/Subject.h"
#include "engine/time/Time.h"

namespace Zentile {

/// A scene's stack of open modal objects, with a cursor on the one that has the focus and so owns the back
/// key. They lie in it as they are drawn, so the focus is with what the player sees on top, whatever was
/// opened last.
///
/// `Focused` follows the cursor only at the end of the frame. Every listener of one press therefore sees the
/// same focus, and a popup that closes on it does not hand the same press to what lies below.
class FocusHierarchyContext final : public Engine::Component {
public:
    /// Discards the entries above the cursor and makes a new one, over those on canvases that are drawn at
    /// most as high as the element's. The cursor goes to the topmost. Returns false, and changes nothing,
    /// when the element is on the stack already.
    bool Push(const Engine::Ref<Engine::Object>& element, int priority = 0);
    bool Contains(const Engine::Ref<Engine::Object>& element) const;
    /// Gives the element at the cursor and, if there is one, moves the cursor down. Its entry stays.
    Engine::Ref<Engine::Object> Pop();
    void Remove(const Engine::Ref<Engine::Object>& element);
    /// Whether the element has had the focus since it came onto the stack. Until then the player cannot have
    /// read it: something covers it, or no frame has shown it yet.
    bool HasBeenOnTop(const Engine::Ref<Engine::Object>& element) const;

    /// The object that had the focus at the end of the last frame; null while the context's own object is
    /// inactive.
    Engine::Ref<Engine::Object> Focused() const;
    bool IsEmpty() const { return !Focused(); }
    /// Whether the element is the one at the cursor right now, amid a frame in which the focus may be
    /// changing.
    bool IsOnTop(const Engine::Object& element) const { return AtCursor().Get() == &element; }
    /// The priority of the entry at the cursor right now; none when there is no such entry.
    std::optional<int> FocusedPriority() const;

    Engine::Stream<Engine::Ref<Engine::Object>> OnChangeFocus() const { return _onChangeFocus.AsStream(); }

    /// The presses of the back key that belong to `element`: those made while it has the focus, and not
    /// before the player can have seen that.
    Engine::Stream<> OnBackFor(Engine::Object& element);
    /// Whether a press of the back key belongs to the scene itself: nothing has the focus, and nothing had it
    /// a moment ago, when the scene was there already. So a double press neither closes a popup and leaves
    /// the scene, too, nor leaves two scenes.
    bool LeavesBackToScene() const;
    /// Has the back key do nothing for a moment. A scene calls it when it has answered a press by something
    /// short of leaving, such as closing a page, which a double press is to do only once.
    void HoldBack() { _backHeldAt = Engine::Time::Game(); }

private:
    struct Record {
        int Priority = 0;
        Engine::Ref<Engine::Object> Element;
        bool HasBeenOnTop = false;
    };

    void EndOfFrame() override;

    bool IsBackHeld() const;
    Engine::Ref<Engine::Object> AtCursor() const;

    std::vector<Record> _stack;
    /// The cursor, as an index into `_stack`; -1 when nothing is focused.
    int _currentPosition = -1;
    Engine::Ref<Engine::Object> _focused;
    /// The game time at which the focus last changed, or the scene last called `HoldBack`.
    double _backHeldAt = 0;
    Engine::Subject<Engine::Ref<Engine::Object>> _onChangeFocus{*this};
};

}  // namespace Zentile

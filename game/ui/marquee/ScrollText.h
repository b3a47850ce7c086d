#pragma once

#include "engine/controls/ScrollView.h"

namespace Zentile {

/// A marquee without end for a text that does not fit. Copies of the text stand in a row in the scroll view
/// beside it; the row moves on by one copy, rests, and begins again. A text that fits shows once and stands
/// still. Place "Ui/Marquees/ScrollText.template".
class ScrollText : public Engine::Component {
public:
    enum class Status { Idle, Active };

    void Describe(Engine::Fields& fields) override;

    const std::string& Text() const { return _textContent; }
    /// Sets the text, and stops the marquee.
    void SetText(std::string text);

    void Play() { _status = Status::Active; }
    /// Pauses the marquee, and leaves the row where it is.
    void Pause() { _status = Status::Idle; }
    /// Stops the marquee, and puts the row back to its start.
    void Stop();

private:
    struct Row {
        float spacing = 0;
        float leftInset = 0;
    };

    void Start() override;
    void Update() override;

    void WriteCopies();
    Row FitContent() const;
    void Advance(float pitch);

    Engine::Ref<Engine::ScrollView> _scroll;
    std::string _textContent;
    /// The seconds of rest after each pass.
    float _interval = 2;
    /// The row's speed, in canvas units per second.
    float _speed = 100;

    /// The copies: all active rects below the content at the start.
    std::vector<Engine::Ref<Engine::Rect>> _elements;
    /// The seconds since the present pass began.
    float _scrollCounter = 0;
    Status _status = Status::Idle;
    bool _isTextNew = true;
};

}  // namespace Zentile

#pragma once

#include "engine/canvas/Image.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"

namespace Zentile {

/// An album's row in the lottery, with how much of it has been won.
class JukeBoxAlbumCard final : public Engine::Component {
public:
    int Identifier() const { return _identifier; }
    void SetIdentifier(int identifier) { _identifier = identifier; }
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }
    const Engine::Ref<Engine::Image>& Jacket() const { return _jacket; }

    /// How much of the album has been won, in percent.
    float ReleaseRatio() const { return _releaseRatio; }
    void SetReleaseRatio(float percent);

    bool IsCompleted() const { return _isCompleted; }
    void SetCompleted(bool completed);

    void Describe(Engine::Fields& fields) override;

private:
    int _identifier = 0;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _percent;
    Engine::Ref<Engine::Slider> _slider;
    Engine::Ref<Engine::Image> _complete;
    float _releaseRatio = 0;
    bool _isCompleted = false;
};

}  // namespace Zentile

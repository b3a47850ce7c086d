#pragma once

#include <optional>

#include "core/chart/Judgement.h"
#include "core/chart/Sector.h"
#include "play/views/FlickSpriteView.h"
#include "play/views/MarkerChipView.h"
#include "play/views/MarkerView.h"

namespace Zentile {

/// The marker of one hold. While its head approaches, a line leads to the panel on which the chip waits; once
/// the head is judged the line draws the chip in, so that it arrives as the hold ends. Any of its pieces may
/// be missing.
class HoldMarkerView final : public Engine::Component {
public:
    /// How long the chip takes to appear with the marker, and to grow once the head is judged, in ms.
    static constexpr std::int64_t AppearChipDuration = Sector(35).MillisecondTime();
    static constexpr std::int64_t ExpandChipDuration = Sector(50).MillisecondTime();

    void SetConductor(Engine::Ref<IPlayCoordinateSystem> conductor);
    /// Sets the time of the hold's head in the song, in ms.
    void SetTiming(std::int64_t timing);
    /// Sets the skin's animation for the hold's head.
    void SetAnimation(std::shared_ptr<Engine::AnimatorController> controller);
    /// Sets the way from the hold's panel to its chip's, in screen pixels. With no way to go the marker has
    /// no line and is not turned.
    void SetDirection(Engine::Vector2 direction);

    /// Whether the marker is still needed: false once its tail is judged, or the song has left it behind
    /// unjudged.
    bool IsShowable() const;
    /// Shows the present moment. Each frame does so by itself.
    void Refresh();

    void Describe(Engine::Fields& fields) override;

    /// The hold's length, in ms.
    std::int64_t Stride = 0;
    std::optional<JudgeResult> Head;
    std::optional<JudgeResult> Tail;

private:
    enum class Stage { Hidden, Approaching, Held };

    void Update() override { Refresh(); }

    double Age() const { return PlayCoordinateSystemSupport::Convert(_conductor.Get(), _timing); }
    Stage PresentStage() const;
    void ShowApproach();
    void ShowHolding();
    void SetLineLeft(float fraction);

    /// The rect that is turned so that its up axis points at the chip's panel.
    Engine::Ref<Engine::Rect> _content;
    Engine::Ref<Engine::Rect> _lineArea;
    Engine::Ref<FlickSpriteView> _suggestView;
    Engine::Ref<FlickSpriteView> _dwormView;
    Engine::Ref<FlickSpriteView> _effectView;
    Engine::Ref<FlickSpriteView> _lineView;
    Engine::Ref<MarkerChipView> _chipView;
    Engine::Ref<MarkerView> _markerView;

    Engine::Ref<IPlayCoordinateSystem> _conductor;
    std::int64_t _timing = 0;
    /// The distance to the chip's panel, in the line's own units, so that it stays right when the window is
    /// resized.
    float _distance = 0;
};

}  // namespace Zentile

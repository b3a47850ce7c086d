/*
 * Samples touches once a frame and steps a small state machine for each lane. `Initialize` hangs
 * one shared step on the frame, which runs `Process` of the enabled consoles. `Process` takes the
 * sampler's touches, hit-tests them through `Relate` or `RelateKey` into a table of touched
 * panels, and lets `Next` derive the states that `Get` and `Update` read.
 */
#include "play/input/LaneInputConsole.h"

#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/content/Registration.h"
#include "engine/input/HitTest.h"
#include "engine/lifetime/Services.h"
#include "engine/stream/FramePoint.h"
#include "engine/stream/Subject.h"
#include "play/input/PanelKeyboard.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<LaneInputConsole> registration;

struct SamplingStep {
    Subject<> onUpdate;
    Subscription frames;
};

}  // namespace

void LaneInputConsole::Initialize() {
    SamplingStep& step = Services::State<SamplingStep>();
    step.frames = At(FramePoint::AfterInput).Subscribe([&step] { step.onUpdate.Emit(); });
}

void LaneInputConsole::Wake() {
    _views = GetObject().GetAllInTree<LanePanelView>();
    SetPanelColliderPadding(_panelRaycastPadding);
}

void LaneInputConsole::Enabled() {
    // A new sampler starts at the present end of the touch history, so touches made while disabled
    // are not replayed.
    _sampler.emplace();
    _sampling = Services::State<SamplingStep>().onUpdate.AsStream().Subscribe([this] { Process(); });
}

void LaneInputConsole::Disabled() {
    // The subscription goes first, since `Process` uses the sampler without checking for it.
    _sampling = {};
    _sampler.reset();
}

void LaneInputConsole::Update() {
    for (const Ref<LanePanelView>& view : _views)
        view->SetBlink(_properties[LaneEnumExtend::Index(view->Lane)].IsDown());
}

std::optional<ILaneInputProperty> LaneInputConsole::Get(Lane lane) const {
    const ILaneInputProperty& state = _properties[LaneEnumExtend::Index(lane)];
    return state.Phase == LanePhase::None ? std::nullopt : std::optional(state);
}

Ref<LanePanelView> LaneInputConsole::Panel(Lane lane) const {
    const auto view =
        std::ranges::find_if(_views, [&](const auto& each) { return each && each->Lane == lane; });
    return view == _views.end() ? nullptr : *view;
}

Box LaneInputConsole::operator[](Lane lane) const {
    const Ref<LanePanelView> panel = Panel(lane);
    const Rect* rect = panel ? panel->GetObject().Peek<Rect>() : nullptr;
    return rect ? rect->WorldBounds() : Box{};
}

void LaneInputConsole::SetPanelColliderPadding(int padding) {
    _panelRaycastPadding = padding;
    // A positive image padding shrinks the touch area, so a reach of 20 becomes -20 on each side.
    const float inset = -static_cast<float>(padding);
    for (const Ref<LanePanelView>& view : _views)
        view->GetObject().Get<Image>()->SetPadding({inset, inset, inset, inset});
}

void LaneInputConsole::Process() {
    TouchedPanels touched;
    for (const Touch& touch : _sampler->Take()) {
        if (PanelKeyboard::IsKey(touch)) {
            RelateKey(touch, touched);
        } else {
            Relate(touch, touched);
        }
    }
    for (int lane = 0; lane < kLaneCount; ++lane) _properties[lane] = Next(_properties[lane], touched[lane]);
}

void LaneInputConsole::Relate(const Touch& touch, TouchedPanels& touched) const {
    for (const Graphic* hit : HitTest::At(touch.position)) {
        const Ref<LanePanelView> panel = hit->GetObject().Get<LanePanelView>();
        // The first graphic that is no panel of this console ends the search. Panels met before it
        // stay touched, which is how overlapping ones are pressed together.
        if (!panel || std::ranges::count(_views, panel) == 0) return;
        std::optional<Touched>& times = touched[LaneEnumExtend::Index(panel->Lane)];
        // Touches come in time order, so the first time stays and the last moves on. One `Began`
        // clears the slide: a finger sliding in at 3 and another landing at 5 give {3, 5, false}.
        times = {times ? times->first : touch.time, touch.time,
                 touch.phase != TouchPhase::Began && (!times || times->isSlide)};
    }
}

/// The padding makes up for a finger's aim. A key has none, so it meets the panels as they are drawn.
void LaneInputConsole::RelateKey(const Touch& key, TouchedPanels& touched) {
    // The setter overwrites the member, so the real padding is kept here and put back.
    const int padding = _panelRaycastPadding;
    SetPanelColliderPadding(0);
    Relate(key, touched);
    SetPanelColliderPadding(padding);
}

ILaneInputProperty LaneInputConsole::Next(ILaneInputProperty state, std::optional<Touched> touched) {
    // A release keeps the last touch's time; the next step finds the panel no longer down and
    // makes it idle.
    if (!touched) return {state.BeginTime, state.Time, state.IsDown() ? LanePhase::Release : LanePhase::None};
    if (state.IsDown()) return {state.BeginTime, touched->last, LanePhase::Pressed};
    // The first time counts even if the finger has left again: a tap from 1 to 3 ms is a press at
    // 1.
    return {touched->first, touched->first, LanePhase::Press, touched->isSlide};
}

}  // namespace Zentile

/*
 * Edits two timing levels on sliders, each with a text that shows its number. A slider move feeds
 * two subscriptions: one writes the text, and the other, made by Follow, refreshes the save button
 * and emits the level.
 */
#include "scenes/settings/pages/JudgeAdjuster.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<JudgeAdjuster> registration;

}  // namespace

void JudgeAdjuster::Describe(Fields& fields) {
    EditingPage::Describe(fields);
    fields.Optional("renderingOffset", _draw.slider);
    fields.Optional("judgementOffset", _judge.slider);
    fields.Optional("renderingText", _renderingText);
    fields.Optional("judgementText", _judgementText);
}

void JudgeAdjuster::Start() {
    EditingPage::Start();
    FollowWithLabel(_draw, _renderingText);
    FollowWithLabel(_judge, _judgementText);
}

void JudgeAdjuster::FollowWithLabel(Level& level, Ref<Text> label) {
    level.slider->Changes().Subscribe(
        *this, [label](float value) { label->SetText(Formatter::Format("{0:F0}", value)); });
    Follow(level);
}

void JudgeAdjuster::ResetToFactory() {
    // Moving the sliders is enough, since their change handlers bring the texts, the save button
    // and the listeners along.
    SetCurrentDrawOffsetLevel(0);
    SetCurrentJudgeOffsetLevel(0);
}

}  // namespace Zentile

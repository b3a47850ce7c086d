/*
 * Feeds a running total of the match, score or combo, to whichever display components sit on the
 * same object. The stream is chosen once in `Start`, and the subscriptions are bound to the
 * component itself.
 */
#include "engine/content/Registration.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "matching/MatchingSystem.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {
namespace {

using namespace Engine;

enum class Target { TotalScore, TotalCombo };

// Ties the enum values to the names by which the "target" field is written.
std::span<const EnumName<Target>> NamesOf(Target) {
    static constexpr EnumName<Target> kNames[] = {{Target::TotalScore, "TotalScore"},
                                                  {Target::TotalCombo, "TotalCombo"}};
    // The array is static, so the returned span stays valid after the call.
    return kNames;
}

/// Shows one total of the match on the counter, text or slider beside it.
class MultiPlayPropertyPresenter final : public Component {
public:
    void Describe(Fields& fields) override { fields.Optional("target", _target); }

private:
    void Start() override {
        // Starting with 0 gives the display a value before the first total arrives.
        const Stream<int> totals = (_target == Target::TotalScore ? MatchingSystem::OnChangeTotalScore()
                                                                  : MatchingSystem::OnChangeTotalCombo())
                                       .StartWith(0);
        const Ref<SmoothCounter> counter = GetObject().Get<SmoothCounter>();
        const Ref<Text> label = GetObject().Get<Text>();
        const Ref<Slider> slider = GetObject().Get<Slider>();
        // A counter writes the text beside it itself.
        if (counter) {
            totals.Subscribe(*this, [counter](int total) { counter->SetValue(total); });
        } else if (label) {
            totals.Subscribe(*this, [label](int total) { label->SetText(std::to_string(total)); });
        }
        // Stands apart from the choice above, so a slider moves along with a counter or a text.
        if (slider) {
            totals.Subscribe(*this, [slider](int total) { slider->SetValue(static_cast<float>(total)); });
        }
    }

    Target _target = Target::TotalCombo;
};

const Registration<MultiPlayPropertyPresenter> registration;

}  // namespace
}  // namespace Zentile

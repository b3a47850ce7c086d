#include "engine/content/Registration.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "matching/MatchingSystem.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {
namespace {

using namespace Engine;

enum class Target { TotalScore, TotalCombo };

std::span<const EnumName<Target>> NamesOf(Target) {
    static constexpr EnumName<Target> kNames[] = {{Target::TotalScore, "TotalScore"},
                                                  {Target::TotalCombo, "TotalCombo"}};
    return kNames;
}

/// Shows one total of the match on the counter, text or slider beside it.
class MultiPlayPropertyPresenter final : public Component {
public:
    void Describe(Fields& fields) override { fields.Optional("target", _target); }

private:
    void Start() override {
        const Stream<int> totals = _target == Target::TotalScore ? MatchingSystem::OnChangeTotalScore()
                                                                 : MatchingSystem::OnChangeTotalCombo();
        totals.StartWith(0).Subscribe(*this, [this](int total) { Show(total); });
    }

    void Show(int total) const {
        // A counter writes the text beside it itself.
        if (SmoothCounter* counter = GetObject().Peek<SmoothCounter>()) {
            counter->SetValue(total);
        } else if (Text* label = GetObject().Peek<Text>()) {
            label->SetText(std::to_string(total));
        }
        if (Slider* slider = GetObject().Peek<Slider>()) slider->SetValue(static_cast<float>(total));
    }

    Target _target = Target::TotalCombo;
};

const Registration<MultiPlayPropertyPresenter> registration;

}  // namespace
}  // namespace Zentile

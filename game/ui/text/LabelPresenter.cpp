/*
 * Writes a slider's value into the text on the same object whenever the slider reports one. The
 * scene data picks the slider and the format, Start subscribes, and each value passes through
 * `Written` on its way to the text.
 */
#include <cmath>

#include "engine/content/Registration.h"
#include "engine/controls/Slider.h"
#include "engine/locale/Formatter.h"
#include "engine/text/Text.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Shows the value of a slider in the text beside it. No scene places it yet.
class LabelPresenter final : public Component {
public:
    enum class Format {
        Decimal = 0,  ///< With two decimals.
        Integer = 1,  ///< Rounded down.
    };

    friend std::span<const EnumName<Format>> NamesOf(Format) {
        static constexpr EnumName<Format> kNames[] = {{Format::Decimal, "Decimal"},
                                                      {Format::Integer, "Integer"}};
        return kNames;
    }

    void Describe(Fields& fields) override {
        fields.Optional("slider", _slider);
        fields.Optional("format", _format);
    }

private:
    // Start's callback uses the Text without a check, so the object must have one.
    void AddNeeded(Object& object) override { object.GetOrAdd<Text>(); }

    void Start() override {
        _slider->Values().Subscribe(
            *this, [this](float value) { GetObject().Get<Text>()->SetText(Written(value)); });
    }

    std::string Written(float value) const {
        // Floor differs from a plain cast below zero: -0.5 becomes -1, not 0.
        if (_format == Format::Integer)
            return Formatter::ToText(static_cast<std::int64_t>(std::floor(value)));
        // Two decimals even for round values, so 0.5 reads "0.50".
        return Formatter::ToText(value, "F2");
    }

    Ref<Slider> _slider;
    Format _format = Format::Decimal;
};

const Registration<LabelPresenter> registration;

}  // namespace
}  // namespace Zentile

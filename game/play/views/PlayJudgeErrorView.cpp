/*
 * Turns a judgement's error in ms into a signed text on its panel. `Show` tests the raw error
 * against the valid range, lets `Scaled` convert it or hold it back, and hands the result to
 * `Write` for the elements of that lane that have a view. Errors are negative when early, and the
 * sign is turned only as the text is written.
 */
#include "play/views/PlayJudgeErrorView.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"
#include "engine/text/Text.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayJudgeErrorView> registration;

}  // namespace

void PlayJudgeErrorView::Range::Describe(Fields& fields) {
    fields.Required("min", min);
    fields.Required("max", max);
}

void PlayJudgeErrorView::Element::Describe(Fields& fields) {
    fields.Required("lane", lane);
    fields.Optional("view", view);
}

void PlayJudgeErrorView::Describe(Fields& fields) {
    fields.Optional("elements", _elements);
    fields.Optional("fastJudgeColor", _fastJudgeColor);
    fields.Optional("lateJudgeColor", _lateJudgeColor);
    fields.Optional("justJudgeColor", _justJudgeColor);
    fields.Optional("validErrorRange", _validErrorRange);
    fields.Optional("suppressedJustError", SuppressedJustError);
    fields.Optional("lowerThreshold", _lowerThreshold);
}

void PlayJudgeErrorView::Show(const JudgeResult& result, Lane lane) {
    // The range is in ms and includes both ends, whatever the scale: by default 30 passes and 31
    // does not.
    if (!_validErrorRange.Contains(result.JudgeError)) {
        Debug::Log("[Judge Error Viwer] {}({}) is out of range.", result.JudgeError,
                   NameOf(lane).value_or(""));
        return;
    }
    const std::optional<std::int64_t> amount = Scaled(result.JudgeError, lane);
    if (SuppressedJustError || !amount) return;
    for (const Element& element : _elements) {
        if (element.lane == lane && element.view) Write(*element.view, *amount);
    }
}

std::optional<std::int64_t> PlayJudgeErrorView::Scaled(std::int64_t error, Lane lane) const {
    if (ErrorScale == JudgeErrorScale::Millisecond) return error;
    // Integer division cuts toward zero: -16 gives -960 / 1000 = 0, and -17 gives -1020 / 1000 =
    // -1.
    if (ErrorScale == JudgeErrorScale::F60) return error * 60 / 1000;
    // The threshold is compared in ms, before the division: at 20, an error of 19 is held back and
    // 20 gives 5.
    if (std::abs(error) >= _lowerThreshold) return error / 4;
    Debug::Log("[PlauyJudgeErrorView] Suppressed show judge error (error: {}, errorLevel: {}, lane: {})",
               -error, std::abs(error) / 4, NameOf(lane).value_or(""));
    return std::nullopt;
}

void PlayJudgeErrorView::Write(Object& view, std::int64_t amount) const {
    const Ref<Text> text = view.Get<Text>();
    if (!text) return;
    // Also reached by a small error that scaling has cut to 0.
    if (amount == 0) {
        text->SetText("0");
        text->SetColor(_justJudgeColor);
        return;
    }
    // `{:+}` writes the plus too, so an amount of -7 reads "+7 ms".
    text->SetText(fmt::format("{:+}{}", -amount, ErrorScale == JudgeErrorScale::Millisecond ? " ms" : ""));
    text->SetColor(amount < 0 ? _fastJudgeColor : _lateJudgeColor);
    view.Get<Animator>()->Play("Show", 0);
}

}  // namespace Zentile

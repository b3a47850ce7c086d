/*
 * Shows the touch level as text beside its slider. The text listens to the level's stream and not
 * to the slider, so it shows the same whole number that other listeners receive.
 */
#include "scenes/settings/pages/TouchSetting.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<TouchSetting> registration;

}  // namespace

void TouchSetting::Describe(Fields& fields) {
    EditingPage::Describe(fields);
    fields.Optional("touchSlider", _touch.slider);
    fields.Optional("sliderText", _sliderText);
}

void TouchSetting::Start() {
    EditingPage::Start();
    OnChangeTouchLevel().Subscribe(*this, [this](int level) { _sliderText->SetText(std::to_string(level)); });
    Follow(_touch);
}

}  // namespace Zentile

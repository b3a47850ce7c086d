/*
 * Spreads a number over digit images, one per place. Wake collects the places through Reset, which
 * redraws, and SetValue then works on that list.
 */
#include "ui/text/NumberSpriteInteger.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NumberSpriteInteger> registration;
}

void NumberSpriteInteger::Describe(Fields& fields) {
    for (std::size_t digit = 0; digit < _digits.size(); ++digit)
        fields.Optional("m_" + std::to_string(digit), _digits[digit]);
    fields.Optional("filled", _filled);
    fields.Optional("value", _value);
}

void NumberSpriteInteger::SetValue(int value) {
    _value = value;
    std::string written = std::to_string(value);
    // With two places, 100 shows as 99. A minus counts as a place, so -12 needs three.
    if (std::ssize(written) > Capacity()) {
        Debug::Log("値がオーバーフローし表示しきれません");
        written.assign(_numbers.size(), '9');
    }
    for (int place = 0; place < Capacity(); ++place) {
        const bool isNeeded = place < std::ssize(written);
        // Place 0 is the units. For 42 in four places, 2 and 4 are shown, and the others are
        // hidden unless filled.
        Show(place, isNeeded ? written.rbegin()[place] : '0', isNeeded || _filled);
    }
}

void NumberSpriteInteger::Reset() {
    _numbers = GetObject().GetAllInChildren<Image>();
    std::ranges::reverse(_numbers);
    SetValue(_value);
}

void NumberSpriteInteger::Show(int place, char digit, bool isActive) const {
    const Ref<Image>& image = _numbers[place];
    image->GetObject().SetActive(isActive);
    if (digit != '-') image->SetSprite(_digits[digit - '0']);
}

}  // namespace Zentile

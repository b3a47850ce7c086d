#include "ui/text/LocalKeyText.h"

#include "engine/content/Registration.h"
#include "engine/input/Keys.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<LocalKeyText> registration;

}  // namespace

std::string LocalKeyText::Translate(std::string_view text, const GridKeyLabels& labels) {
    constexpr std::string_view kKeys = "1234QWERASDFZXCV";
    std::string translated;
    for (const char character : text) {
        const auto key = kKeys.find(character);
        // Until the keyboard has told its labels, the usual ones are the best guess.
        if (key == kKeys.npos || labels[key].empty()) {
            translated += character;
        } else {
            translated += labels[key];
        }
    }
    return translated;
}

std::optional<std::string> LocalKeyText::Preprocess(std::string text) {
    return Translate(text, Keys::GridLabels().Get());
}

void LocalKeyText::Wake() {
    Install();
    Keys::GridLabels().Changes().Subscribe(*this, [this] { TextView().ParseAgain(); });
}

}  // namespace Zentile

/*
 * Replaces key characters in a text by the labels of the current keyboard's 4 by 4 grid.
 */
#include "ui/text/LocalKeyText.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<LocalKeyText> registration;

}  // namespace

std::string LocalKeyText::Translate(std::string_view text, const Keyboard::GridLabels& labels) {
    // The position is the index into `labels`: Q is found at 4 and becomes labels[4]. Lowercase
    // letters are not listed and stay.
    constexpr std::string_view kKeys = "1234QWERASDFZXCV";
    std::string translated;
    for (const char character : text) {
        const auto key = kKeys.find(character);
        translated += key == kKeys.npos ? std::string(1, character) : labels[key];
    }
    return translated;
}

std::optional<std::string> LocalKeyText::Preprocess(std::string text) {
    return Translate(text, Keyboard::Current().Labels());
}

}  // namespace Zentile

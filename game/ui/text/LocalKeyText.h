#pragma once

#include "engine/platform/Keyboard.h"
#include "ui/text/TextRewriter.h"

namespace Zentile {

/// Shows each of the characters 1234, QWER, ASDF and ZXCV in the text beside it as what this keyboard has
/// printed on the key that lies there.
class LocalKeyText final : public TextRewriter {
public:
    static std::string Translate(std::string_view text, const Engine::Keyboard::GridLabels& labels);

    std::optional<std::string> Preprocess(std::string text) override;

private:
    void Wake() override { Install(); }
};

}  // namespace Zentile

#pragma once

#include "ui/text/TextRewriter.h"

namespace Zentile {

/// While it is enabled, fills the placeholders of the text beside it with values that code sets:
///
///     Text: {text: "あと[time]秒"}
///     TextInjectContainer: {patterns: [{key: time, value: "0"}]}
///
/// The patterns act in order, each on what those before it have made.
class TextInjectContainer final : public TextRewriter {
public:
    /// The value of a placeholder; none when no pattern has that key.
    std::optional<std::string> Get(std::string_view variable) const;
    /// Sets the value of a placeholder, which shows at once. Nothing happens when no pattern has that key.
    void Set(std::string_view variable, std::string value);

    std::optional<std::string> Preprocess(std::string text) override;
    void Describe(Engine::Fields& fields) override;

private:
    struct Pattern {
        std::string key;
        std::string value;

        void Describe(Engine::Fields& fields);
    };

    void Enabled() override { Install(); }
    void Disabled() override { Uninstall(); }

    std::vector<Pattern> _patterns;
};

}  // namespace Zentile

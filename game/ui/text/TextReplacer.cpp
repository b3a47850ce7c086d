#include <algorithm>

#include "engine/base/Utf8.h"
#include "engine/content/Registration.h"
#include "ui/text/TextRewriter.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Shows one character in place of another in the text beside it, pattern after pattern. No scene places it
/// yet.
class TextReplacer final : public TextRewriter {
public:
    void Describe(Fields& fields) override { fields.Optional("patterns", _patterns); }

    std::optional<std::string> Preprocess(std::string text) override {
        std::u32string characters = Utf8::Decode(text);
        for (const Pattern& pattern : _patterns) {
            if (pattern.enbale) std::ranges::replace(characters, pattern.key, pattern.value);
        }
        return Utf8::Encode(characters);
    }

private:
    struct Pattern {
        bool enbale = true;
        char32_t key = 0;
        char32_t value = 0;

        void Describe(Fields& fields) {
            fields.Optional("enbale", enbale);
            fields.Required("key", key);
            fields.Required("value", value);
        }
    };

    void Wake() override { Install(); }

    std::vector<Pattern> _patterns;
};

const Registration<TextReplacer> registration;

}  // namespace
}  // namespace Zentile

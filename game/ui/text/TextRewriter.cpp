/*
 * Fills bracketed placeholders and detaches a rewriter from its text.
 */
#include "ui/text/TextRewriter.h"

namespace Zentile {

void TextRewriter::FillPlaceholder(std::string& text, std::string_view key, std::string_view value) {
    const std::string placeholder = "[" + std::string(key) + "]";
    // The search goes on behind the inserted value, so a value "[a][b]" for the key a is not
    // filled again and the loop ends.
    for (auto at = text.find(placeholder); at != std::string::npos;
         at = text.find(placeholder, at + value.size())) {
        text.replace(at, placeholder.size(), value);
    }
}

void TextRewriter::Uninstall() {
    if (TextView().Preprocessor().Get() == this) TextView().SetPreprocessor(nullptr);
}

}  // namespace Zentile

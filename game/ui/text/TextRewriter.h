#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// The base of the components that rewrite what the text beside them shows. The text keeps what it was given,
/// and has one rewriter at a time.
class TextRewriter : public Engine::Component, public Engine::TextPreprocessor {
protected:
    /// Replaces each "[key]" in the text.
    static void FillPlaceholder(std::string& text, std::string_view key, std::string_view value);

    Engine::Text& TextView() const { return *GetObject().Get<Engine::Text>(); }
    void Install() { TextView().SetPreprocessor(this); }
    /// Takes this rewriter off the text, unless another has taken its place.
    void Uninstall();

    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Text>(); }
    void Destroyed() override { Uninstall(); }
};

}  // namespace Zentile

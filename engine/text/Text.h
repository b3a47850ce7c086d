#pragma once

#include "engine/base/Strings.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// A component that rewrites a label's text on its way to the screen.
class TextPreprocessor {
public:
    /// Gives the text to show, or none for the label to show nothing.
    virtual std::optional<std::string> Preprocess(std::string text) = 0;

protected:
    ~TextPreprocessor() = default;
};

/// A label. It keeps the text it was given; what it shows is that text after its preprocessor and, when it is
/// rich, with the tags of `RichText` obeyed. It is laid out only when somebody looks, and again only after a
/// change.
///
/// Unless it is given fonts it uses the resources "Fonts/Regular" and "Fonts/Bold".
class Text : public Graphic, public Measurable {
public:
    void Describe(Fields& fields) override;

    /// The text as it was given, in UTF-8.
    const std::string& GetText() const { return _text; }
    void SetText(std::string text);
    /// The text read back as a number; 0 when it is none.
    template <class Number>
    Number AsNumber() const {
        return ParseNumber<Number>(Trim(_text)).value_or(0);
    }

    /// The text after the preprocessor, with its tags still in it.
    const std::string& ShownText() const { return _shown; }
    Ref<TextPreprocessor> Preprocessor() const { return _preprocessor; }
    void SetPreprocessor(Ref<TextPreprocessor> preprocessor);
    /// Runs the preprocessor again, as setting the text does.
    void ParseAgain();

    /// Whether tags are obeyed. This is off by default, so that what players write cannot style itself.
    bool IsRich() const { return _isRich; }
    void SetRich(bool rich) { Change(_isRich, rich); }
    /// The font size in canvas units: the height of a kanji.
    float FontSize() const { return _settings.fontSize; }
    void SetFontSize(float size) { Change(_settings.fontSize, size); }

    /// Where its characters stand, from the bottom-left corner of its rect. Holds until the next change.
    const TextLayout& GetLayout() const { return LayoutIn(GetRect().Size()); }
    /// The id of the link at a screen point.
    std::optional<std::string> LinkAt(Vector2 screenPoint) const;

    /// The width of its longest line unwrapped; the height that it needs at its present width.
    float PreferredLength(Axis axis) const override;

    void Paint(Painter& painter) override;

private:
    template <class T>
    void Change(T& setting, T value) {
        if (setting == value) return;
        setting = std::move(value);
        Forget();
    }
    void Forget();
    TextLayout LayOut(TextLayout::Settings settings) const;
    const TextLayout& LayoutIn(Vector2 area) const;

    std::string _text;
    std::string _shown;
    Ref<TextPreprocessor> _preprocessor;
    bool _isRich = false;
    bool _isBold = false;
    mutable std::shared_ptr<Font> _font;
    mutable std::shared_ptr<Font> _boldFont;
    /// The settings' area is the one for which `_layout` was made.
    mutable TextLayout::Settings _settings;
    mutable std::optional<TextLayout> _layout;
    mutable std::optional<float> _preferredWidth;
    /// The preferred height as y, with the width for which it holds as x.
    mutable std::optional<Vector2> _preferredHeight;
};

}  // namespace Engine

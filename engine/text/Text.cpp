/*
 * Turns a label's text into a block of glyphs and paints it, working only on demand. The given
 * text passes through the preprocessor into `_shown`, which LayOut parses and sets in the chosen
 * fonts. LayoutIn keeps the layout for the label's own area, and PreferredLength keeps sizes
 * measured from trial layouts. When `_shown` changes, Forget drops all of these together.
 */
#include "engine/text/Text.h"

#include "engine/base/Approximately.h"
#include "engine/content/Registration.h"
#include "engine/content/Resources.h"
#include "engine/text/Font.h"
#include "engine/text/GlyphPainter.h"

namespace Engine {
namespace {

const Registration<Text> registration;

// Stores the loaded font in the member it was handed, so the resources are asked only once.
const Font* FontOr(std::shared_ptr<Font>& font, std::string_view resource) {
    if (!font) font = Resources::Get<Font>(resource);
    if (!font) throw FileLoadError("the resources have no font '" + std::string(resource) + "'");
    return font.get();
}

}  // namespace

void Text::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("text", _text);
    fields.Optional("rich", _isRich);
    fields.Optional("bold", _isBold);
    fields.Optional("font", _font);
    fields.Optional("boldFont", _boldFont);
    fields.Optional("fontSize", _settings.fontSize);
    fields.Optional("lineHeight", _settings.lineHeight);
    fields.Optional("letterSpacing", _settings.letterSpacing);
    fields.Optional("align", _settings.align);
    fields.Optional("wrap", _settings.wrap);
    fields.Optional("overflow", _settings.overflow);
    ParseAgain();
}

void Text::SetText(std::string text) {
    _text = std::move(text);
    ParseAgain();
}

void Text::SetPreprocessor(Ref<TextPreprocessor> preprocessor) {
    _preprocessor = std::move(preprocessor);
    ParseAgain();
}

void Text::ParseAgain() {
    // A result equal to what is already shown keeps the layout, as Change then does nothing.
    Change(_shown, _preprocessor ? _preprocessor->Preprocess(_text).value_or("") : _text);
}

std::optional<std::string> Text::LinkAt(Vector2 screenPoint) const {
    const Rect& rect = GetRect();
    return GetLayout().LinkAt(rect.WorldToLocal(screenPoint) - rect.Bounds().min);
}

float Text::PreferredLength(Axis axis) const {
    const auto sizeWithin = [this](float width) {
        TextLayout::Settings settings = _settings;
        settings.area = {width, 0};
        // Shrinking or cutting would report the size of the fitted text instead of the room it
        // wants.
        settings.overflow = TextOverflow::Spill;
        return LayOut(settings).Size();
    };
    if (axis == Axis::Horizontal) {
        if (!_preferredWidth) _preferredWidth = sizeWithin(TextLayout::kUnlimited).x;
        return *_preferredWidth;
    }
    const float width = GetRect().Size().x;
    // Wrapping makes the height depend on the width, so a height measured at 400 is measured anew
    // at 300.
    if (!_preferredHeight || _preferredHeight->x != width) _preferredHeight = {width, sizeWithin(width).y};
    return _preferredHeight->y;
}

void Text::Paint(Painter& painter) {
    if (_shown.empty()) return;
    PaintGlyphs(painter, LayoutIn(painter.Bounds().Size()), GetColor());
}

void Text::Forget() {
    // Two changes in a row invalidate the parents' layout once at most, unless somebody measures
    // in between.
    _layout.reset();
    // No layout depends on a text that none has measured since its last change.
    const bool wasMeasured = _preferredWidth || _preferredHeight;
    _preferredWidth.reset();
    _preferredHeight.reset();
    if (wasMeasured) Layout::Invalidate(GetObject());
}

TextLayout Text::LayOut(TextLayout::Settings settings) const {
    // Rich text needs the bold font too, since a tag may ask for it. This comes first because a
    // bold label takes its main font from it.
    if (_isBold || _isRich) settings.boldFont = FontOr(_boldFont, "Fonts/Bold");
    settings.font = _isBold ? settings.boldFont : FontOr(_font, "Fonts/Regular");
    return {_isRich ? RichText::Parse(_shown) : RichText::Plain(_shown), settings};
}

const TextLayout& Text::LayoutIn(Vector2 area) const {
    if (!Approximately(area.x, _settings.area.x) || !Approximately(area.y, _settings.area.y)) _layout.reset();
    if (!_layout) {
        // Must be set before LayOut, which copies the settings, and is what the next call compares
        // with.
        _settings.area = area;
        _layout = LayOut(_settings);
    }
    return *_layout;
}

}  // namespace Engine

/*
 * Reads the settings that graphics share; Image and Line call it before reading their own.
 */
#include "engine/canvas/Graphic.h"

#include "engine/canvas/InsetsField.h"
#include "engine/content/Fields.h"

namespace Engine {

void Graphic::Describe(Fields& fields) {
    // Peek gives one graphic of the object, so a second one finds the other here and fails.
    if (GetObject().Peek<Graphic>() != this)
        fields.Fail("graphic", "is the second on this object: give it a child");
    fields.Optional("color", _color);
    fields.Optional("fadeAlpha", _fadeAlpha);
    fields.Optional("additive", _isAdditive);
    fields.Optional("catchesPointers", _catchesPointers);
    fields.Optional("padding", _padding);
}

}  // namespace Engine

#pragma once

#include <vector>
#include "engine/canvas/Graphic.h"

namespace Engine {

/// Draws an `InputField`'s caret, selection and underline. It fills the field's label, as its child.
class TextMarks final : public Graphic {
public:
    struct Mark {
        /// The area to fill, in canvas units from the bottom-left corner of the rect.
        Box box;
        float alpha = 1;
    };

    void Show(std::vector<Mark> marks) { _marks = std::move(marks); }
    void Paint(Painter& painter) override;

private:
    std::vector<Mark> _marks;
};

}  // namespace Engine

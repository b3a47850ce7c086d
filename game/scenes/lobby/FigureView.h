#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/content/Template.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One of a thousand shapes on four by four panels, to warm the fingers on.
class FigureView final : public Engine::Component {
public:
    static constexpr int kCount = 1000;

    /// `number` counts from 1.
    void Show(int number);

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;

    Engine::Ref<Engine::Object> _grid;
    std::shared_ptr<Engine::Template> _cell;
    Engine::Color _lit;
    Engine::Color _dark;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _size;
    std::string _titleFormat;
    std::string _sizeFormat;
};

}  // namespace Zentile

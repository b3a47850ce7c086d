#pragma once

#include "core/model/FumenSpecification.h"
#include "engine/canvas/Image.h"

namespace Zentile {

/// The picture of a chart's class ("Ui/Marks/Attribute.template"). A chart of no class has none.
class FumenAttributeMark final : public Engine::Component {
public:
    FumenAttribute Attribute() const { return _attribute; }
    void SetAttribute(FumenAttribute attribute);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetAttribute(_attribute); }

    Engine::Ref<Engine::Image> _target;
    std::shared_ptr<Engine::Sprite> _thumbPattern;
    std::shared_ptr<Engine::Sprite> _technicalPattern;
    FumenAttribute _attribute = FumenAttribute::None;
};

}  // namespace Zentile

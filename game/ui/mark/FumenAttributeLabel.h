#pragma once

#include "core/model/FumenSpecification.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// Writes the name of a chart's class where its label says "[attribute]"
/// ("Ui/Marks/AttributeLabel.template").
class FumenAttributeLabel final : public Engine::Component {
public:
    FumenAttribute Attribute() const { return _attribute; }
    /// Writes the name of that class. A chart whose patterns are not valid reads as one of no class.
    void SetAttribute(FumenAttribute attribute);

    void Describe(Engine::Fields& fields) override;

private:
    void Show(const std::string& name) { _container->Set("attribute", name); }

    std::string _uncategorized;
    std::string _thumbPattern;
    std::string _technicalPattern;
    Engine::Ref<TextInjectContainer> _container;
    FumenAttribute _attribute = FumenAttribute::None;
};

}  // namespace Zentile

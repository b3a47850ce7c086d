#pragma once

#include "engine/canvas/Sprite.h"
#include "ui/page/ScatterScroll.h"

namespace Zentile {

/// Feeds the carousel beside it from a list of icons and labels, through the `ElementView` of each item. No
/// scene places it yet.
class ScatterElementProvider : public Engine::Component {
public:
    struct Element {
        std::shared_ptr<Engine::Sprite> icon;
        std::string label;

        void Describe(Engine::Fields& fields);
    };

    void Describe(Engine::Fields& fields) override;

    const std::vector<Element>& Elements() const { return _elements; }
    /// Replaces the elements, and lays the carousel out anew.
    void SetElements(std::vector<Element> elements);

private:
    void Start() override;

    void LayOut() { _scroll->SetCount(static_cast<int>(_elements.size())); }
    void Fill(const ScatterScroll::Item& item) const;

    std::vector<Element> _elements;
    Engine::Ref<ScatterScroll> _scroll;
};

}  // namespace Zentile

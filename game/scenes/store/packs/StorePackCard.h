#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// A pack's row in either list of the store, which fills its views.
class StorePackCard final : public Engine::Component {
public:
    int Identifier() const { return _identifier; }
    void SetIdentifier(int identifier) { _identifier = identifier; }

    const Engine::Ref<Engine::Text>& Title() const { return _title; }
    const Engine::Ref<Engine::Image>& Jacket() const { return _jacket; }
    /// The label of a price in money, which no pack has.
    const Engine::Ref<Engine::Text>& Price() const { return _packPrice; }
    const Engine::Ref<Engine::Text>& ZBPrice() const { return _zBlockPackPrice; }
    const Engine::Ref<Engine::Image>& ZBlockImage() const { return _zBlockImage; }
    /// The label that says whether only paid or only free zBlock will do.
    const Engine::Ref<Engine::Text>& ZBlockKind() const { return _zBlockKind; }

    Engine::Stream<> OnSelect() const { return _button->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    int _identifier = 0;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _packPrice;
    Engine::Ref<Engine::Text> _zBlockPackPrice;
    Engine::Ref<Engine::Image> _zBlockImage;
    Engine::Ref<Engine::Text> _zBlockKind;
    Engine::Ref<SelectableButton> _button;
};

}  // namespace Zentile

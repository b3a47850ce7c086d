/*
 * Passes an author's name, picture and selection straight through to its three parts and keeps no
 * copy, so what it returns is what the card shows.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// A selectable card with an author's name and picture. No scene places it yet.
class EditorCard final : public Engine::Component {
public:
    std::string Name() const { return _name->GetText(); }
    void SetName(std::string name) { _name->SetText(std::move(name)); }
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    bool IsSelected() const { return _button->IsSelected(); }
    void SetSelected(bool selected) { _button->SetSelected(selected); }

    // The button's own stream: it reports clicks, and a call of `SetSelected` is not itself a
    // click.
    Engine::Stream<> OnSelect() const { return _button->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _name;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<SelectableButton> _button;
};

}  // namespace Zentile

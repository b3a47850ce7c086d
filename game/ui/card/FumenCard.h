/*
 * Lets a screen fill in and read back a chart's details without knowing how the template is laid
 * out. The card stores no values itself: text lives in the labels, the class in its mark, and the
 * official flag in whether the mark's object is active.
 */
#pragma once

#include "engine/text/Text.h"
#include "ui/mark/FumenAttributeMark.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

/// A chart's title, author and class, and whether it is official ("Ui/Cards/Fumen.template"). The two marks
/// may be missing.
class FumenCard final : public Engine::Component {
public:
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }

    std::string Author() const { return _author->GetText(); }
    void SetAuthor(std::string author) { _author->SetText(std::move(author)); }

    // Without the mark this is false, even after `SetOfficial(true)`, since the flag is kept
    // nowhere else.
    bool Official() const { return _official && _official->GetObject().IsActive(); }
    void SetOfficial(bool official) { ShowGraphic(_official, official); }

    FumenAttribute Attribute() const { return _fumenAttribute->Attribute(); }
    void SetAttribute(FumenAttribute attribute) { _fumenAttribute->SetAttribute(attribute); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _author;
    Engine::Ref<Engine::Image> _official;
    Engine::Ref<FumenAttributeMark> _fumenAttribute;
};

}  // namespace Zentile

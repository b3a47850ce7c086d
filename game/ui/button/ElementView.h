#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// The row of a list of notifications: an icon, a label, a date and a sign that it is unread. Any of its
/// views may be missing. Place "Ui/Buttons/Element.template".
class ElementView final : public Engine::Component {
public:
    std::shared_ptr<Engine::Sprite> Icon() const { return _iconView->GetSprite(); }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _iconView->SetSprite(std::move(icon)); }

    bool UnreadState() const { return _unreadSignView && _unreadSignView->IsEnabled(); }
    void SetUnreadState(bool unread) { _unreadSignView->SetEnabled(unread); }

    Engine::DateTime Date() const { return _dateValue; }
    /// Shows the date to the minute, in the date's own offset from UTC.
    void SetDate(Engine::DateTime date);

    std::string Label() const { return _labelView->GetText(); }
    void SetLabel(std::string label) { _labelView->SetText(std::move(label)); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _iconView;
    Engine::Ref<Engine::Image> _unreadSignView;
    Engine::Ref<Engine::Text> _dataView;
    Engine::Ref<Engine::Text> _labelView;
    Engine::DateTime _dateValue;
};

}  // namespace Zentile

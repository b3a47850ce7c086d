#pragma once

#include "core/model/store/ExchangeSpecification.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Spells out an offer and carries it out by itself, without refreshing any record. No scene places it yet.
class ExchangePopup final : public PopupFrame<Engine::Unit(Record<ExchangeSpecification>)> {
public:
    /// Shows the offer. The task ends as soon as the close button or the end of the result closes the popup;
    /// after the back key it ends once the popup is gone.
    Engine::Task<Engine::Unit> Open(Record<ExchangeSpecification> offer) override;

    void Describe(Engine::Fields& fields) override;

private:
    /// `Move` lasts from a press of either button to the next opening.
    enum class Mode { Idle, Move };

    void Start() override;

    std::string Line(std::string_view item, int count) const;
    std::string Wording() const;
    Engine::Task<> Exchange();
    void Finish();

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Button> _nextButton;
    Engine::Ref<Engine::Text> _text;
    Engine::Ref<MessagePopup> _resultPopup;
    /// The pattern of a line: {0} is an item's name and {1} its count.
    std::shared_ptr<SimpleMessage> _exchangeItemMessage;
    /// The texts that are written after the offer's cost, and after its contents.
    std::string _costText;
    std::string _getText;
    std::string _successText;
    /// Content may set these two, but nothing shows them.
    std::string _notEnoughText;
    std::string _failedText;

    Record<ExchangeSpecification> _specification;
    Mode _mode = Mode::Idle;
};

}  // namespace Zentile

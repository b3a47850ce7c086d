#pragma once

#include "core/model/store/ExchangeSpecification.h"
#include "ui/list/ScrollMultiList.h"

namespace Zentile {

/// The offers of the exchange, a `PurchaseCard` each. The list's first replica is the card of a plain offer,
/// and its second that of a limited one.
class ExchangeItemList final : public Engine::Component {
public:
    const RecordList<ExchangeSpecification>& Items() const { return _displayed; }
    void SetItems(RecordList<ExchangeSpecification> offers);

    /// Emits the offer whose card was pressed.
    Engine::Stream<Record<ExchangeSpecification>> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Bind(const ScrollMultiList::Item& item);

    RecordList<ExchangeSpecification> _displayed;
    Engine::Ref<ScrollMultiList> _listView;
    Engine::Subject<Record<ExchangeSpecification>> _onSelect{*this};
};

}  // namespace Zentile

#pragma once

#include "core/model/UserEvaluation.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The charts that the player keeps, without those of hidden or unknown songs. It follows the `FumenRecords`.
class LabMyList final : public Engine::Component {
public:
    /// Emits the chart of each row that is tapped. It comes without an evaluation.
    Engine::Stream<EvaluatedFumen> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Rebuild();
    void Bind(const ScrollableSelectableList::Item& row);

    Engine::Ref<ScrollableSelectableList> _list;
    RecordList<FumenSpecification> _displayed;
    Engine::Subject<EvaluatedFumen> _onSelect{*this};
};

}  // namespace Zentile

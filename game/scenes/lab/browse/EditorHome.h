#pragma once

#include "core/model/EditorHomeSpecification.h"
#include "scenes/lab/card/EditorProfileCard.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// An author's page: the profile over the published charts. It lies over the Lab's pages, but leaves the tabs
/// within reach.
class EditorHome final : public PopupFrame<Engine::Unit(Record<EditorHomeSpecification>)> {
public:
    /// Shows that author, also while the page is open. Every call under way ends when the page next closes.
    Engine::Task<Engine::Unit> Open(Record<EditorHomeSpecification> editor) override;

    /// Takes a chart that no longer exists off the list and out of the author's totals.
    void Remove(std::string_view fumen);

    /// Emits the chart of each row that is tapped.
    Engine::Stream<EvaluatedFumen> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void TakeOffTotals(const UserEvaluation& chart);
    void ShowProfile(const EditorHomeSpecification& editor);
    void Bind(const ScrollableSelectableList::Item& row);

    Engine::Ref<EditorProfileCard> _editorProfile;
    Engine::Ref<ScrollableSelectableList> _list;
    std::vector<EvaluatedFumen> _displayed;
    Engine::Subject<EvaluatedFumen> _onSelect{*this};
};

}  // namespace Zentile

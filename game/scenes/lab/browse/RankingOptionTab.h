#pragma once

#include "engine/stream/ReactiveValue.h"
#include "net/api/LabLists.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// Which of the Lab's rankings is meant.
struct RankingOption {
    GameRequest::DateRange range{};
    GameRequest::RankingCategory category{};
};

/// The two rows of buttons by which a ranking's period and category are chosen. A row that lacks a button
/// does nothing.
class RankingOptionTab final : public Engine::Component {
public:
    GameRequest::RankingCategory Category() const { return _rankingCategory.Get(); }
    GameRequest::DateRange DateRange() const { return _dateRange.Get(); }

    /// Emits the present choice twice at subscription, once for each row, and then each change.
    Engine::Stream<RankingOption> OnChange() const;
    /// Has `OnChange` emit the present choice once more.
    void Repeat() { _rankingCategory.Replace(Category()); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<SelectableButton> _dailyButton;
    Engine::Ref<SelectableButton> _weeklyButton;
    Engine::Ref<SelectableButton> _monthlyButton;
    Engine::Ref<SelectableButton> _favoriteCategoryButton;
    Engine::Ref<SelectableButton> _downloadCategoryButton;
    Engine::Ref<SelectableButton> _playCategoryButton;
    Engine::Ref<SelectableButton> _newCategoryButton;
    Engine::ReactiveValue<GameRequest::RankingCategory> _rankingCategory{*this,
                                                                         GameRequest::RankingCategory::New};
    Engine::ReactiveValue<GameRequest::DateRange> _dateRange{*this, GameRequest::DateRange::Monthly};
};

}  // namespace Zentile

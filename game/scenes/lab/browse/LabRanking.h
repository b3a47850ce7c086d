#pragma once

#include "scenes/lab/browse/RankingOptionTab.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// The Lab's page of rankings. It sends no request: it announces which ranking the player wants, and its
/// owner answers with `SetItems`. All of it may be used before the page was first shown.
class LabRanking final : public Engine::Component {
public:
    struct Record {
        Zentile::Record<FumenSpecification> Fumen;
        Zentile::Record<UserEvaluation> Evaluation;
        /// The chart's figure for the category over the period.
        int Count = 0;
    };

    /// Emits the ranking that the player wants. The first choice comes at the page's start, so subscribe
    /// before the page is shown.
    Engine::Stream<RankingOption> OnChangeRanking() const { return _onChangeRanking.AsStream(); }
    /// Emits the chart of each row that is tapped.
    Engine::Stream<EvaluatedFumen> OnSelect() const { return _onSelect.AsStream(); }

    /// The ranking's charts, from the first place on.
    const std::vector<Record>& Items() const { return _displayedFumenBuffer; }
    void SetItems(std::vector<Record> items);
    /// Has the page ask for its ranking again when it is next shown.
    void Outdate() { _isOutdated = true; }

    GameRequest::DateRange Date() const { return _categoryOption->DateRange(); }
    GameRequest::RankingCategory Category() const { return _categoryOption->Category(); }

    void Describe(Engine::Fields& fields) override;

private:
    /// Patterns of the count line, with {0} for the count.
    struct CountFormats {
        std::shared_ptr<const SimpleMessage> daily;
        std::shared_ptr<const SimpleMessage> weekly;
        std::shared_ptr<const SimpleMessage> monthly;
    };

    void Start() override;
    void Enabled() override;

    /// The ranking's entry at that index; null when there is no valid chart there.
    const Record* RecordAt(int index) const;
    void Select(int index);
    void Bind(const ScrollableSelectableList::Item& row);
    /// The count line's pattern for the chosen ranking; null for a category that counts nothing.
    std::shared_ptr<const SimpleMessage> CountFormat() const;

    Engine::Ref<RankingOptionTab> _categoryOption;
    Engine::Ref<ScrollableSelectableList> _rankingList;
    CountFormats _downloadFormats;
    CountFormats _playFormats;
    CountFormats _likeFormats;

    std::vector<Record> _displayedFumenBuffer;
    bool _isOutdated = false;
    Engine::Subject<EvaluatedFumen> _onSelect{*this};
    Engine::Subject<RankingOption> _onChangeRanking{*this};
};

}  // namespace Zentile

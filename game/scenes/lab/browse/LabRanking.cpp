/*
 * Lists ranked charts for the chosen category and period. A change of option is emitted through
 * _onChangeRanking, and the items come in by SetItems, which replaces the buffer that Bind and
 * Select read by index. Both go through RecordAt, so an index out of range or a chart that is not
 * valid is passed over. The category and period also pick the wording of each row's count.
 */
#include "scenes/lab/browse/LabRanking.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "scenes/lab/card/LabRows.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LabRanking> registration;
}

void LabRanking::Describe(Fields& fields) {
    fields.Required("categoryOption", _categoryOption);
    fields.Required("rankingList", _rankingList);
    fields.Required("dailyDownloadMessage", _downloadFormats.daily);
    fields.Required("weeklyDownloadMessage", _downloadFormats.weekly);
    fields.Required("monthlyDownloadMessage", _downloadFormats.monthly);
    fields.Required("dailyPlayMessage", _playFormats.daily);
    fields.Required("weeklyPlayMessage", _playFormats.weekly);
    fields.Required("monthlyPlayMessage", _playFormats.monthly);
    fields.Required("dailyLikeMessage", _likeFormats.daily);
    fields.Required("weeklyLikeMessage", _likeFormats.weekly);
    fields.Required("monthlyLikeMessage", _likeFormats.monthly);
}

void LabRanking::Start() {
    _rankingList->OnCreateItem().Subscribe(*this,
                                           [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _rankingList->OnChangeSelect().Subscribe(*this, [this](int index) { Select(index); });
    // Items that were set before the page was first shown have blank rows.
    std::ranges::for_each(_rankingList->Items(), std::bind_front(&LabRanking::Bind, this));
    _categoryOption->OnChange().Subscribe(*this, [this](RankingOption option) {
        _rankingList->Focus(0);
        _onChangeRanking.Emit(option);
    });
}

void LabRanking::Enabled() {
    // SetItems clears _isOutdated, so coming back to a page whose items are current does not
    // repeat the option.
    if (_isOutdated) _categoryOption->Repeat();
}

void LabRanking::SetItems(std::vector<Record> items) {
    _isOutdated = false;
    // The buffer is replaced before the count is set, because rows are bound from it by index.
    // Pointers from RecordAt do not outlive this assignment.
    _displayedFumenBuffer = std::move(items);
    _rankingList->SetCount(std::ssize(_displayedFumenBuffer));
}

const LabRanking::Record* LabRanking::RecordAt(int index) const {
    // The index may be -1, the value that Select itself uses to clear the selection. It ends here
    // as null, so clearing emits no chart.
    if (index < 0 || index >= std::ssize(_displayedFumenBuffer)) return nullptr;
    const Record& record = _displayedFumenBuffer[index];
    return IdentifiableExtend::IsValid(record.Fumen) ? &record : nullptr;
}

void LabRanking::Select(int index) {
    const Record* record = RecordAt(index);
    if (!record) return;
    // The record must not be read after this, since a subscriber may call SetItems and replace the
    // buffer it points into.
    _onSelect.Emit({record->Fumen, record->Evaluation});
    _rankingList->SetSelected(-1);
}

void LabRanking::Bind(const ScrollableSelectableList::Item& row) {
    const Record* record = RecordAt(row.index);
    if (!record) return Debug::LogWarning("{0} has no data in {1}", GetObject().Name(), row.index);
    const Ref<EditFumenCard> card = LabRows::ShowChart(*row.item, *record->Fumen, LabRows::Jacket::Preview);
    if (!card) return;
    LabRows::ShowCounts(*card, record->Evaluation);
    card->SetVisibleIndex(true);
    // Indices start at 0 and ranks at 1, so the row with index 0 shows rank 1.
    card->SetIndex(row.index + 1);
    const std::shared_ptr<const SimpleMessage> format = CountFormat();
    card->SetVisibleCount(format != nullptr);
    if (format) card->SetCountText(Formatter::Format(TextOf(format), record->Count));
}

std::shared_ptr<const SimpleMessage> LabRanking::CountFormat() const {
    using enum GameRequest::DateRange;
    using enum GameRequest::RankingCategory;
    // A period that is neither daily nor weekly takes the monthly text. PlayCount with Weekly, for
    // example, gives _playFormats.weekly.
    const auto ofPeriod = [range = Date()](const CountFormats& formats) {
        return range == Daily ? formats.daily : range == Weekly ? formats.weekly : formats.monthly;
    };
    switch (Category()) {
        case DownloadCount: return ofPeriod(_downloadFormats);
        case PlayCount: return ofPeriod(_playFormats);
        case FavoriteCount: return ofPeriod(_likeFormats);
        // The newest charts are not ranked by a number, so null is returned and Bind hides the
        // count.
        case New: break;
    }
    return nullptr;
}

}  // namespace Zentile

/*
 * Fills an author's page from one record and keeps it in step when a chart is removed. Open copies
 * the charts into _displayed, and the list then asks Bind to fill its rows from there by index.
 * Tapped rows leave through _onSelect. The running totals live in the profile card itself, so
 * Remove reads them back from it.
 */
#include "scenes/lab/browse/EditorHome.h"

#include "engine/content/Registration.h"
#include "scenes/lab/card/LabRows.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EditorHome> registration;
}

void EditorHome::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("editorProfile", _editorProfile);
    fields.Required("list", _list);
}

void EditorHome::Start() {
    CloseOn(OnBack());
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
}

Task<Unit> EditorHome::Open(Record<EditorHomeSpecification> editor) {
    if (!editor) editor = EditorHomeSpecification::Default();
    ShowProfile(*editor);
    // Bind looks charts up in _displayed by row index, so the charts are replaced before the list
    // learns the new count.
    _displayed = editor->FumenList;
    _list->SetSelected(-1);
    _list->SetCount(std::ssize(_displayed));
    _list->Focus(0);
    return Show();
}

void EditorHome::Remove(std::string_view fumen) {
    const auto gone = std::ranges::find_if(
        _displayed, [fumen](const EvaluatedFumen& chart) { return chart.spec->Identifier == fumen; });
    if (gone == _displayed.end()) return;
    // The totals are adjusted before the erase, which invalidates the iterator. A chart without an
    // evaluation is taken off with a default one.
    TakeOffTotals(gone->evaluation ? *gone->evaluation : UserEvaluation());
    _displayed.erase(gone);
    _list->SetCount(std::ssize(_displayed));
}

// An author shown with 5 uploads and 120 plays who loses a chart with 30 plays is then shown with
// 4 and 90.
void EditorHome::TakeOffTotals(const UserEvaluation& chart) {
    EditorProfileCard& totals = *_editorProfile;
    totals.SetUploadCount(totals.UploadCount() - 1);
    totals.SetDownloadCount(totals.DownloadCount() - chart.DownloadCount);
    totals.SetPlayCount(totals.PlayCount() - chart.PlayCount);
    totals.SetLikeCount(totals.LikeCount() - chart.FavoriteCount);
}

void EditorHome::ShowProfile(const EditorHomeSpecification& editor) {
    _editorProfile->SetEditor(editor.AuthorName);
    _editorProfile->SetEditorId(editor.Author.ToString());
    _editorProfile->SetDownloadCount(editor.DownloadCount);
    _editorProfile->SetPlayCount(editor.PlayCount);
    _editorProfile->SetLikeCount(editor.FavoriteCount);
    _editorProfile->SetUploadCount(editor.UploadCount);
}

void EditorHome::Bind(const ScrollableSelectableList::Item& row) {
    const EvaluatedFumen chart = _displayed.at(row.index);
    const Ref<EditFumenCard> card = LabRows::ShowChart(*row.item, *chart.spec, LabRows::Jacket::Full);
    if (!card) return;
    LabRows::ShowCounts(*card, chart.evaluation);
    card->SetVisibleIndex(false);
    // The chart is captured by value, so a tap emits the chart this row was bound to even after
    // Remove has shifted the indices.
    card->OnSelect().Subscribe(*row.item, [this, chart] { _onSelect.Emit(chart); });
    LabRows::KeepUnselected(*row.item);
}

}  // namespace Zentile

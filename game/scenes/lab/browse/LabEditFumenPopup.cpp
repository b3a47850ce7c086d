/*
 * Shows one chart and turns button clicks into an answer or an event. Open stores the chart in
 * _fumen, fills the texts and then sets the state of each action button from the chart, its song,
 * the player and the mode. The handlers made in Start read _fumen when they run, so they always
 * act on the chart shown last. Closing and following the author's link end the popup with an
 * answer; editing, deleting and my list changes are only emitted.
 */
#include "scenes/lab/browse/LabEditFumenPopup.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "play/chart/FumenData.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/LabRules.h"
#include "scenes/lab/card/LabRows.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;
using MyListState = EditMyListButtonSelector::DisplayState;

namespace {

const Registration<LabEditFumenPopup> registration;

constexpr const char* kNoValue = "-";

std::string LevelText(Fraction level, std::string_view format = {}) {
    return Formatter::ToText(static_cast<float>(static_cast<double>(level)), format);
}

bool IsInMyList(const std::string& fumen) {
    const auto& myList = FumenRecords::MyList();
    // A my list that is absent counts as one without the chart.
    return myList && std::ranges::count(*myList, fumen, &FumenSpecification::Identifier) > 0;
}

}  // namespace

void LabEditFumenPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("musicTitle", _musicTitle);
    fields.Required("artist", _artist);
    fields.Required("fumenTitle", _fumenTitle);
    fields.Required("author", _author);
    fields.Required("downloadCount", _downloadCount);
    fields.Required("playCount", _playCount);
    fields.Required("likeCount", _likeCount);
    fields.Required("fumenIdText", _fumenIdText);
    fields.Required("comment", _comment);
    fields.Optional("level", _level);
    fields.Required("userLevel", _userLevel);
    fields.Optional("jacket", _jacket);
    fields.Optional("fumenAttribute", _fumenAttribute);
    fields.Optional("graphView", _graphView);
    fields.Optional("linkButton", _linkButton);
    fields.Optional("editButton", _editButton);
    fields.Optional("deleteButton", _deleteButton);
    fields.Optional("closeButton", _closeButton);
    fields.Optional("mylistButton", _mylistButton);
    fields.Optional("editDeactiveButtonText", _editDeactiveButtonText);
    fields.Required("notPermitMessage", _notPermitMessage);
    fields.Required("notReleasedMessage", _notReleasedMessage);
}

void LabEditFumenPopup::Start() {
    FumenRecords::OnChangeMyList().Subscribe(*this, [this] {
        // The list can change before any chart was opened, and ShowMyListState reads through
        // _fumen, so such a change is passed over.
        if (_fumen) ShowMyListState();
    });
    // Closing by button or by going back gives the empty answer, whose next is false, so no
    // author's page is asked for.
    CloseOn(_closeButton, {});
    CloseOn(OnBack(), {});

    // Tested at each click rather than once here, since _fumen is still null when the handlers are
    // made. Clicks before the first chart are dropped.
    const auto hasChart = [this] { return _fumen != nullptr; };
    // This is the one way out that sets next, together with the author of the chart on display.
    _linkButton->OnActiveClick().Filter(hasChart).Subscribe(*this,
                                                            [this] { CloseWith({true, _fumen->Author}); });
    _editButton->OnActiveClick().Filter(hasChart).Subscribe(*this, [this] { _onEnterEdit.Emit(_fumen); });
    _deleteButton->OnActiveClick().Filter(hasChart).Subscribe(*this,
                                                              [this] { _onRequestDelete.Emit(_fumen); });
    _mylistButton->OnClick().Filter(hasChart).Subscribe(
        *this, [this](const EditMyListButtonSelector::Click& click) { RequestMyListChange(click.state); });
}

// The state shown at the click picks the request: Registration asks to add and Remove asks to take
// off. Deactive, used for official charts, matches neither and emits nothing.
void LabEditFumenPopup::RequestMyListChange(MyListState shown) {
    if (shown == MyListState::Registration) _onAddMylist.Emit(_fumen);
    if (shown == MyListState::Remove) _onRemoveMylist.Emit(_fumen);
}

Task<LabEditFumenAnswer> LabEditFumenPopup::Open(Fumen fumen, Record<UserEvaluation> evaluation,
                                                 std::shared_ptr<const FumenData> sequence,
                                                 UserIdentifier player, ActivityMode mode) {
    // Reset before either return below, so that an answer with next set by an earlier visit is not
    // given again.
    SetAnswer({});
    if (!IdentifiableExtend::IsValid(fumen)) return Show();
    // From here on the helpers and IsOfficial dereference _fumen, so it must be stored before any
    // of them is called.
    _fumen = std::move(fumen);
    const Record<Music> song = MusicRecords::Get(_fumen->Music);

    ShowChart();
    ShowSong(song);
    // An official chart shows dashes for its user level and counts even when an evaluation was
    // passed in.
    ShowEvaluation(IsOfficial() ? nullptr : evaluation);
    // Without note data the graph is set to null, so it does not keep the previous chart's curve.
    if (_graphView) _graphView->SetGraph(sequence ? std::make_shared<SequenceGraph>(*sequence) : nullptr);

    ShowMyListState();
    if (_linkButton) _linkButton->SetState(!IsOfficial());
    // SetDeletable has to come first, because IsDeletable on the next line reads the state back
    // from the button to decide whether it is visible at all.
    SetDeletable(FumenSpecSupport::IsAllowedDeletingBy(_fumen, player));
    if (_deleteButton) _deleteButton->GetObject().SetActive(IsDeletable());
    if (_editButton) ShowQuotePermission(song, player, mode);
    return Show();
}

void LabEditFumenPopup::SetDeletable(bool deletable) {
    if (_deleteButton) _deleteButton->SetState(deletable);
}

void LabEditFumenPopup::ShowChart() {
    _fumenTitle->SetText(_fumen->Title);
    _author->SetText(_fumen->AuthorName);
    _comment->SetText(_fumen->Comment);
    _fumenIdText->SetText(IsOfficial() ? kNoValue : _fumen->Identifier);
    _level->SetText(LevelText(_fumen->Level));
    _fumenAttribute->SetAttribute(_fumen->Attribute);
    LabRows::ShowMarks(GetObject(), *_fumen);
}

void LabEditFumenPopup::ShowSong(const Record<Music>& song) {
    // A default record stands in for a song that is not valid, so the title, artist and jacket of
    // the chart before are replaced.
    const Record<Music> shown = IdentifiableExtend::IsValid(song) ? song : Music::Default();
    _musicTitle->SetText(shown->DisplayOrientedTitle);
    _artist->SetText(shown->DisplayOrientedArtist);
    BundleImage::Show(_jacket, shown->JacketPath);
}

void LabEditFumenPopup::ShowEvaluation(const Record<UserEvaluation>& evaluation) {
    _userLevel->SetText(evaluation ? LevelText(evaluation->UserLevel, "F1") : kNoValue);
    _downloadCount->SetText(evaluation ? std::to_string(evaluation->DownloadCount) : kNoValue);
    _playCount->SetText(evaluation ? std::to_string(evaluation->PlayCount) : kNoValue);
    _likeCount->SetText(evaluation ? std::to_string(evaluation->FavoriteCount) : kNoValue);
}

void LabEditFumenPopup::ShowMyListState() {
    // Official is tested first, so such a chart is Deactive whether or not it is in my list.
    _mylistButton->SetState(IsOfficial()                     ? MyListState::Deactive
                            : IsInMyList(_fumen->Identifier) ? MyListState::Remove
                                                             : MyListState::Registration);
}

void LabEditFumenPopup::ShowQuotePermission(const Record<Music>& song, const UserIdentifier& player,
                                            ActivityMode mode) {
    // Quoting needs a quotable chart or one's own, and a valid song. Because the song is part of
    // this test, the next line can dereference it only after the test has passed.
    const bool isPermitted =
        (_fumen->Quatable || _fumen->Author == player) && IdentifiableExtend::IsValid(song);
    const bool isAllowed = isPermitted && LabRules::IsEditable(*song, mode);
    _editButton->SetState(isAllowed);
    // Someone else's chart that is not quotable gets _notPermitMessage, as does a song that is not
    // valid. A quotable chart whose song is not editable in this mode gets _notReleasedMessage.
    // When quoting is allowed the text is left as it was.
    if (!isAllowed)
        _editDeactiveButtonText->SetText(TextOf(isPermitted ? _notReleasedMessage : _notPermitMessage));
}

}  // namespace Zentile

/*
 * Presents the result of a draw: a spinner, then a popup for each song won, then a list from which
 * the player can preview, play, draw again or go back. The command that opened the scene holds the
 * prizes and, once one is selected, its index; the updated command is remembered, so that a return
 * goes straight to the list. One skip flag is shared by the spinner and the popups. The buttons
 * that leave or draw again are wired only after the presentation.
 */
#include "scenes/lottery/JukeBoxGetSceneFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/Debug.h"
#include "core/util/ElementAt.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "scenes/lottery/rules/Holdings.h"
#include "ui/ChangeScene.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/card/MusicCard.h"
#include "ui/failure/MessageFor.h"
#include "ui/focus/PhysicalInpuDispatcher.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/picture/BundleImage.h"
#include "ui/preview/MenuPreview.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<JukeBoxGetSceneFlow> registration;

// Ends as soon as one of the two does, which lets a skip cut short whatever is being awaited.
Task<> Either(Task<> one, Task<> other) {
    return Any({std::move(one), std::move(other)});
}

}  // namespace

using CanvasGroupExtension::SetVisible;

void JukeBoxGetSceneFlow::Describe(Fields& fields) {
    LotteryFlow::Describe(fields);
    fields.Required("focusHierarchy", _focusHierarchy);
    fields.Required("spinner", _spinner);
    fields.Required("performance", _performance);
    fields.Required("resultGroup", _resultGroup);
    fields.Required("aquisitionPopup", _aquisitionPopup);
    fields.Required("aquisitionList", _aquisitionList);
    fields.Required("onlyAquisition", _onlyAquisition);
    fields.Required("animator", _animator);
    fields.Optional("skipSpinButton", _skipSpinButton);
    fields.Required("skipButton", _skipButton);
    fields.Required("backButton", _backButton);
    fields.Required("playButton", _playButton);
    fields.Required("retryButton", _retryButton);
    fields.Optional("movePurchaseButton", _movePurchaseButton);
}

Task<> JukeBoxGetSceneFlow::Perform() {
    _command = SystemContext::CurrentCommand().Arguments<Request::JukeboxGetCommand>();
    BackSoundEngine::Stop();
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    WireSkipping();
    PrepareList();
    // Not awaited, so the presentation does not wait for the jukebox scene.
    SystemContext::Reserve(ActivityScene::Jukebox);

    // An index is present only if a song was selected before, so the presentation has already been
    // seen. Index 0 counts too, because the test is for presence and not for the value.
    if (_command.Selected) {
        HideCube();
    } else {
        // Both stages race against this one task, so a skip that ends the spin leaves the flag set
        // and the reveal opens no popup.
        const Task<> skipped = WaitUntil([this] { return _isSkip; });
        co_await Spin(skipped);
        co_await Reveal(skipped);
    }
    ShowList();
    WireButtons();
}

void JukeBoxGetSceneFlow::Enabled() {
    MenuPreview::Play(_previewPlayer, SongAt(_aquisitionList->Selected()));
}

void JukeBoxGetSceneFlow::WireSkipping() {
    for (const Ref<Button>& button : {_skipButton, _skipSpinButton}) {
        button->OnClick().Subscribe(*this, [this, button] {
            _isSkip = true;
            SetVisible(button, false);
        });
    }
    SetVisible(_skipButton, false);
    // A spin hides its skip button and clears the flag, so that the popups that follow start out
    // unskipped.
    _spinner->OnSpin().Subscribe(*this, [this] {
        SetVisible(_skipSpinButton, false);
        _isSkip = false;
    });
}

void JukeBoxGetSceneFlow::PrepareList() {
    _playButton->SetState(false);
    // The exchange, which opens over this scene, sells what another draw costs.
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] { OfferRetry(); });
    OfferRetry();
    // Tapping the row that is already selected does not change the selection, so taps are merged
    // in to start its preview again.
    Merge(_aquisitionList->OnChangeSelect(), _aquisitionList->OnTapSelected())
        .Subscribe(*this, [this](int index) { Select(index); });
    _aquisitionList->OnCreateItem().Subscribe(
        *this, [this](const ScrollableSelectableList::Item& row) { Bind(row.index, row.item); });
    SetVisible(_resultGroup, false);
}

void JukeBoxGetSceneFlow::OfferRetry() {
    if (!_command.Jukebox) return;
    const int tickets = Lottery::Holdings::PickupTickets();
    _retryButton->GetObject().SetActive(Lottery::IsOffered(*_command.Jukebox, _command.Type, tickets));
}

Task<> JukeBoxGetSceneFlow::Spin(Task<> skipped) {
    co_await Either(_spinner->OnEnd().First(), skipped);
    // After a skip there is no wait for the performance to settle; the spinner is hidden at once.
    if (!_isSkip) co_await _performance->OnEntered("Idle").First();
    HideCube();
}

void JukeBoxGetSceneFlow::HideCube() {
    _spinner->GetObject().SetActive(false);
    SetVisible(_skipSpinButton, false);
    SetVisible(_resultGroup, true);
}

Task<> JukeBoxGetSceneFlow::Reveal(Task<> skipped) {
    const std::vector<Lottery::Chart>& won = _command.Acquisitions;
    // A single prize gets no skip button, since there are no further popups to pass over.
    SetVisible(_skipButton, !_isSkip && won.size() != 1);
    // The flag is tested before each prize: a skip during the third of ten ends that wait, and the
    // other seven are never opened.
    for (std::size_t index = 0; index < won.size() && !_isSkip; ++index) {
        const Lottery::Chart& chart = won[index];
        if (!IdentifiableExtend::IsValid(chart.first)) continue;
        Debug::Log("open {0} {1} / {2}", index, chart.first->Name, static_cast<int>(chart.second));
        co_await Either(_aquisitionPopup->Open(chart.first, chart.second), skipped);
    }
    _aquisitionPopup->Close();
    SetVisible(_skipButton, false);
}

void JukeBoxGetSceneFlow::ShowList() {
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    // -1 stands for no selection, as on a first visit.
    _aquisitionList->SetSelected(_command.Selected.value_or(-1));
    _aquisitionList->SetCount(static_cast<int>(_command.Acquisitions.size()));
    if (_command.Acquisitions.size() == 1) ShowAlone();
    _animator->SetBool("Play", true);
}

// Swaps the list for one fixed panel. The hidden list still holds the selection, because playing
// and previewing read the index from it, so 0 is set there as well. The panel needs its own click
// handler, as the list's events no longer cover it.
void JukeBoxGetSceneFlow::ShowAlone() {
    _aquisitionList->GetObject().SetActive(false);
    _onlyAquisition->SetActive(true);
    Bind(0, _onlyAquisition);
    _aquisitionList->SetSelected(0);
    _onlyAquisition->Get<Button>()->OnClick().Subscribe(*this, [this] { Select(0); });
}

void JukeBoxGetSceneFlow::WireButtons() {
    // The back key passes only when the focus hierarchy has no use for it; after that it is
    // treated like the back button, under the same lock.
    const auto backKey = PhysicalInpuDispatcher::GetBackTrigger().Filter(
        [this] { return _focusHierarchy->LeavesBackToScene(); });
    Merge(_backButton->OnClick(), backKey).Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return ChangeScene(_mutex, [this] { return GoBack(); });
    });
    _playButton->OnActiveClick().Subscribe(*this, [this] { return GoToSelection(); });
    _retryButton->OnClick().Subscribe(*this, [this] { return RunDraw([this] { return DrawAgain(); }); });
    _movePurchaseButton->OnClick().Subscribe(*this, [this] { return VisitExchange(); });
}

// Fills a list row or the lone panel alike. An invalid song leaves the panel untouched, and a
// missing chart counts as having no hold notes.
void JukeBoxGetSceneFlow::Bind(int index, const Ref<Object>& panel) const {
    const auto [song, difficulty] = ElementAt(_command.Acquisitions, index);
    if (!IdentifiableExtend::IsValid(song)) return;
    const Record<FumenSpecification> chart = FumenRecords::GetOfficialFumen(song->Identifier, difficulty);
    panel->GetInTree<DifficultyIcon>()->SetDifficulty(difficulty);
    panel->GetInTree<HoldMarkerIcon>()->SetHasHoldMarker(chart && chart->HasHoldNotes);
    const Ref<MusicCard> card = panel->Get<MusicCard>();
    card->SetArtist(song->DisplayOrientedArtist);
    card->SetTitle(song->DisplayOrientedTitle);
    BundleImage::Show(card->JacketImage(), song->JacketPath);
}

Record<Music> JukeBoxGetSceneFlow::SongAt(int index) const {
    return ElementAt(_command.Acquisitions, index).first;
}

void JukeBoxGetSceneFlow::Select(int index) {
    const Record<Music> song = SongAt(index);
    _playButton->SetState(IdentifiableExtend::IsValid(song));
    MenuPreview::Play(_previewPlayer, song);
    // Writing the index into the remembered command is what makes `Perform` pass over the spin and
    // the popups on a return: after selecting row 3, the list opens with row 3 selected.
    _command.Selected = index;
    SystemContext::Remember(_command);
}

Task<> JukeBoxGetSceneFlow::GoBack() {
    // Without a valid jukebox there is no page to name, so this goes back plainly; otherwise the
    // command names the jukebox that was drawn from.
    if (!IdentifiableExtend::IsValid(_command.Jukebox)) return SystemContext::Back();
    return SystemContext::Back(Request::JukeboxCommand{Request::JukeboxCommand::Gacha{_command.Jukebox}});
}

Task<> JukeBoxGetSceneFlow::GoToSelection() {
    const auto [song, difficulty] = ElementAt(_command.Acquisitions, _aquisitionList->Selected());
    if (!song) return {};
    const Record<FumenSpecification> chart = FumenRecords::GetOfficialFumen(song->Identifier, difficulty);
    TransitionCommand selection =
        UserOptionContext::Publish(SystemContext::CurrentMode(), chart, song, difficulty);
    // Only a destination of music selection is replaced, by a command that marks the song as won;
    // any other destination is kept as published.
    if (selection.Scene() == ActivityScene::MusicSelect)
        selection = Request::MusicSelectCommand{chart, song, difficulty, /*IsWon=*/true};
    return ForwardIfUnlocked(_mutex, selection);
}

Task<> JukeBoxGetSceneFlow::DrawAgain() {
    // The current command is checked first, so nothing is asked or paid if the scene in charge is
    // no longer this one.
    if (const ActivityScene scene = SystemContext::CurrentCommand().Scene();
        scene != ActivityScene::JukeboxGet)
        co_return Debug::Log("[Jukebox Get] {0} is invalid command in this context", static_cast<int>(scene));
    if (!IdentifiableExtend::IsValid(_command.Jukebox))
        co_return Debug::Log("[Jukebox Get] current jukebox is invalid");

    const Order order{_command.Jukebox, _command.Type};
    // Three stages in a fixed order: the cost check feeds the confirmation, and the confirmation
    // yields the payment. An empty result from either ends the draw before `Pay` is called.
    const std::optional<GachaCheckCoin> check = co_await CheckCost(order);
    if (!check) co_return;
    const std::optional<Payment> payment = co_await Confirm(order, *check);
    if (!payment) co_return;
    const std::optional<Request::JukeboxGetCommand> result = co_await Pay(order, *payment);
    // An empty result shows nothing. A pickup draw enters its result by `Forward`, every other
    // type by `Reload`.
    if (result)
        co_await ShowResult(*result, order.type == GachaType::Pickup ? Entrance::Forward : Entrance::Reload);
}

std::string JukeBoxGetSceneFlow::FailureText(Net::StatusCode result, std::string serversText) const {
    return MessageFor(Net::Response<>{result, std::move(serversText)}, _failedGachaResultMessage);
}

Task<> JukeBoxGetSceneFlow::ShowRefreshFailure() {
    // The loading popup makes way for the message and is opened again once the message is done, so
    // the caller gets it back open.
    _loadingPopup->Close();
    co_await _errorMessagePopup->Open(TextOf(_failedGetRecordMessage));
    _loadingPopup->Open();
}

}  // namespace Zentile

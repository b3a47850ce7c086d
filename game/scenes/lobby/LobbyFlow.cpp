/*
 * Runs the lobby scene: it greets the player, starts a play when the song card reports a chart,
 * and fills a list of figures whose rows open a popup with the same figure drawn large. The
 * handlers are tied to this component, except for the clicks on rows, which are tied to the row.
 * Leaving for a play goes through the scene's mutex, which also filters the choices that come in.
 */
#include "scenes/lobby/LobbyFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "net/NetworkService.h"
#include "net/api/Stage.h"
#include "records/player/PlayerProperty.h"
#include "ui/ChangeScene.h"

namespace Zentile {
namespace {

using namespace Engine;
using ReactiveView::ScrollList;

const Registration<LobbyFlow> registration;

// The session has to come from the server first, because the play command carries it along with
// the chart.
Task<> StartPlay(Record<FumenSpecification> chart) {
    const auto started = co_await GameRequest::Stage::StartStage(chart->Music, chart->Identifier,
                                                                 GameRequest::PlayEntryMode::Action);
    co_await SystemContext::Forward(Request::PlayCommand{.Fumen = chart, .Session = started.Contents});
}

}  // namespace

void LobbyFlow::Describe(Fields& fields) {
    fields.Beside("mutex", _mutex);
    fields.Beside("sounds", _sounds);
    fields.Optional("greeting", _greeting);
    fields.Required("greetingFormat", _greetingFormat);
    fields.Required("offlineText", _offlineText);
    fields.Optional("songCard", _songCard);
    fields.Optional("figures", _figures);
    fields.Optional("figurePopup", _figurePopup);
    fields.Optional("largeFigure", _largeFigure);
    fields.Optional("closeButton", _closeButton);
}

void LobbyFlow::Start() {
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    // Nothing lies behind the lobby, however often the player comes through it.
    SystemContext::Clear();
    Greet();
    _songCard->OnChoose()
        .Filter(LockGuard::WhileUnlocked(_mutex))
        .Subscribe(*this, [this](const Record<FumenSpecification>& chart) { return Play(chart); });

    // Subscribed before the count is set, so that rows created for that count are already filled
    // here.
    _figures->OnCreateItem().Subscribe(*this, [this](const ScrollList::Item& row) { FillRow(row); });
    _figures->SetCount(FigureView::kCount);
    _closeButton->OnClick().Subscribe(*this, [this] { _figurePopup->Close(); });
    _figurePopup->OnAppear().Subscribe(*this, [this] { _sounds->PlayBy("Open"); });
    _figurePopup->OnClosed().Subscribe(*this, [this] { _sounds->PlayBy("Close"); });
}

void LobbyFlow::Greet() {
    if (!NetworkService::IsOnline()) return _greeting->SetText(_offlineText);
    _greeting->SetText(Formatter::Format(_greetingFormat, PlayerProperty::Name(), PlayerProperty::Level()));
}

void LobbyFlow::FillRow(const ScrollList::Item& row) {
    // Rows count from 0 and figures from 1, so row 0 shows figure 1 and row 999 shows figure 1000.
    const int number = row.Index + 1;
    row.Element->Get<FigureView>()->Show(number);
    row.Element->Get<Button>()->OnClick().Subscribe(*row.Element, [this, number] {
        _largeFigure->Show(number);
        _figurePopup->Open();
    });
}

Task<> LobbyFlow::Play(Record<FumenSpecification> chart) {
    _sounds->PlayBy("Decide");
    // The lambda may take `chart` by reference because the parameter is a copy in this coroutine's
    // frame, which lives until the awaited change is over.
    co_await ChangeScene(_mutex, [&] { return StartPlay(chart); });
}

}  // namespace Zentile

/*
 * Turns single judgements into section colours in two stages. NoteChange only collects section
 * numbers while points come in, and RateChanged rates them once a frame has passed quietly, so
 * three points in one section cost one rating. Follow has to come before Show, which does nothing
 * until a view is set.
 */
#include "shared/playing/flow/PlayGraph.h"

#include "engine/stream/TimeOperators.h"

namespace Zentile {

using namespace Engine;

void PlayGraph::Follow(Lifetime& owner, Ref<SessionPlayer> session, Ref<SequenceGraphView> view) {
    // Session and view are set together or not at all, so Show can test the view alone before it
    // rates with the session.
    if (!session || !view) return;
    _session = session;
    _view = view;
    session->OnJudgePlayPoint().Subscribe(owner, [this](const JudgedPlayPoint& point) { NoteChange(point); });
    AfterQuietFrame(session->OnJudgePlayPoint()).Subscribe(owner, [this] { RateChanged(); });
    Watch([session] { return session->CurrentPosition(); }).Subscribe(owner, [view](std::int64_t position) {
        view->SetPosition(position);
    });
}

void PlayGraph::Show(const IFumenSequence& chart) {
    if (!_view) return;
    _view->SetGraph(std::make_shared<const SequenceGraph>(chart));
    RateAll();
}

void PlayGraph::RateAll() {
    if (const auto& graph = _view->Graph()) _view->SetRanks(graph->Create(_session->JudgedPlayPoints()));
}

void PlayGraph::NoteChange(const JudgedPlayPoint& point) {
    const auto& graph = _view->Graph();
    // Without a graph the section is -1, and a negative answer from Find is dropped in the same
    // way.
    const int section = graph ? graph->Find(point.Note, point.PointIndex) : -1;
    if (section >= 0) _changedSections.insert(section);
}

void PlayGraph::RateChanged() {
    // The exchange empties the set before rating, so the next quiet frame starts from new changes
    // only.
    for (const int section : std::exchange(_changedSections, {}))
        _view->SetRank(section, _view->Graph()->Rate(section, _session->Records()));
}

}  // namespace Zentile

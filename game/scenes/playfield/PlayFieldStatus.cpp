/*
 * Keeps the display in step with the session. Wake subscribes to its streams, so score, combo and
 * tension change as they are emitted, while a judged point only marks its section of the graph.
 * Update moves the cursor and rates the marked sections from the session's records. Begin has to
 * run for each new play, since it builds the graph and drops the old ranks.
 */
#include "scenes/playfield/PlayFieldStatus.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayFieldStatus> registration;

}  // namespace

void PlayFieldStatus::Describe(Fields& fields) {
    fields.Required("session", _session);
    fields.Optional("score", _score);
    fields.Optional("combo", _combo);
    fields.Optional("comboAnimator", _comboAnimator);
    fields.Optional("comboThreshold", _comboThreshold);
    fields.Optional("tension", _tension);
    fields.Optional("graph", _graph);
}

void PlayFieldStatus::Wake() {
    _session->OnChangeScore().Subscribe(
        *this, [this](std::int64_t score) { _score->SetText(Formatter::Format("{0:N0}", score)); });
    _session->OnChangeCombo().Subscribe(*this, [this](std::int64_t combo) { ShowCombo(combo); });
    _session->OnChangeTension().Subscribe(
        *this, [this](PlayTension tension) { _tension->SetFill(static_cast<float>(tension.Ratio())); });
    _session->OnJudgePlayPoint().Subscribe(*this,
                                           [this](const JudgedPlayPoint& point) { MarkSectionOf(point); });
}

void PlayFieldStatus::Begin() {
    _graph->SetGraph(std::make_shared<const SequenceGraph>(*_session->Sequence()));
    _graph->SetRanks({});
    // A section marked late in the previous play would otherwise be rated in the new graph.
    _changedSections.clear();
}

void PlayFieldStatus::Update() {
    const auto& graph = _graph->Graph();
    if (!graph) return;
    _graph->SetPosition(_session->CurrentPosition());
    // The set is emptied before the loop, so a section comes up again only after a further
    // judgement.
    for (const int section : std::exchange(_changedSections, {}))
        _graph->SetRank(section, graph->Rate(section, _session->Records()));
}

void PlayFieldStatus::ShowCombo(std::int64_t combo) {
    _combo->SetText(std::to_string(combo));
    // With the default threshold a combo of 4 plays "Hidden" and 5 plays "Count".
    _comboAnimator->Play(combo >= _comboThreshold ? "Count" : "Hidden", 0);
}

void PlayFieldStatus::MarkSectionOf(const JudgedPlayPoint& point) {
    const auto& graph = _graph->Graph();
    // Before the first Begin there is no graph, and the point is dropped.
    const int section = graph ? graph->Find(point.Note, point.PointIndex) : -1;
    if (section >= 0) _changedSections.insert(section);
}

}  // namespace Zentile

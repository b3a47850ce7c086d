/*
 * Shows one playable song at a time and emits a chart when one of its difficulty buttons is
 * clicked. The place in the song list is kept in a service instead of the component, and both the
 * texts and the charts are looked up from it. Leafing moves the place and then redraws everything
 * that depends on it.
 */
#include "scenes/lobby/SongCard.h"

#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "engine/locale/Formatter.h"
#include "net/NetworkService.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SongCard> registration;

/// Outlasts the scene, so that the player comes back from a play to the same song.
struct Bookmark {
    int place = 0;
};

}  // namespace

void SongCard::Describe(Fields& fields) {
    fields.Optional("title", _title);
    fields.Optional("artist", _artist);
    fields.Optional("previous", _previous);
    fields.Optional("next", _next);
    fields.Required("charts", _charts);
    fields.Required("chartFormats", _chartFormats);
}

void SongCard::Start() {
    _previous->OnClick().Subscribe(*this, [this] { Leaf(-1); });
    _next->OnClick().Subscribe(*this, [this] { Leaf(1); });
    for (const auto& [difficulty, button] : _charts.AsEnumerable()) {
        // The chart is looked up at the click and not at the subscription, so it belongs to the
        // song shown at that moment.
        button->OnClick().Subscribe(*this, [this, difficulty] { _onChoose.Emit(Chart(difficulty)); });
    }
    // A step of 0 draws the bookmarked song without moving on.
    Leaf(0);
}

void SongCard::Leaf(int step) {
    const int count = std::ssize(MusicRecords::PlayableMusics());
    int& place = Services::State<Bookmark>().place;
    // Adding the count keeps the sum from going negative: of five songs, a step back from 0 gives
    // 4, and a step on from 4 gives 0. It also brings a place back into range if the list has
    // shrunk, and an empty list avoids the division by zero.
    place = count == 0 ? 0 : (place + step + count) % count;
    _title->SetText(Song()->Name);
    _artist->SetText(Song()->Artist);
    for (const auto& [difficulty, button] : _charts.AsEnumerable()) ShowChart(*button, difficulty);
}

void SongCard::ShowChart(Button& button, PlayDifficulty difficulty) const {
    const Record<FumenSpecification> chart = Chart(difficulty);
    const bool exists = IdentifiableExtend::IsValid(chart);
    // The notes of a chart are never stored, so it takes the server to play one.
    button.SetInteractable(exists && NetworkService::IsOnline());
    const double level = exists ? static_cast<double>(chart->Level) : 0;
    button.GetObject().GetInTree<Text>()->SetText(Formatter::Format(_chartFormats[difficulty], level));
}

Record<Music> SongCard::Song() const {
    const RecordList<Music> songs = MusicRecords::PlayableMusics();
    const std::size_t place = Services::State<Bookmark>().place;
    // With no songs the place is 0, which is not below the size, so the default song stands in.
    return place < songs.size() ? songs[place] : Music::Default();
}

Record<FumenSpecification> SongCard::Chart(PlayDifficulty difficulty) const {
    return FumenRecords::GetOfficialFumen(Song()->Identifier, difficulty);
}

}  // namespace Zentile

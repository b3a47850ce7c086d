/*
 * Keeps the shown tracks as an unchangeable shared list: each assignment wraps the new tracks in a
 * fresh pointer, and subscribers receive the list by value.
 */
#include "scenes/musicplayer/MusicPlayerModel.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MusicPlayerModel> registration;

}  // namespace

void MusicPlayerModel::SetDisplayedTracks(SoundTracks tracks) {
    _displayedSounds.Set(std::make_shared<const SoundTracks>(std::move(tracks)));
}

Engine::Stream<SoundTracks> MusicPlayerModel::OnChangeOpenedSounds() const {
    return _displayedSounds.Values().Map([](const Shared& tracks) { return *tracks; });
}

}  // namespace Zentile

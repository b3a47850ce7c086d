#pragma once

#include "scenes/select/model/MusicSelectModel.h"
#include "scenes/select/model/MusicSelector.h"

namespace Zentile {

/// The chosen song, difficulty and chart for a view that serves both selection scenes: those of the list
/// scene's `selector` where there is one, else those of the album scene's `model`.
struct SelectionSource {
    Engine::Ref<MusicSelector> selector;
    Engine::Ref<MusicSelectModel> model;

    Record<Music> CurrentMusic() const { return selector ? selector->CurrentMusic() : model->Music(); }
    PlayDifficulty CurrentDifficulty() const {
        return selector ? selector->CurrentDifficulty() : model->Difficulty();
    }
    Record<FumenSpecification> CurrentFumen() const {
        return selector ? selector->CurrentFumen() : model->Fumen();
    }

    /// Chooses the chart. Nothing is published when it is the current one.
    void SetCurrentFumen(const Record<FumenSpecification>& fumen) const {
        selector->SetCurrentFumen(fumen);
        if (fumen != model->Fumen()) model->SetFumen(fumen);
    }

    Engine::Stream<Record<Music>> OnChangeMusic() const {
        return Merge(selector->OnChangePlayMusic(), model->OnChangeMusic());
    }
    Engine::Stream<PlayDifficulty> OnChangeDifficulty() const {
        return Merge(selector->OnChangePlayDifficulty(), model->OnChangeDifficulty());
    }
    Engine::Stream<Record<FumenSpecification>> OnChangeFumen() const {
        return Merge(selector->OnChangePlayFumen(), model->OnChangeFumen());
    }
};

}  // namespace Zentile

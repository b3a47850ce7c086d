#pragma once

#include "core/model/Music.h"
#include "core/model/store/GachaSpecification.h"
#include "engine/controls/InputField.h"
#include "ui/list/ScrollableSelectableList.h"

namespace Zentile {

/// The search page: it lists the songs of the albums on offer whose title, artist or reading holds what the
/// player types.
class MusicSearch final : public Engine::Component {
public:
    struct Result {
        Record<Music> music;
        /// The first album on offer that holds the song.
        Record<GachaSpecification> gacha;
    };

    /// Searches for the text, less its emoji, which also vanish from the field. An empty text finds nothing.
    void OnValueChanged(std::string_view text);
    /// Unselects the result that was tapped, so that it can be tapped again.
    void Reset() { _list->SetSelected(-1); }

    Engine::Stream<Result> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void FillRow(const ScrollableSelectableList::Item& row);

    Engine::Ref<Engine::InputField> _input;
    Engine::Ref<ScrollableSelectableList> _list;
    /// `_prompt` shows while nothing is typed, and `_noMatch` while nothing matches.
    Engine::Ref<Engine::Object> _prompt;
    Engine::Ref<Engine::Object> _noMatch;
    /// The ids of the rows' songs.
    std::vector<int> _musicList;
    Engine::Subject<Result> _onSelect{*this};
};

}  // namespace Zentile

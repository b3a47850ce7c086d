#pragma once

#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One result of the `MusicSearch` ("Select/Album/SearchRow.template").
class SearchPanel final : public Engine::Component {
public:
    std::string Name() const { return _name->GetText(); }
    void SetName(std::string name) { _name->SetText(std::move(name)); }
    int MusicId() const { return _musicId; }
    void SetMusicId(int id) { _musicId = id; }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    /// Emits the song's id at each click.
    Engine::Stream<int> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _name;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Button> _button;
    int _musicId = 0;
    Engine::Subject<int> _onSelect{*this};
};

}  // namespace Zentile

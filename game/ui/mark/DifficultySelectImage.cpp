/*
 * Steps through three pictures in a ring, one step for each click, and tells listeners of each
 * difficulty set. Nothing is applied at the start: until the first `SetDifficulty` the image stays
 * as the content left it, and `selected` only decides where the clicks go on from.
 */
#include "ui/mark/DifficultySelectImage.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<DifficultySelectImage> registration;

PlayDifficulty After(PlayDifficulty difficulty) {
    switch (difficulty) {
        case PlayDifficulty::Basic: return PlayDifficulty::Advance;
        case PlayDifficulty::Advance: return PlayDifficulty::Extreme;
        case PlayDifficulty::Extreme: return PlayDifficulty::Basic;
    }
    Debug::LogError("{} is not supported now.", static_cast<int>(difficulty));
    return PlayDifficulty::Basic;
}

}  // namespace

void DifficultySelectImage::Describe(Fields& fields) {
    fields.Optional("basic", _sprites[0]);
    fields.Optional("advance", _sprites[1]);
    fields.Optional("extreme", _sprites[2]);
    fields.Optional("difficulty", _difficulty);
    fields.Optional("switchButton", _switchButton);
    fields.Optional("selected", _selected);
}

void DifficultySelectImage::Start() {
    _switchButton->OnClick().Subscribe(*this, [this] { SetDifficulty(After(_selected)); });
}

void DifficultySelectImage::SetDifficulty(PlayDifficulty difficulty) {
    // A negative number turns into a huge index here, so the one comparison below refuses it too.
    const auto index = static_cast<std::size_t>(difficulty);
    if (!_difficulty || index >= _sprites.size()) return;
    _difficulty->SetSprite(_sprites[index]);
    // Stored before the emit, so a listener that asks `Difficulty()` gets the new value.
    _selected = difficulty;
    _onChangeDifficulty.Emit(difficulty);
}

}  // namespace Zentile

/*
 * Reads a result row's score back from its label, which is the only place where the row keeps it.
 */
#include "scenes/multiplay/result/PlayerResultPanel.h"

#include <cstdlib>

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<PlayerResultPanel> registration;

}  // namespace

void PlayerResultPanel::Describe(Engine::Fields& fields) {
    fields.Optional("nameLabel", _nameLabel);
    fields.Optional("scoreLabel", _scoreLabel);
    fields.Optional("ownMark", _ownMark);
    fields.Optional("topScoreMark", _topScoreMark);
    fields.Optional("topComboMark", _topComboMark);
}

int PlayerResultPanel::Score() const {
    // Relies on the plain digits that `SetScore` writes, as `atoi` stops at the first other
    // character.
    return std::atoi(_scoreLabel->GetText().c_str());
}

}  // namespace Zentile

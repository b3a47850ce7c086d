/*
 * Registers the label as a component and binds its text to the one beside it.
 */
#include "matching/screen/PlayScoreCounterPresenter.h"

#include "engine/content/Registration.h"

namespace Zentile::Test {
namespace {

const Engine::Registration<PlayScoreCounterPresenter> registration;

}  // namespace

void PlayScoreCounterPresenter::Describe(Engine::Fields& fields) {
    fields.Beside("text", _text);
}

}  // namespace Zentile::Test

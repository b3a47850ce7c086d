#pragma once

#include "engine/text/Text.h"

namespace Zentile::Test {

/// A bare score label for the developers' screens. It only takes the text of its own object. No scene places
/// it yet.
class PlayScoreCounterPresenter final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _text;
};

}  // namespace Zentile::Test

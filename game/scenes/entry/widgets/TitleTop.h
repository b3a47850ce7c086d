#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// Shows the id of the device's player, and follows a registration or a takeover. Without an account the
/// label is empty.
class TitleTop final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _playerIdentifier;
};

}  // namespace Zentile

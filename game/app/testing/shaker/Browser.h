#pragma once

#include "app/testing/shaker/Dice.h"
#include "app/testing/shaker/Journal.h"
#include "engine/outside/UrlOpener.h"

namespace Zentile::Shaker {

/// The player's browser, in which they log in to the ID service with either of their two names, or do not.
class Browser final : public Engine::UrlOpener {
public:
    Browser(Journal& journal, Dice& dice) : _journal(journal), _dice(dice) {}

private:
    Engine::Task<Engine::Result<>> OpenInBrowser(std::string url) override;

    Journal& _journal;
    Dice& _dice;
};

}  // namespace Zentile::Shaker

#pragma once

#include "core/model/store/ExchangeSpecification.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The confirmation of an exchange for coins. It tells how much of the price and of the coins is paid for and
/// how much is free, and answers whether the player accepts.
class CoinChangePopup final : public PopupFrame<bool(CoinExchangeContent)> {
public:
    Engine::Task<bool> Open(CoinExchangeContent content) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _accept;
    Engine::Ref<Engine::Button> _cancel;
    Engine::Ref<Engine::Text> _zblockAll;
    Engine::Ref<Engine::Text> _zblockPaid;
    Engine::Ref<Engine::Text> _zblockFree;
    Engine::Ref<Engine::Text> _coinAll;
    Engine::Ref<Engine::Text> _coinPaid;
    Engine::Ref<Engine::Text> _coinFree;
};

}  // namespace Zentile

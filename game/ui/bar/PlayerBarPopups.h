#pragma once

#include "core/model/store/ItemPacket.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// What the three popups under the header share. They are not modal: a press outside closes them, as does the
/// back key.
class HeaderPopup : public PopupFrame<Engine::Unit()> {
public:
    Engine::Task<Engine::Unit> Open() override { return Show(); }

protected:
    void AddNeeded(Engine::Object& object) override;
    void Start() override;
};

/// The popup that leads to the player's profile.
class PlayerBarPopup final : public HeaderPopup {
public:
    void Describe(Engine::Fields& fields) override;

private:
    /// The button that leads to the profile. Content may name it here, but it is the header that listens to
    /// it.
    Engine::Ref<Engine::Button> _button;
};

/// Shows how much of a currency was free and how much was paid for, and follows the player's possessions.
class CurrencyPopup : public HeaderPopup {
public:
    void Describe(Engine::Fields& fields) override;

protected:
    CurrencyPopup(EmbeddedItemCode free, EmbeddedItemCode paid) : _free(free), _paid(paid) {}

    void Start() override;

private:
    void ShowAmounts();

    EmbeddedItemCode _free;
    EmbeddedItemCode _paid;
    Engine::Ref<Engine::Text> _freeText;
    Engine::Ref<Engine::Text> _paidText;
};

class PlayerBarBlockPopup final : public CurrencyPopup {
public:
    PlayerBarBlockPopup() : CurrencyPopup(EmbeddedItemCode::zBlockFree, EmbeddedItemCode::zBlock) {}
};

/// The `CurrencyPopup` of the coins. It also closes on a click of its `button`.
class PlayerBarCoinPopup final : public CurrencyPopup {
public:
    PlayerBarCoinPopup() : CurrencyPopup(EmbeddedItemCode::CoinFree, EmbeddedItemCode::Coin) {}

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _button;
};

}  // namespace Zentile

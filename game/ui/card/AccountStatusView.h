#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// The player's name and id ("Ui/Cards/Account.template"). Either label may be missing, and then reads as
/// empty.
class AccountStatusView final : public Engine::Component {
public:
    std::string PlayerName() const { return _playerName->GetText(); }
    void SetPlayerName(std::string name) { _playerName->SetText(std::move(name)); }

    std::string PlayerIdentifier() const { return _playerIdentifier->GetText(); }
    void SetPlayerIdentifier(std::string identifier) { _playerIdentifier->SetText(std::move(identifier)); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _playerName;
    Engine::Ref<Engine::Text> _playerIdentifier;
};

}  // namespace Zentile

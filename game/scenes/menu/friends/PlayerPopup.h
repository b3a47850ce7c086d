#pragma once

#include "core/model/player/UserIdentifier.h"
#include "engine/content/Fields.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The base of the friend page's popups that are about one other player. It shows their name, level and id,
/// closes on its back button and the back key, and always answers true.
template <class... Parameters>
class PlayerPopup : public PopupFrame<bool(Parameters...)> {
public:
    const UserIdentifier& PlayerId() const { return _playerId; }
    void SetPlayerId(UserIdentifier id) {
        _playerId = std::move(id);
        _idLabel->SetText(_playerId.ToString());
    }

    std::string PlayerName() const { return _nameLabel->GetText(); }
    void SetPlayerName(std::string name) { _nameLabel->SetText(std::move(name)); }

    int PlayerLevel() const { return _playerLevel; }
    void SetPlayerLevel(int level) {
        _playerLevel = level;
        _levelLabel->SetText(std::to_string(level));
    }

    /// Sets id, name and level from the record of a friend or of a request.
    void SetPlayer(const auto& player) {
        SetPlayerId(player.Identifier);
        SetPlayerName(player.Name);
        SetPlayerLevel(player.Level);
    }

    void Describe(Engine::Fields& fields) override {
        PopupFrameBase::Describe(fields);
        fields.Required("playerId", _idLabel);
        fields.Required("playerName", _nameLabel);
        fields.Required("playerLevel", _levelLabel);
        fields.Required("backButton", _backButton);
    }

protected:
    /// A subclass that overrides `Start` must call this one too.
    void Start() override {
        this->CloseOn(_backButton);
        this->CloseOn(this->OnBack());
    }

    void ClearPlayer() {
        SetPlayerId({});
        SetPlayerName("");
        _playerLevel = 0;
        _levelLabel->SetText("");
    }

    /// Makes each click emit the shown player's id on `choice`. Call it from `Start`.
    void Report(const Engine::Stream<>& clicks, Engine::Subject<UserIdentifier>& choice) {
        clicks.Subscribe(*this, [this, &choice] { choice.Emit(_playerId); });
    }

private:
    bool Answer() const final { return true; }

    Engine::Ref<Engine::Text> _idLabel;
    Engine::Ref<Engine::Text> _nameLabel;
    Engine::Ref<Engine::Text> _levelLabel;
    Engine::Ref<Engine::Button> _backButton;

    UserIdentifier _playerId;
    int _playerLevel = 0;
};

}  // namespace Zentile

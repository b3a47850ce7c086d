#pragma once

#include "core/model/player/UserIdentifier.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One row of the list of friends.
class FriendPanel final : public Engine::Component {
public:
    struct Join {
        UserIdentifier player;
        std::string roomId;
    };

    /// The friend's id and level. The row keeps them but does not show them.
    UserIdentifier PlayerId;
    int PlayerLevel = 0;

    std::string PlayerName() const { return _name->GetText(); }
    void SetPlayerName(std::string name) { _name->SetText(std::move(name)); }

    /// Whether the row shows the mark of a new friend.
    bool NoificationFlag() const { return _notificationIcon->IsEnabled(); }
    void SetNoificationFlag(bool isNew) { _notificationIcon->SetEnabled(isNew); }

    /// Whether the friend waits in a room. Set it first: while it is false, song and room are taken as empty.
    bool EnableMatching() const { return _enableMatching; }
    void SetEnableMatching(bool enabled);
    void SetPlayingMusic(std::string title) { _music->SetText(_enableMatching ? std::move(title) : ""); }
    const std::string& MatchingRoomId() const { return _matchingRoomId; }
    void SetMatchingRoomId(std::string room) { _matchingRoomId = _enableMatching ? std::move(room) : ""; }

    Engine::Stream<Join> OnClickJoinButton() const { return _onClickJoinButton.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Text> _name;
    Engine::Ref<Engine::Image> _notificationIcon;
    Engine::Ref<Engine::Button> _joinButton;
    Engine::Ref<Engine::Object> _playingLabel;
    Engine::Ref<Engine::Text> _music;

    bool _enableMatching = false;
    std::string _matchingRoomId;
    Engine::Subject<Join> _onClickJoinButton{*this};
};

}  // namespace Zentile

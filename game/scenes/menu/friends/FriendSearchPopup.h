#pragma once

#include "scenes/menu/friends/PlayerIdentifierCorrector.h"
#include "scenes/menu/friends/PlayerPopup.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"

namespace Zentile {

/// Finds a player by id and asks them to be a friend. Unlike the page's other popups it calls the server
/// itself, and refreshes the `FriendRecords` after a request.
class FriendSearchPopup final : public PlayerPopup<> {
public:
    /// Opens the popup, always with an empty form and no result.
    Engine::Task<bool> Open() override;

    /// Whether the player has reached the limit of sent requests. Then none can be sent, and a message says
    /// why.
    bool IsApplyingLimitOver() const { return _isApplyingLimitOver; }
    void SetApplyingLimitOver(bool isOver);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    /// Shows the guide in place of a result. The answer to a search under way no longer counts.
    void ClearResult();
    Engine::Task<> Search(std::string id);
    Engine::Task<> SendRequest();

    Engine::Ref<PlayerIdentifierCorrector> _friendSearchForm;
    Engine::Ref<ButtonStateSwitch> _applyingButton;
    Engine::Ref<Engine::Object> _inputGuideMessage;
    Engine::Ref<Engine::Object> _resultErrorMessage;
    Engine::Ref<Engine::Object> _requestSentMessage;
    Engine::Ref<Engine::Object> _requestLimitMessage;
    Engine::Ref<Engine::Object> _resultArea;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;

    /// The id that was submitted last. Whenever a player is shown, it is theirs.
    std::string _targetPlayerIdentifier;
    bool _isApplyingLimitOver = false;
    /// The number of calls of `ClearResult`, by which a search sees that it was overtaken.
    int _generation = 0;
};

}  // namespace Zentile

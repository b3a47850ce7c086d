#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "net/api/Reply.h"
#include "scenes/lottery/draw/ConfirmConsumePopup.h"
#include "scenes/lottery/draw/ConfirmPickupPopup.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {

/// What the flows of the lottery's two scenes share: the steps of a draw, the previews and the way to the
/// exchange. It belongs on a root without a canvas, which the exchange switches off while it lies on top.
class LotteryFlow : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

protected:
    /// The draw that the player asked for.
    struct Order {
        Record<GachaSpecification> album;
        GachaType type{};
    };

    /// How the player agreed to pay: the means of a draw of one or ten, or the chart for a pick-up ticket.
    using Payment = std::variant<GachaConsideration, Lottery::PickupChoice>;

    /// Whether a result lies over this scene on the stack, or takes its place.
    enum class Entrance { Forward, Reload };

    int StartOrder() const override { return Engine::kFlowStartOrder; }

    /// Runs a draw, made of the steps below, under the scene's lock, and answers whatever it throws.
    Engine::Task<> RunDraw(std::function<Engine::Task<>()> draw);

    /// Each step gives none when the draw ends there; the player has then declined, or has been told why.
    /// `CheckCost` also refreshes the purse, which the question that follows shows.
    Engine::Task<std::optional<GachaCheckCoin>> CheckCost(Order order);
    Engine::Task<std::optional<Payment>> Confirm(Order order, GachaCheckCoin check);
    /// Pays and draws, and brings the records up to date however long that takes. They also tell what was won
    /// when no answer came.
    Engine::Task<std::optional<Request::JukeboxGetCommand>> Pay(Order order, Payment payment);
    /// When the player has gone to the exchange meanwhile, the result waits for their return.
    Engine::Task<> ShowResult(Request::JukeboxGetCommand result, Entrance entrance);

    /// What the player is told when the cost check, or a draw of one or ten, has failed.
    virtual std::string FailureText(Net::StatusCode result, std::string serversText) const = 0;
    /// Tells the player of a failure between two attempts to refresh a record. The loading popup is open
    /// before and after.
    virtual Engine::Task<> ShowRefreshFailure() = 0;

    /// Opens the exchange over this scene. It works under the lock too, for a player who is short of coins
    /// in the middle of a draw; a call while any change of scene is under way does nothing.
    Engine::Task<> VisitExchange();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<PreviewClipPlayer> _previewPlayer;
    std::shared_ptr<SimpleMessage> _failedGetRecordMessage;
    std::shared_ptr<SimpleMessage> _failedPlayPreviewMessage;
    std::shared_ptr<SimpleMessage> _failedGachaResultMessage;

private:
    struct Outcome {
        std::vector<Lottery::Chart> won;
        /// What to tell the player, when nothing was drawn.
        std::optional<std::string> failure;
    };

    void Wake() override;

    Engine::Task<> DrawLocked(std::function<Engine::Task<>()> draw);
    Engine::Task<Outcome> Execute(Order order, GachaConsideration consideration);
    Engine::Task<Outcome> PickUp(Order order, Lottery::PickupChoice choice);
    /// Waits for the draw, and brings the songs and the purse up to date whatever its outcome.
    template <class T>
    GameRequest::Reply<T> Settle(GameRequest::Reply<T> draw);

    Engine::Ref<ConfirmConsumePopup> _consumePopup;
    Engine::Ref<ConfirmPickupPopup> _pickupSelectPopup;
    /// Whether the scene is in front: false from the beginning of any change of scene, and for as long as
    /// another scene lies on top.
    bool _isInFront = true;
};

}  // namespace Zentile

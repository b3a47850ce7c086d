#pragma once

#include <memory>

#include "engine/object/Object.h"
#include "services/promotion/EngineKestranePlugin.h"

namespace Zentile {

/// Keeps the cross-promotion adverts by name, refreshes them through a chain of questions to the plug-in,
/// opens their lists, and reports each step to its listeners. The component is the resident worker that the
/// plug-in answers to; everything else is static and lasts as long as the process.
class EngineKestrane final : public Engine::Component {
public:
    enum class State {
        Idle,
        LoadStarted,
        LoadFinished,
        LoadFinishedWithError,
        Open,
        Opened,
        Closed,
        ClosedWithError,
        Added,
        Removed,
    };

    struct Ad {
        virtual ~Ad() = default;

        std::string name;
        EngineKestranePlugin::AdModel adModel{};
        std::string adLocation;

        // What the last refresh found.
        bool isVisible = false;
        int unreadCount = 0;
        bool isInstallable = false;
        /// The last answer that was not understood.
        std::optional<std::string> error;
    };
    /// A banner, or a list, of other apps.
    struct Recommend final : Ad {};
    /// A wall of offers that are rewarded.
    struct Reward final : Ad {};

    class Listener {
    public:
        /// Is called at each change of state. For the states of a refresh `adName` is empty. A listener may
        /// start a refresh or leave in here.
        virtual void OnState(State state, const std::string& adName) = 0;

    protected:
        ~Listener() = default;
    };

    /// The worker, which is made on first use.
    static EngineKestrane& Instance();
    static void Unload();

    /// Adds an advert, in place of any that has the same name.
    template <std::derived_from<Ad> Kind>
    static void AddAd(std::string name, EngineKestranePlugin::AdModel model, std::string location) {
        const auto ad = std::make_shared<Kind>();
        ad->name = std::move(name);
        ad->adModel = model;
        ad->adLocation = std::move(location);
        Store(ad);
    }

    /// The advert of that name; null when there is none, or it is of another kind.
    template <std::derived_from<Ad> Kind>
    static std::shared_ptr<Kind> GetAd(std::string_view name) {
        return std::dynamic_pointer_cast<Kind>(Named(name));
    }

    /// The game's identifier at the service, and the service's environment. The first refresh sends both.
    static std::string AppliId();
    static void SetAppliId(std::string appliId);
    static EngineKestranePlugin::Env Env();
    static void SetEnv(EngineKestranePlugin::Env env);
    /// The plug-in's log level. A new one is sent at once.
    static int Verbose();
    static void SetVerbose(int level);
    /// Whether lists may be opened.
    static bool IsEnabled();
    static void SetEnabled(bool enabled);

    /// Whether a refresh runs or a list is open. A request made meanwhile ends with an error, which also
    /// clears this: that is how an answer that never comes is got over.
    static bool IsBusy();
    static State CurrentState();
    /// Why the last refresh or opening that failed did so.
    static std::string Error();

    /// Starts a refresh of all adverts. The very first one initialises the plug-in, whether that works or
    /// not.
    static void UpdateState();
    static void Open(std::shared_ptr<const Ad> targetAd);
    static void Resume();
    /// Keeps the player's id, and sends it to the plug-in as soon as that is initialised.
    static void SetUserId(std::string userId);

    /// Adds a listener, which hears `Added` at once and must be removed before it is destroyed. Only the
    /// advert that was named last here is asked for its unread count.
    static void AddListener(Listener& listener, const std::string& adName);
    /// Tells the listener `Removed`, and then removes it.
    static void RemoveListener(Listener& listener, const std::string& adName);

    bool Receive(std::string_view method, std::string_view argument) override;

private:
    static void Store(std::shared_ptr<Ad> ad);
    static std::shared_ptr<Ad> Named(std::string_view name);
    EngineKestranePlugin::Recipient AnswerTo(std::string method) const;

    void BeginRefresh();
    void InitializeResult(std::string_view result);
    void RefreshAll();
    void RefreshNext();
    void AskRecommendDisplayFlag();
    void UpdateRecommendDisplayFlagResult(std::string_view result);
    void UpdateRecommendUnreadCountResult(std::string_view result);
    void AskRewardDisplayFlag();
    void UpdateRewardDisplayFlagResult(std::string_view result);
    void UpdateRewardInstallableFlagResult(std::string_view result);

    void OpenList(std::shared_ptr<const Ad> targetAd);
    void OpenListResult(std::string_view result);

    std::shared_ptr<const Ad> _openAd;
};

std::span<const Engine::EnumName<EngineKestrane::State>> NamesOf(EngineKestrane::State);

}  // namespace Zentile

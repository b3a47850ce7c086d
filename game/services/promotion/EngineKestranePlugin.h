#pragma once

#include <string>

#include "engine/base/EnumNames.h"
#include "engine/outside/CrossPromotion.h"

/// The methods of the cross-promotion plug-in, one function for each. All return at once. An answer comes in
/// a later frame, as a message with one text to the `Recipient`.
namespace Zentile::EngineKestranePlugin {

enum class Env { RELEASE, STAGING, DEVELOP, SANDBOX };
enum class AdModel { RECTANGLE, SQUARE, LIST, INTERSTITIAL };
enum class AdVerticalAlign { TOP, MIDDLE, BOTTOM };
std::span<const Engine::EnumName<Env>> NamesOf(Env);
std::span<const Engine::EnumName<AdModel>> NamesOf(AdModel);
std::span<const Engine::EnumName<AdVerticalAlign>> NamesOf(AdVerticalAlign);

using Recipient = Engine::CrossPromotion::Recipient;

/// The pixels between an area and the edges of the screen.
struct Margins {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;
};

/// Starts the plug-in, which answers "success".
void Initialize(const std::string& appliId, Env env, Recipient recipient);
/// Sets the plug-in's log level: 0 logs nothing, 1 errors and 2 everything.
void SetVerbose(int level);
void SetUserId(const std::string& userId);
/// Tells the plug-in that the game is back from the background.
void Resume();

/// Asks whether the recommend banner is to be shown. The answer is "on", "off" or "1020".
void IsEnableRecommendBanner(AdModel model, Recipient recipient);
/// Asks how many recommendations are unread. The answer is "success=" followed by the count.
void GetRecommendUnreadCount(AdModel model, const std::string& location, Recipient recipient);
/// Opens the list of recommended apps. The plug-in answers "created" and "opened", and later "closed".
void OpenRecommendList(AdModel model, const std::string& location, Recipient recipient);

/// Asks for a banner that the plug-in draws over the game. Answers "opened" or "loaded".
void OpenRecommendAdArea(AdModel model, const std::string& location, Margins margins, AdVerticalAlign align,
                         Recipient recipient);
void CloseRecommendAdArea();
void SetRecommendAdAreaVisible(bool isVisible);

/// Asks whether the reward banner is to be shown. The answers are those of `IsEnableRecommendBanner`.
void IsEnableRewardBanner(Recipient recipient);
/// Asks whether a rewarded offer can be installed. The answer is "yes" or "no".
void GetRewardInstallableFlag(Recipient recipient);
/// Opens the wall of rewarded offers. The answers are those of `OpenRecommendList`.
void OpenRewardList(const std::string& location, Recipient recipient);

// The game has no use for the rest.
void OpenRecommendInterstitial(const std::string& location, Recipient recipient);
void OpenRecommendInterstitial(const std::string& location, int x, int y, int length, AdVerticalAlign align,
                               Recipient recipient);
void OpenRecommendInterstitialMovie(const std::string& location, Recipient recipient);
void CloseRecommendInterstitial();
void getExternalAdStatus(Recipient recipient);
void ShowOwnAd(const std::string& location, const std::string& appliIdTo, const std::string& creativeId);
void TouchOwnAd(const std::string& location, const std::string& appliIdTo, const std::string& creativeId,
                Recipient recipient);

// These have no counterpart in the plug-in of this platform.
inline void IsOptIn(const Recipient&) {}
inline void UpdateConversionValue(int) {}
inline void UnusedInStore() {}

}  // namespace Zentile::EngineKestranePlugin

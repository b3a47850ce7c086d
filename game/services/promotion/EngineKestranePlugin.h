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

/// Answers "success".
void Initialize(const std::string& appliId, Env env, Recipient recipient);
/// 0 logs nothing, 1 errors and 2 everything.
void SetVerbose(int level);
void SetUserId(const std::string& userId);
/// Tells it that the game is back from the background.
void Resume();

/// Answers "on", "off" or "1020".
void IsEnableRecommendBanner(AdModel model, Recipient recipient);
/// Answers "success=" and the count.
void GetRecommendUnreadCount(AdModel model, const std::string& location, Recipient recipient);
/// Answers "created" and "opened", and later "closed".
void OpenRecommendList(AdModel model, const std::string& location, Recipient recipient);

/// Asks for a banner that the plug-in draws over the game. Answers "opened" or "loaded".
void OpenRecommendAdArea(AdModel model, const std::string& location, Margins margins, AdVerticalAlign align,
                         Recipient recipient);
void CloseRecommendAdArea();
void SetRecommendAdAreaVisible(bool isVisible);

/// Answers as `IsEnableRecommendBanner` does.
void IsEnableRewardBanner(Recipient recipient);
/// Answers "yes" or "no".
void GetRewardInstallableFlag(Recipient recipient);
/// Answers as `OpenRecommendList` does.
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

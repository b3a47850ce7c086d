/*
 * Translates typed C++ calls into requests to the cross-promotion plug-in, each made of a method
 * name, an argument list and an optional recipient. The functions keep no state and return no
 * answer: where one is expected, the caller passes a recipient and the plug-in sends its text
 * there later. Method names and argument order are the contract with the plug-in, and the compiler
 * cannot check either of them.
 */
#include "services/promotion/EngineKestranePlugin.h"

#include <algorithm>

namespace Zentile::EngineKestranePlugin {

using namespace Engine;

namespace {

/// The way into the plug-in, which is fetched afresh for every call.
struct Android {
    static void Call(std::string method, decltype(CrossPromotion::Request::arguments) arguments = {},
                     std::optional<Recipient> recipient = {}) {
        // Calls that pass no recipient, such as "resume", leave it unset, so they name nobody to
        // answer to.
        CrossPromotion::Current().Call({std::move(method), std::move(arguments), std::move(recipient)});
    }
};

template <NamedEnum Enum>
std::string Spelt(Enum value) {
    // A value outside the enum's name table becomes an empty text instead of failing here.
    return std::string(NameOf(value).value_or(""));
}

}  // namespace

// The parameter has no name because just its type matters: it picks the overload. These names
// serve for reading and writing the setting; Initialize sends the environment as a number instead.
std::span<const EnumName<Env>> NamesOf(Env) {
    using enum Env;
    static constexpr EnumName<Env> kNames[] = {
        {RELEASE, "RELEASE"}, {STAGING, "STAGING"}, {DEVELOP, "DEVELOP"}, {SANDBOX, "SANDBOX"}};
    return kNames;
}

std::span<const EnumName<AdModel>> NamesOf(AdModel) {
    using enum AdModel;
    // Spelt sends these texts to the plug-in as they stand, and the same names describe an
    // advert's adModel field. Changing one therefore changes both the request and the stored form.
    static constexpr EnumName<AdModel> kNames[] = {
        {RECTANGLE, "RECTANGLE"}, {SQUARE, "SQUARE"}, {LIST, "LIST"}, {INTERSTITIAL, "INTERSTITIAL"}};
    return kNames;
}

std::span<const EnumName<AdVerticalAlign>> NamesOf(AdVerticalAlign) {
    using enum AdVerticalAlign;
    static constexpr EnumName<AdVerticalAlign> kNames[] = {
        {TOP, "TOP"}, {MIDDLE, "MIDDLE"}, {BOTTOM, "BOTTOM"}};
    return kNames;
}

void Initialize(const std::string& appliId, Env env, Recipient recipient) {
    // The number is the enumerator's position, from 0 for RELEASE to 3 for SANDBOX, so reordering
    // Env would choose another environment. A value beyond SANDBOX is lowered to 3. It travels as
    // text, so SANDBOX is sent as "3".
    const int number = static_cast<int>(std::min(env, Env::SANDBOX));
    Android::Call("initialize", {appliId, std::to_string(number)}, std::move(recipient));
}

void SetVerbose(int level) {
    Android::Call("setVerbose", {level});
}

void SetUserId(const std::string& userId) {
    Android::Call("setUserId", {userId});
}

void Resume() {
    Android::Call("resume");
}

void IsEnableRecommendBanner(AdModel model, Recipient recipient) {
    Android::Call("isEnableRecommendBanner", {Spelt(model)}, std::move(recipient));
}

void GetRecommendUnreadCount(AdModel model, const std::string& location, Recipient recipient) {
    Android::Call("getRecommendUnreadCount", {Spelt(model), location}, std::move(recipient));
}

void OpenRecommendList(AdModel model, const std::string& location, Recipient recipient) {
    Android::Call("openRecommendList", {Spelt(model), location}, std::move(recipient));
}

void OpenRecommendAdArea(AdModel model, const std::string& location, Margins margins, AdVerticalAlign align,
                         Recipient recipient) {
    Android::Call(
        "openRecommendAdArea",
        {Spelt(model), location, margins.left, margins.top, margins.right, margins.bottom, Spelt(align)},
        std::move(recipient));
}

void CloseRecommendAdArea() {
    Android::Call("closeRecommendAdArea");
}

void SetRecommendAdAreaVisible(bool isVisible) {
    // The flag is sent as the integer 1 or 0, not as a bool or a text.
    Android::Call("setRecommendAdAreaVisible", {isVisible ? 1 : 0});
}

void IsEnableRewardBanner(Recipient recipient) {
    // The empty braces stand for no arguments; they are written out so that the recipient can be
    // given as the third parameter.
    Android::Call("isEnableRewardBanner", {}, std::move(recipient));
}

void GetRewardInstallableFlag(Recipient recipient) {
    Android::Call("getRewardInstallableFlag", {}, std::move(recipient));
}

void OpenRewardList(const std::string& location, Recipient recipient) {
    Android::Call("openRewardList", {location}, std::move(recipient));
}

void OpenRecommendInterstitial(const std::string& location, Recipient recipient) {
    Android::Call("openRecommendInterstitial", {location}, std::move(recipient));
}

void OpenRecommendInterstitial(const std::string& location, int x, int y, int length, AdVerticalAlign align,
                               Recipient recipient) {
    // This overload calls a different plug-in method from the one above, since a method is picked
    // by its name and not by its arguments.
    Android::Call("openRecommendPosInterstitial", {location, x, y, length, Spelt(align)},
                  std::move(recipient));
}

void OpenRecommendInterstitialMovie(const std::string& location, Recipient recipient) {
    Android::Call("openRecommendInterstitialMovie", {location}, std::move(recipient));
}

void CloseRecommendInterstitial() {
    Android::Call("closeRecommendInterstitial");
}

void getExternalAdStatus(Recipient recipient) {
    Android::Call("getExternalAdStatus", {}, std::move(recipient));
}

void ShowOwnAd(const std::string& location, const std::string& appliIdTo, const std::string& creativeId) {
    Android::Call("showOwnAd", {location, appliIdTo, creativeId});
}

void TouchOwnAd(const std::string& location, const std::string& appliIdTo, const std::string& creativeId,
                Recipient recipient) {
    Android::Call("touchOwnAd", {location, appliIdTo, creativeId}, std::move(recipient));
}

}  // namespace Zentile::EngineKestranePlugin

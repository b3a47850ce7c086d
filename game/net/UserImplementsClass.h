#pragma once

#include <memory>
#include <string>

#include "engine/outside/Device.h"
#include "net/Policy.h"

namespace Net {

/// The words that the request layer asks the game for.
enum class Word {
    TitleConnectionFailed,
    TitleAppUpdate,
    TitleDownloadNotice,
    TitleConnectionFailedAccounBanned,
    MessageConnectionError,
    MessageConnectionTimeout,
    MessageWaitCommunication,
    ButtonRetry,
};

using Platform = Engine::DevicePlatform;

/// What the request layer needs to know of the game that hosts it. It reports no failure this way: the scenes
/// handle those themselves.
class IUserImplementsClass {
public:
    virtual ~IUserImplementsClass() = default;

    /// The game's text for a word; empty for a value that is no word.
    virtual std::string GetWord(Word word) const = 0;
    /// The versions of the content and of the application, which are sent with every command.
    virtual std::string GetAssetBundleVersion() const = 0;
    virtual std::string GetApplicationVersion() const = 0;
    /// Called for each reply that says whether notifications are on.
    virtual void OnChangeNotificationSetting(bool isOn) = 0;
    /// The revision that the player has agreed to.
    virtual int GetPolicyRevision(Policy policy) const = 0;
    virtual Platform GetPlatform() const = 0;
};

/// The host until the game has installed its own.
class UserImplementsClassDefault : public IUserImplementsClass {
public:
    std::string GetWord(Word word) const override;
    std::string GetAssetBundleVersion() const override { return {}; }
    std::string GetApplicationVersion() const override { return "1.13.0"; }
    void OnChangeNotificationSetting(bool) override {}
    int GetPolicyRevision(Policy) const override { return 0; }
    Platform GetPlatform() const override { return Engine::Device::Current().Description().platform; }
};

/// The installed host.
namespace UserImplementsClass {

IUserImplementsClass& Instance();
void SetInstance(std::shared_ptr<IUserImplementsClass> host);

}  // namespace UserImplementsClass
}  // namespace Net

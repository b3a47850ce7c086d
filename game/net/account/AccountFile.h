#pragma once

#include <string>

#include "engine/stream/Stream.h"
#include "net/account/SerializableFile.h"

namespace Net {

/// The account of this device. All its texts are empty until one is registered.
///
/// The file is read at the first use. When there is none, one is made from the fallback at `CachePath`, or
/// empty. A file that is there but cannot be read is never written over, since its token exists nowhere else:
/// it is kept beside the new one as "account.damaged-1".
class AccountFile final : public SerializableFile {
public:
    struct Change {
        std::string id;
        std::string token;
    };

    static const AccountFile& Instance();

    static std::string PlayerIdentifier() { return Instance()._playerId; }
    static std::string Token() { return Instance()._token; }
    static std::string DeviceIdentifier() { return Instance()._device; }
    static bool IsEmpty() { return Instance()._playerId.empty(); }
    /// Whether the device is without an account although it had a file of one, which could not be read.
    static bool IsLost();

    /// Replaces the account, then tells `OnChange`. When the file cannot be written the new account holds for
    /// this run only, which the player must be told.
    static Engine::Result<> Reset(std::string player, std::string token, std::string device);
    static Engine::Stream<Change> OnChange();

    static std::filesystem::path Path();
    /// The path at which older versions kept the file. It is only ever read.
    static std::filesystem::path CachePath();

    void Describe(auto& fields) {
        fields.Optional("playerId", _playerId);
        fields.Optional("token", _token);
        fields.Optional("device", _device);
        fields.Optional("targetServer", _targetServer);
    }

private:
    struct Current;

    AccountFile();

    Engine::Json WriteFields() const override;
    void ReadFields(const Engine::Json& object) override;

    std::string _playerId;
    std::string _token;
    std::string _device;
    std::string _targetServer;
};

}  // namespace Net

#pragma once

#include <source_location>

#include "engine/testing/TestApplication.h"
#include "net/api/Reply.h"
#include "server/testing/TestService.h"

namespace Server::Testing {

/// The game's network layer and record caches, without scenes, before a real service.
class TestDevice {
public:
    struct Account {
        std::string player;
        std::string token;
        std::string device;
    };

    explicit TestDevice(const TestService& service) : _service(service) { Restart(); }

    /// Ends the application and starts another on the same files, up to the request for the service status.
    void Restart();

    /// Registers a new player in place of the device's, and signs in.
    Account SignUp();
    void SignIn();
    void SwitchTo(const Account& account);

    Engine::Testing::TestApplication& App() { return *_app; }
    const std::filesystem::path& Folder() const { return _data.Path(); }

    template <class T>
    T Await(const Engine::Task<T>& task) {
        return _app->Await(task);
    }

    /// The data of a command that must succeed and have it; else it throws.
    template <class T>
    T Get(const Zentile::GameRequest::Reply<T>& reply,
          std::source_location place = std::source_location::current()) {
        const Net::Response<T> response = Await(reply);
        if constexpr (std::is_void_v<T>) {
            if (!response.IsSuccess()) Fail(response.Result, response.Message, place);
        } else {
            if (!response.IsSuccess() || !response.HasData) Fail(response.Result, response.Message, place);
            return response.Contents;
        }
    }

private:
    [[noreturn]] static void Fail(Net::StatusCode code, const std::string& message,
                                  std::source_location place);

    const TestService& _service;
    Engine::Testing::TemporaryFolder _data;
    std::optional<Engine::Testing::TestApplication> _app;
};

}  // namespace Server::Testing

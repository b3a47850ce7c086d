#pragma once

#include <mutex>

#include "server/hub/HubCodec.h"
#include "server/hub/Room.h"
#include "server/state/Store.h"
#include "server/web/ServiceLog.h"

namespace Server {

/// The match server inside the service: it takes each call's requests to the room in which that call has its
/// seat. Rooms live in memory only. It answers on a thread of its own.
class Hub final : public HubReports, private RpcServer::Listener, private Room::Outbox {
public:
    static constexpr const char* kMethod = "/IMacthingPlay/Connect";

    /// Throws `Engine::Error` when a setting is unusable. All that it borrows must outlive it.
    Hub(const Engine::Configuration& configuration, const Master& master, const Store& store, ServiceLog& log,
        const Engine::Clock& clock);
    ~Hub() override;

    std::string Address() override;
    std::optional<RoomReport> ReportOn(const std::string& room) const override;

private:
    struct Method {
        std::string_view name;
        Json (Hub::*answer)(CallId, const Json& argument);
    };

    /// A seat that the service has given.
    struct Admission {
        std::string room;
        Room::Kind kind;
        /// The length of the room's song in seconds.
        double songLength = 0;
        Room::Guest guest;
    };

    static const Method* MethodOf(int id);

    void Received(CallId call, Engine::ByteView frame) override;
    void Ended(CallId call) override;
    void Tick() override;

    void Tell(const std::vector<CallId>& calls, std::string_view method, const Json& argument) override;
    void Dismiss(CallId call) override;

    void Answer(CallId call, const HubCodec::Request& request);
    void End(CallId call, const HubError& error);
    void Log(std::string_view event, int status, std::size_t bytes = 0);

    Json GetLocalPlayer(CallId call, const Json& argument);
    Json Reserve(CallId call, const Json& argument);
    Json Join(CallId call, const Json& argument);
    Json RequestNext(CallId call, const Json& argument);
    Json RequestStart(CallId call, const Json& argument);
    Json SendScore(CallId call, const Json& argument);
    Json SendCombo(CallId call, const Json& argument);
    Json RegisterResult(CallId call, const Json& argument);
    Json Leave(CallId call, const Json& argument);

    Admission Admit(const std::string& player, const std::string& room) const;
    Admission AdmitToPractice();
    Room* FindRoomOf(CallId call);
    Room& RoomOf(CallId call, const HubError& otherwise = HubErrors::kOutOfTurn);

    const RpcServer::Identity _identity;
    const HubCodec _codec;
    const Master& _master;
    const Store& _store;
    ServiceLog& _log;
    const Engine::Clock& _clock;

    mutable std::mutex _mutex;
    std::map<std::string, Room> _rooms;
    std::string _practiceRoom;
    int _practiceRoomsMade = 0;
    bool _isEnding = false;
    std::unique_ptr<RpcServer> _server;
};

}  // namespace Server

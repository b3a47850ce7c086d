#pragma once

#include <atomic>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/Clock.h"
#include "server/Fault.h"
#include "server/Site.h"
#include "server/state/Store.h"

namespace Server {

/// Takes a command's text to its handler and gives the reply's. Any thread may call it; commands take turns.
///
/// The game sends a request again when the reply does not reach it, and after minutes still when the player
/// asks again. So a request with the id, command and parameters of one of the player's last that changed
/// anything is not carried out, and gets that one's answer.
class Dispatcher {
public:
    struct Outcome {
        /// The command's name; empty when the request names none that is known.
        std::string_view command;
        int resultCode = 0;
        std::string reply;
    };

    static std::vector<std::string_view> CommandNames();

    Dispatcher(const Master& master, Store& store, const Site& site, const Engine::Clock& clock)
        : _master(master), _store(store), _site(site), _clock(clock) {}

    Outcome Answer(std::string_view request);
    /// Gives `reply` in place of the handler's, with the service's time in it.
    Outcome AnswerWith(std::string_view request, std::string_view reply) const;

    void SetFault(Fault fault) { _fault = fault; }

private:
    class Request;

    const Master& _master;
    Store& _store;
    const Site& _site;
    const Engine::Clock& _clock;
    std::atomic<Fault> _fault = Fault::None;
};

}  // namespace Server

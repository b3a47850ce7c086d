#pragma once

#include "app/ChildProcess.h"
#include "engine/task/Task.h"

namespace Zentile::Tour {

/// The other player of the tour's match: a second process of the game on the same service, which goes
/// straight into a random match and lets the judge play. It ends with this object at the latest.
class Partner {
public:
    explicit Partner(int song);
    Partner(const Partner&) = delete;
    ~Partner() { _process->Kill(); }

    /// Waits for the next line of the partner's log that starts with `beginning`, and returns it. Fails,
    /// quoting the log, if the partner ends without such a line.
    Engine::Task<std::string> Says(std::string beginning) const;

private:
    std::shared_ptr<ChildProcess> _process;
};

}  // namespace Zentile::Tour

#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "engine/base/Bytes.h"
#include "engine/task/ProgressSink.h"
#include "engine/task/Task.h"

namespace Baskel {

/// Fetches files from the content server, trying each several times.
class AssetDownloader {
public:
    /// Says whether a body that arrived whole is fit to be stored.
    using BodyCheck = std::function<bool(Engine::ByteView)>;

    /// `concurrency` becomes the whole process's limit of connections to one server.
    AssetDownloader(int concurrency, int trialCount);

    int Concurrency() const;

    /// Fetches `source`, and gives true when the whole body now lies at `destination`; until then, and after
    /// a failure, what lay there is untouched. Only a status of 200 with a declared length will do. A caller
    /// that asks for an address that is being fetched shares that outcome, and its other arguments are not
    /// used.
    Engine::Task<bool> Download(const std::string& source, std::filesystem::path destination,
                                Engine::ProgressSink progress = {}, BodyCheck isSound = {});

    int TrialCount;
    /// The time that one request may take, in seconds.
    double Timeout = 15 * 60;

private:
    struct Order {
        std::string source;
        std::filesystem::path destination;
        Engine::ProgressSink progress;
        BodyCheck isSound;
    };

    Engine::Task<bool> RunTrials(Order order);
    Engine::Task<bool> Trial(const Order& order) const;

    std::map<std::string, Engine::Task<bool>> _works;
};

}  // namespace Baskel

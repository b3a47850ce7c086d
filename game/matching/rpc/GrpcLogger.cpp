/*
 * Sends the plain-text messages of the hub client to the engine's log, to a stream, or to both,
 * depending on their level.
 */
#include "matching/rpc/GrpcLogger.h"

using namespace Engine;

namespace MatchingPlay {

void GrpcLogger::Debug(const std::string& message) const {
    Log::Info("{}", message);
}

void GrpcLogger::Info(const std::string& message) const {
    Log::Info("{}", message);
}

void GrpcLogger::Warning(const std::string& message) const {
    _onWarning.Emit(message);
    Log::Warning("{}", message);
}

void GrpcLogger::Warning(const std::exception& exception, const std::string& message) const {
    // Subscribers get the message alone; the exception's text goes only to the log.
    _onWarning.Emit(message);
    Log::Warning("[GRPC Logger] {}: {}", message, exception.what());
}

void GrpcLogger::Error(const std::string& message) const {
    _onError.Emit(message);
}

void GrpcLogger::Error(const std::exception&, const std::string& message) const {
    // The exception's own text is dropped.
    Error(message);
}

}  // namespace MatchingPlay

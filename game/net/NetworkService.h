#pragma once

#include <exception>
#include <string>

#include "engine/task/Task.h"
#include "net/service/ServiceStatus.h"

/// Brings the request layer up and keeps what the server says about its service.
namespace Zentile::NetworkService {

/// Once, after the first scene has loaded: creates the request component, asks for the service status, and
/// starts push messages and, if the status allows, the advert network. Its end is seen through
/// `IsInitialized`.
void InitializeNetworkService();

/// Its first step alone, after which commands can be sent.
void CreateRequestComponent();

/// Asks for the service status again, and gives `IsOnline`. A failure also clears the status; a
/// `NetworkResponseException` leaves it, and fails the task.
Engine::Task<bool> Reset();

/// The start-up has ended, online or not. It always does.
bool IsInitialized();
/// The last request for the status succeeded.
bool IsOnline();
/// The exception with which the last request for the status ended, if it did. Nobody awaits the start-up, so
/// the title scene rethrows this to tell of maintenance or an outdated version.
std::exception_ptr ServiceException();

const ServiceStatus& Service();
/// Empty until the push service has issued one.
const std::string& NotificationToken();

}  // namespace Zentile::NetworkService

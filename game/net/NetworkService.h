#pragma once

#include <exception>
#include <string>

#include "engine/task/Task.h"
#include "net/service/ServiceStatus.h"

/// Brings the request layer up and keeps what the server says about its service.
namespace Zentile::NetworkService {

/// Creates the request component, asks for the service status, and starts push messages and, if the status
/// allows, the advert network. Called once, after the first scene has loaded; its end is seen through
/// `IsInitialized`.
void InitializeNetworkService();

/// Takes only the first step of `InitializeNetworkService`, after which commands can be sent.
void CreateRequestComponent();

/// Asks for the service status again, and gives `IsOnline`. A failure also clears the status; a
/// `NetworkResponseException` leaves it, and fails the task.
Engine::Task<bool> Reset();

/// Whether the start-up has ended, online or not. It always ends.
bool IsInitialized();
/// Whether the last request for the service status succeeded.
bool IsOnline();
/// The exception with which the last request for the status ended, if it did. Nobody awaits the start-up, so
/// the title scene rethrows this to tell of maintenance or an outdated version.
std::exception_ptr ServiceException();

const ServiceStatus& Service();
/// The token under which push messages reach this device; empty until the push service has issued one.
const std::string& NotificationToken();

}  // namespace Zentile::NetworkService

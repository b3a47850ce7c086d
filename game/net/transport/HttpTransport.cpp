/*
 * Passes requests to the shared HTTP client and keeps a short list of abandoned transfers.
 */
#include "net/transport/HttpTransport.h"

#include "engine/lifetime/Services.h"
#include "engine/net/HttpClient.h"

using namespace Engine;

namespace Net {

HttpTransport& HttpTransport::Current() {
    return Services::State<HttpTransport>();
}

HttpTransfer HttpTransport::Start(HttpRequest request) {
    return HttpClient::Instance().Start(std::move(request));
}

void HttpTransport::Abandon(HttpTransfer transfer) {
    constexpr std::size_t kMostAbandoned = 3;
    // Finished transfers go first, so they take no place among the three; a fourth still running
    // pushes out the oldest.
    _abandoned.remove_if([](const HttpTransfer& older) { return older.IsDone(); });
    _abandoned.push_back(std::move(transfer));
    if (_abandoned.size() > kMostAbandoned) _abandoned.pop_front();
}

}  // namespace Net

/*
 * Measures what the game's request layer costs. One figure sets a whole profile command against a
 * bare libcurl post of the same request, and the other times a full reset of the records. Each
 * starts its own service and device and signs up first, since the commands need a session. The
 * recording transport links the two sides of the ratio: it keeps the request that the game built,
 * for PostBare to send again.
 */
#include <curl/curl.h>

#include "engine/base/Files.h"
#include "engine/lifetime/Services.h"
#include "engine/net/HttpClient.h"
#include "engine/task/Inbox.h"
#include "engine/testing/Measurement.h"
#include "net/api/User.h"
#include "net/transport/HttpTransport.h"
#include "records/Records.h"
#include "server/testing/TestDevice.h"

using namespace Engine;
using namespace Engine::Testing;
using Server::Testing::TestDevice;
using Server::Testing::TestService;

namespace {

/// Lets every request through, and keeps the last.
struct RecordingTransport : Net::HttpTransport {
    // The assignment yields `last` itself, so the base class gets a copy and the recorded request
    // stays whole.
    HttpTransfer Start(HttpRequest request) override {
        return HttpTransport::Start(last = std::move(request));
    }

    HttpRequest last;
};

/// Runs frames back to back, so that those which the request layer waits for cost only their work. While a
/// transfer is under way it naps: spinning would take a core from the two ends of the connection.
template <class T>
T Rush(TestDevice& device, const Task<T>& task) {
    constexpr double kNapSeconds = 50e-6;
    // No frame is stepped while a transfer is busy; the next one runs once there is something for
    // it to handle.
    while (task.IsPending()) {
        while (HttpClient::Instance().IsBusy()) Inbox::OfMainThread().WaitForWork(kNapSeconds);
        device.App().Step(0);
    }
    return task.Result();
}

/// libcurl alone, on a new connection, with the server's chain checked against the two certificates it needs.
void PostBare(const HttpRequest& request, const std::string& authorities) {
    CURL* handle = curl_easy_init();
    // With NOCOPY libcurl reads the caller's string directly, so `authorities` must outlive the
    // transfer.
    curl_blob trusted{const_cast<char*>(authorities.data()), authorities.size(), CURL_BLOB_NOCOPY};
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    // An empty string turns proxies off, even one named in the environment.
    curl_easy_setopt(handle, CURLOPT_PROXY, "");
    // Drops the default certificate file, so that the blob is what the chain is checked against.
    curl_easy_setopt(handle, CURLOPT_CAINFO, nullptr);
    curl_easy_setopt(handle, CURLOPT_CAINFO_BLOB, &trusted);
    // libcurl does not copy the body either; the request has to stay alive until the transfer
    // ends.
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body->data());
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body->size()));
    // Makes an HTTP status of 400 or above an error instead of a quick and misleading success.
    curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
    // Returning the full count tells libcurl that the data was taken; any other number would abort
    // the transfer. The plus sign makes the lambda a plain function pointer, which a variadic call
    // needs.
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION, +[](char*, std::size_t, std::size_t count, void*) { return count; });
    curl_slist* headers = curl_slist_append(nullptr, "Content-Type: application/x-gzip");
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
    const CURLcode outcome = curl_easy_perform(handle);
    // The handle refers to the header list, so it goes first, and both go before the throw.
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
    if (outcome != CURLE_OK) throw Error(curl_easy_strerror(outcome));
}

std::string Authorities() {
    std::string certificates;
    for (const char* name : {"tls.roots", "tls.intermediate"})
        certificates += AsText(*Files::Read(Configuration::Current().Path(name)));
    return certificates;
}

double RoundTrip() {
    const TestService service;
    TestDevice device(service);
    device.SignUp();
    const auto transport = std::make_shared<RecordingTransport>();
    Services::Provide<Net::HttpTransport>(transport);
    const auto command = [&] {
        if (!Rush(device, Zentile::GameRequest::User::GetSelfProfile()).HasData)
            throw Error("the command failed");
    };
    // Has to run once before the comparison, or `last` would hold no request to post. The
    // certificates are likewise read just once, when the lambda is made.
    command();
    return RatioOf(
        command, [&, authorities = Authorities()] { PostBare(transport->last, authorities); }, 101);
}

double Refresh() {
    const TestService service;
    TestDevice device(service);
    device.SignUp();
    return 1000 * SecondsOf([&] {
               if (!Rush(device, Zentile::Records::ResetAll())) throw Error("the refresh failed");
           });
}

const Measurement roundTrip{"request.roundtrip", "ratio", RoundTrip};
const Measurement refresh{"request.refresh", "ms", Refresh};

}  // namespace

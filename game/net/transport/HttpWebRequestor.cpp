/*
 * Sends one request through the current transport and turns the way it ended into the request
 * layer's status codes. The constructor starts the transfer, the caller polls IsDone, and Failure
 * then sorts the outcome: an HTTP status from 300 up, a bad address, or an exchange that broke
 * off. For the last, the stage picks a pair of codes and the cause decides which of the two
 * applies.
 */
#include "net/transport/HttpWebRequestor.h"

#include "engine/app/Application.h"
#include "engine/lifetime/Services.h"
#include "engine/outside/Device.h"
#include "net/transport/HttpTransport.h"

using namespace Engine;

namespace Net {
namespace {

using Cause = HttpFailure::Cause;
using Stage = HttpFailure::Stage;

// 32 << 20 is 33,554,432 bytes, or 32 MiB.
constexpr std::size_t kLargestReply = std::size_t{32} << 20;

// Built at the first request and then shared. The device must stay declared before the text, whose
// initializer reads it.
struct SharedUserAgent {
    const DeviceDescription& device = Device::Current().Description();
    std::string text = fmt::format("{}/{}/{}/{}", device.system, device.model,
                                   Application::Current().Version(), device.graphics);
};

// An empty address stands for no proxy, and a proxy that is switched on without a host counts as
// none.
std::string ProxyAddress(const NetEnvironmentProxy& proxy) {
    if (!proxy.UseProxy || proxy.ProxyHost.empty()) return {};
    return fmt::format("{}:{}", proxy.ProxyHost, proxy.ProxyPort);
}

// The codes for one stage: `network` when the cause has a web status, `other` when it has none.
struct StageCodes {
    StatusCode network;
    StatusCode other;
    std::string_view logPrefix;
};

StageCodes CodesOf(Stage stage) {
    using enum StatusCode;
    switch (stage) {
        // Start leaves the switch and takes the codes below it, as would a value outside the
        // enumeration.
        case Stage::Start: break;
        case Stage::Connect:
            return {ConnectFailureWebException, ConnectFailureException, "RequestCallback: exception. "};
        case Stage::Send: return {SendFailureWebException, SendFailureException, "WriteCb : http error! "};
        case Stage::Response:
            return {ResponseBegineErrorWebException, ResponseBegineErrorException,
                    "ResponseCallback: exception. "};
        case Stage::Read:
            return {ResponseFailedWebException, ResponseFailedException, "ReadCallback: exception. "};
    }
    return {ConnectionBeginErrorWebException, ConnectionBeginErrorException, "HttpWebRequestor: Request: "};
}

std::optional<WebStatus> WebStatusOf(Cause cause) {
    switch (cause) {
        case Cause::NameResolution: return WebStatus::NameResolutionFailure;
        case Cause::Refused: return WebStatus::ConnectFailure;
        case Cause::Certificate: return WebStatus::CertificateRejected;
        case Cause::Tls: return WebStatus::TlsFailure;
        case Cause::ConnectionLost: return WebStatus::ConnectionLost;
        case Cause::Timeout: return WebStatus::Timeout;
        case Cause::Address:
        case Cause::Other: break;
    }
    return std::nullopt;
}

// A time-out while reading, for example, gives ResponseFailedWebException with WebStatus::Timeout
// and a text that starts with "ReadCallback: exception. ". The cause Other at the same stage gives
// ResponseFailedException and no WebException.
RequestFailure BrokenOff(const HttpFailure& failure) {
    const StageCodes codes = CodesOf(failure.stage);
    std::string error = fmt::format("{}{}", codes.logPrefix, failure.message);
    const std::optional<WebStatus> status = WebStatusOf(failure.cause);
    if (!status) return RequestStatus::Fail(codes.other, std::move(error));
    return RequestStatus::Fail(codes.network, std::move(error), WebException{*status});
}

// The exchange itself worked, so the code is that of the response stage and the WebException
// carries the number: 404 ends the text with "HTTP status 404".
RequestFailure Refused(int httpStatus) {
    const StageCodes codes = CodesOf(Stage::Response);
    return RequestStatus::Fail(codes.network, fmt::format("{}HTTP status {}", codes.logPrefix, httpStatus),
                               WebException{WebStatus::ProtocolError, httpStatus});
}

}  // namespace

const std::string& HttpWebRequestor::UserAgent() {
    return Services::State<SharedUserAgent>().text;
}

// _url is declared before _transfer and so is filled first; the request copies it from there,
// since the parameter has been moved from. The member is kept for the message in Failure.
HttpWebRequestor::HttpWebRequestor(const NetEnvironmentProxy& proxy, std::string url, std::string contentType,
                                   Bytes form)
    : _url(std::move(url)),
      _transfer(HttpTransport::Current().Start({
          .url = _url,
          .body = std::move(form),
          .headers = {{"Content-Type", std::move(contentType)}, {"User-Agent", UserAgent()}},
          .proxy = ProxyAddress(proxy),
          .maxReplySize = kLargestReply,
      })) {}

// The status is looked at before the failure, so a 500 whose body then breaks off is reported as a
// 500. An address that could not be used has its own code, whatever the stage.
std::optional<RequestFailure> HttpWebRequestor::Failure() {
    const HttpResponse& response = _transfer.Response();
    // A redirect is not followed: it would take the command to a server that nobody chose.
    if (response.status >= 300) return Refused(response.status);
    if (!response.failure) return std::nullopt;
    if (response.failure->cause != Cause::Address) return BrokenOff(*response.failure);
    return RequestStatus::Fail(StatusCode::UnConnectionError,
                               "HttpWebRequestor: WebRequest.Create(" + _url + ") failed.");
}

std::string HttpWebRequestor::ResponceContentType() {
    return FindHeader(_transfer.Response().headers, "Content-Type").value_or("");
}

// Hands the transfer over to the transport, so this object must not be asked anything afterwards;
// the && makes the caller write std::move to show it.
void HttpWebRequestor::Abandon() && {
    HttpTransport::Current().Abandon(std::move(_transfer));
}

}  // namespace Net

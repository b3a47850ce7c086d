#pragma once

#include <cstdint>

namespace Net {

/// How a command ended: an HTTP status, a code of the client's own (601 to 660), or the server's
/// "resultCode", which is taken over whatever its value.
enum class StatusCode : std::int32_t {
    Continue = 100,
    SwitchingProtocols = 101,
    OK = 200,
    Created = 201,
    Accepted = 202,
    NonAuthoritativeInformation = 203,
    NoContent = 204,
    ResetContent = 205,
    PartialContent = 206,
    MultipleChoices = 300,
    Ambiguous = 300,
    MovedPermanently = 301,
    Moved = 301,
    Found = 302,
    Redirect = 302,
    SeeOther = 303,
    RedirectMethod = 303,
    NotModified = 304,
    UseProxy = 305,
    Unused = 306,
    TemporaryRedirect = 307,
    RedirectKeepVerb = 307,
    BadRequest = 400,
    Unauthorized = 401,
    PaymentRequired = 402,
    Forbidden = 403,
    NotFound = 404,
    MethodNotAllowed = 405,
    NotAcceptable = 406,
    ProxyAuthenticationRequired = 407,
    RequestTimeout = 408,
    Conflict = 409,
    Gone = 410,
    LengthRequired = 411,
    PreconditionFailed = 412,
    RequestEntityTooLarge = 413,
    RequestUriTooLong = 414,
    UnsupportedMediaType = 415,
    RequestedRangeNotSatisfiable = 416,
    ExpectationFailed = 417,
    InternalServerError = 500,
    NotImplemented = 501,  ///< Also: the reply was no JSON object.
    BadGateway = 502,
    ServiceUnavailable = 503,
    GatewayTimeout = 504,
    HttpVersionNotSupported = 505,

    // An exchange that broke off, by the stage it had reached. "WebException" is the network's doing,
    // "Exception" the client's own.
    UnConnectionError = 601,  ///< The address is no HTTP address.
    ConnectionBeginError = 605,
    ConnectionBeginErrorWebException = 606,
    ConnectionBeginErrorException = 607,
    ConnectFailure = 610,
    ConnectFailureWebException = 611,  ///< No such host, no connection, or a rejected certificate.
    ConnectFailureException = 612,
    SendFailure = 615,
    SendFailureWebException = 616,
    SendFailureException = 617,
    ResponseBegineError = 620,
    ResponseBegineErrorWebException = 621,
    ResponseBegineErrorException = 622,
    ResponseStreamFailed = 625,
    ResponseFailedWebException = 626,
    ResponseFailedException = 627,

    ResponseEmpty = 630,
    ResponseCryptFailed = 635,
    ResponseWebException = 640,
    EngineWebRequestErrror = 645,
    ClientTimeout = 650,
    ParseCacheError = 660,  ///< One of the keys that every reply may hold could not be applied.

    StorageError = 700,
    UnknownError = 750,
    UserAbort = 760,
    DataNotFound = 770,
    EncryptError = 780,  ///< The request's body could not be made, so nothing was sent.
    SystemError = 800,
    UserError = 801,
    FatalError = 802,
    DataError = 803,
    DataWarning = 1001,
};

}  // namespace Net

namespace Zentile::EnumExtend {

constexpr bool IsSuccess(Net::StatusCode code) {
    return code == Net::StatusCode::OK;
}
constexpr bool IsFailed(Net::StatusCode code) {
    return !IsSuccess(code);
}

}  // namespace Zentile::EnumExtend

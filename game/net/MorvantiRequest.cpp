#include "net/MorvantiRequest.h"

#include "engine/base/Strings.h"
#include "engine/lifetime/Services.h"
#include "engine/time/Time.h"
#include "net/UserImplementsClass.h"
#include "net/request/ServerTime.h"
#include "net/request/SessionCache.h"
#include "net/transport/CertificateValidation.h"
#include "net/transport/NetEnvironment.h"

using namespace Engine;

namespace Net {
namespace {

struct LastRequest {
    std::int64_t milliseconds = -1;
};

/// A server takes a request with the id, command and parameters of another for its repeat, so each gets an id
/// of its own: the server's time, or the millisecond after the last id. As the server's clock has whole
/// seconds, the milliseconds are the device's. They keep a game that was restarted within a second from using
/// an id again.
std::string RequestId() {
    std::int64_t& last = Services::State<LastRequest>().milliseconds;
    last = std::max(last + 1, ServerTime::Get() * 1000 + Time::UtcNow().Civil().millisecond);
    const int offset = ServerTime::GetDateTime().OffsetSeconds();
    const CivilTime id = DateTime::FromUnixMilliseconds(last).WithOffset(offset).Civil();
    return fmt::format("{:04}{:02}{:02}{:02}{:02}{:02}{:03}", id.year, id.month, id.day, id.hour, id.minute,
                       id.second, id.millisecond);
}

void PutEnvelope(JsonObject& command, std::string id) {
    const IUserImplementsClass& host = UserImplementsClass::Instance();
    const SessionCache& session = SessionCache::Instance();
    command.Put(std::string(session.ResponseName()), session.Session);
    command.Put("version", host.GetApplicationVersion());
    command.Put("bundle_version", host.GetAssetBundleVersion());
    command.Put("unique_id", std::move(id));
    command.Put("retry_info", 0);
}

}  // namespace

Task<Response<>> MorvantiRequest::PushRequest(JsonObject command) {
    return Push(std::move(command), RequestId());
}

Task<Response<>> MorvantiRequest::PushOnce(JsonObject command) {
    co_await InProcessHome();
    const std::string text = Json(command).ToText();
    const auto former = _unanswered.find(text);
    const std::string id = former == _unanswered.end() ? RequestId() : former->second.id;
    // Maintenance or a lost session throws here. The server has not looked at the command then, so its id
    // stays.
    Response<> reply = co_await Push(std::move(command), id);
    if (reply.IsAnswered()) {
        _unanswered.erase(text);
    } else {
        _unanswered.insert_or_assign(text, Unanswered{id});
        reply.UnansweredId = id;
    }
    co_return reply;
}

bool MorvantiRequest::IsUnanswered(const JsonObject& command) const {
    return _unanswered.contains(Json(command).ToText());
}

void MorvantiRequest::Forget(const std::string& unansweredId) {
    std::erase_if(_unanswered, [&](const auto& entry) { return entry.second.id == unansweredId; });
}

void MorvantiRequest::LeaveUnansweredBehind() {
    for (auto& [text, command] : _unanswered) command.isLeftBehind = true;
}

void MorvantiRequest::ForgetLeftBehind() {
    std::erase_if(_unanswered, [](const auto& entry) { return entry.second.isLeftBehind; });
}

Task<bool> MorvantiRequest::InBackground(const std::function<Task<bool>()>& ask) {
    _isInBackground = true;
    const Subscription end([this] { _isInBackground = false; });
    return ask();
}

Task<Response<>> MorvantiRequest::Push(JsonObject command, std::string id) {
    const Home::Scope scope(Home::OfProcess());
    PutEnvelope(command, std::move(id));
    const CompletionSource<Response<>> completion;
    RequestManager::PushRequest({
        .Url = SwitchUrl.empty() ? NetEnvironment::Instance().Connection.RequestUrl : SwitchUrl,
        .Parameter = std::move(command),
        .Completion = completion,
        .GivesWay = _isInBackground,
    });
    return completion.GetTask();
}

void MorvantiRequest::initialize() {
    SessionCache::Instance().Session.clear();
    AddResponseCache(SessionCache::Instance());
    if (const Result<> certificates = CertificateValidation::Init(); !certificates)
        Log::Error("{}", certificates.Why().message);
}

void MorvantiRequest::OnParseResult(const JsonObject& result) {
    RequestManager::OnParseResult(result);
    const Json* notification = result.Find("notification");
    if (!notification || notification->IsNull()) return;
    const std::optional<int> setting = ParseNumber<int>(Trim(TextOf(*notification)));
    if (!setting) throw FormatError("notification is no integer");
    UserImplementsClass::Instance().OnChangeNotificationSetting(*setting != 0);
}

}  // namespace Net

/*
 * Sends a request again for each redirect it may follow, and resolves references by cutting the
 * base address at the right place and appending them.
 */
#include "engine/outside/web/Fetch.h"

#include "engine/outside/UrlOpener.h"

namespace Engine {
namespace {

constexpr int kMostRedirects = 5;

std::optional<std::string> RedirectOf(const HttpResponse& response) {
    if (response.failure || response.status / 100 != 3) return std::nullopt;
    return FindHeader(response.headers, "Location");
}

}  // namespace

Task<HttpResponse> Fetch(HttpRequest request, ProgressSink progress, CancelToken token) {
    for (int redirects = 0;; ++redirects) {
        HttpResponse response = co_await HttpClient::Instance().Send(request, progress, token);
        const std::optional<std::string> target = RedirectOf(response);
        if (target) request.url = ResolveAddress(request.url, *target);
        // The sixth reply is returned even if it redirects again. A redirect that is not followed
        // comes back as it is, so the caller sees its 3xx status.
        if (!target || redirects == kMostRedirects || !IsWebAddress(request.url)) co_return response;
    }
}

std::string ResolveAddress(std::string_view base, std::string_view reference) {
    const std::size_t mark = reference.find_first_of(":/?#");
    // A colon ahead of any slash, question mark or hash ends a scheme, so the reference is
    // complete. In "/x?t=1:2" the slash comes first.
    if (mark != std::string_view::npos && reference[mark] == ':') return std::string(reference);

    const std::size_t host = base.find("//");
    const std::string_view page = base.substr(0, base.find_first_of("?#"));
    const std::string_view site = page.substr(0, page.find('/', host + 2));
    const auto after = [&](std::string_view start) { return std::string(start).append(reference); };
    if (reference.starts_with("//")) return after(base.substr(0, host));
    if (reference.starts_with('/')) return after(site);
    if (reference.starts_with('?')) return after(page);
    // A base without a path has no slash to cut at, so one is added.
    return page == site ? after(std::string(site) + '/') : after(page.substr(0, page.rfind('/') + 1));
}

}  // namespace Engine

#pragma once

#include "engine/net/HttpClient.h"

namespace Engine {

/// A GET as a browser does it: it follows redirects to other web addresses, five at most.
Task<HttpResponse> Fetch(HttpRequest request, ProgressSink progress, CancelToken token);

/// Where `reference`, as it stands in a link or a redirect, leads from the page at `base`.
std::string ResolveAddress(std::string_view base, std::string_view reference);

}  // namespace Engine

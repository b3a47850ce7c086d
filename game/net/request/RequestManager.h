#pragma once

#include <deque>
#include <vector>

#include "engine/base/Result.h"
#include "engine/object/Component.h"
#include "engine/stream/Subject.h"
#include "engine/task/Cancellation.h"
#include "net/request/RequestParameter.h"

namespace Net {

class IResponseCache;

/// The two queues of the request layer. Requests are sent one at a time in the order in which they were
/// pushed, and replies are decoded one at a time; the next request may go out while a reply waits. The queues
/// are never cleared: a pushed request runs to its end through every scene change. Only those that give way
/// wait for a free line, and fail when it is needed.
class RequestManager : public Engine::Component {
public:
    /// Queues a request, which is sent in a later update.
    void PushRequest(RequestParameter request);

    /// True from the moment a request is pushed until its caller has been answered.
    bool IsBusy() const {
        return !_requestQueue.empty() || !_patientQueue.empty() || !_responseQueue.empty() ||
               _sending.IsPending() || _decoding.IsPending();
    }

    /// Whether the last request found no connection, or nobody who answered in time. Another one would only
    /// keep the player waiting.
    bool IsLineGone() const { return _isLineGone; }

    /// Emits for each reply, whatever it says, before its caller gets it.
    Engine::Stream<> OnReply() const { return _onReply.AsStream(); }

protected:
    /// Caches see each reply in the order in which they were added, and must outlive the manager.
    void AddResponseCache(IResponseCache& cache) { _responseCacheList.push_back(&cache); }

    /// These two are called with the "result" of each reply. What they throw fails the request with
    /// `ParseCacheError`.
    virtual void OnParseResult(const Engine::JsonObject& result);
    virtual void OnLateParseResult(const Engine::JsonObject& result);

private:
    void Update() override;

    Engine::Task<> Send(RequestParameter request);
    Engine::Task<> Decode(RequestParameter request);
    /// Applies the keys that every reply may hold.
    Engine::Result<> ResponseHandling(RequestParameter& request);

    std::deque<RequestParameter> _requestQueue;
    /// The requests that give way.
    std::deque<RequestParameter> _patientQueue;
    /// Cancelled when the one that is being sent has to give way.
    Engine::CancelSource _lineIsNeeded;
    std::deque<RequestParameter> _responseQueue;
    std::vector<IResponseCache*> _responseCacheList;
    bool _isLineGone = false;
    Engine::Task<> _sending;
    Engine::Task<> _decoding;
    Engine::Subject<> _onReply;
};

}  // namespace Net

#pragma once

#include <string>
#include <string_view>

#include "engine/data/Json.h"
#include "engine/stream/Subject.h"

namespace Net {

/// Something that looks at the "result" of every reply, whatever the command. What it throws fails the
/// request with `ParseCacheError`.
class IResponseCache {
public:
    virtual ~IResponseCache() = default;

    virtual void Parse(const Engine::JsonObject& result) = 0;
    /// Called after every cache has parsed the reply.
    virtual void LateParse() {}
};

/// A cache that owns one key of "result".
class ResponseCacheBase : public IResponseCache {
public:
    void Parse(const Engine::JsonObject& result) override;

    /// Emits after each reply that had the key.
    Engine::Stream<> OnPaarseEnd() const { return _onParseEnd.AsStream(); }

    virtual std::string_view ResponseName() const = 0;

private:
    virtual void OnParse(const Engine::Json& value) = 0;

    Engine::Subject<> _onParseEnd;
};

/// How the keys that every reply may hold are read: a text as it is, null as empty, else the value's JSON.
std::string TextOf(const Engine::Json& value);

}  // namespace Net

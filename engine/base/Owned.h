#pragma once

#include <memory>

namespace Engine {

template <auto Free>
struct FreedBy {
    void operator()(auto* object) const { Free(object); }
};

/// Owns an object of a C library and ends it with that library's function: `Owned<BIO, BIO_free>`.
template <class T, auto Free>
using Owned = std::unique_ptr<T, FreedBy<Free>>;

}  // namespace Engine

#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

namespace Engine {

/// The container in which a bundle's files travel: "ZBDL", the format's version and the number of files, then
/// for each file its name and its content, each after its size. Numbers have 32 bits, lowest byte first.
class BundleArchive {
public:
    /// Packs the files into a container. The same files always give the same bytes.
    static Bytes Write(const std::map<std::string, Bytes>& files);

    /// Fails for anything but a whole container, whatever the bytes are. Any thread may call it.
    static Result<BundleArchive> Read(Bytes container);

    BundleArchive(BundleArchive&&) = default;

    /// The content of the file of that name, if there is one. It points into the archive.
    std::optional<ByteView> Find(std::string_view name) const;
    const std::map<std::string_view, ByteView>& Files() const { return _files; }

private:
    explicit BundleArchive(Bytes container) : _container(std::move(container)) {}

    Bytes _container;
    std::map<std::string_view, ByteView> _files;
};

}  // namespace Engine

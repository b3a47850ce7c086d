#pragma once

#include "engine/content/ObjectFile.h"
#include "engine/object/Object.h"

namespace Engine {

/// A ".template" file: one object with its descendants, of which any number of instances can be made. An
/// instance has woken when it is returned. Mistakes in the file throw `ContentError`.
class Template final : public ObjectFile {
public:
    using ObjectFile::ObjectFile;

    /// Makes an instance as the last child of `parent`.
    Object& Instantiate(Object& parent) const;
    /// Makes an instance as a root of the top scene.
    Object& Instantiate() const;

    /// An instance of the resource template at `path`, as a root. Throws `FileLoadError` when there is none.
    static Object& InstantiateResource(std::string_view path);
};

}  // namespace Engine

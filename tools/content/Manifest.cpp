/*
 * Reads the manifest's YAML into its list of imports, with the file's path passed to the parser.
 */
#include "content/Manifest.h"

#include "engine/base/Files.h"

namespace ContentTool {

using namespace Engine;

void Manifest::Import::Describe(Fields& fields) {
    fields.Required("resource", resource);
    fields.Optional("file", file);
    fields.Optional("setting", setting);
    // Both sides are equal when both fields are given or both are missing, so one test catches
    // either mistake.
    if (file.empty() == setting.empty()) fields.Fail("file", "give either a file or a setting");
}

void Manifest::Describe(Fields& fields) {
    fields.Optional("imports", imports);
}

Manifest Manifest::Read(const std::filesystem::path& file) {
    return FieldValue{Node::Parse(AsText(*Files::Read(file)), file.string()), {}}.As<Manifest>();
}

}  // namespace ContentTool

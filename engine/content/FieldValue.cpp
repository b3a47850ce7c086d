/*
 * Turns the text of a node into a typed value or throws an error at that node. Into and As pick
 * the ReadField overload, and values inside lists and records pass through Inner, which hands on
 * the scope. That scope decides where object paths begin and which store asset paths are looked up
 * in.
 */
#include "engine/content/FieldValue.h"

#include <unicode/utf8.h>

#include <algorithm>

#include "engine/base/TypeName.h"
#include "engine/content/AssetStore.h"

namespace Engine {
namespace {

// Two objects of the same name are an error, because the path would be ambiguous. No match gives
// null, so that ToObject can report the whole path.
Object* Step(const FieldValue& value, const std::vector<Object*>& candidates, std::string_view name) {
    const auto named = [name](const Object* object) { return object->Name() == name; };
    if (std::ranges::count_if(candidates, named) > 1) {
        value.node.Fail("more than one object is named '" + std::string(name) + "'");
    }
    const auto found = std::ranges::find_if(candidates, named);
    return found == candidates.end() ? nullptr : *found;
}

Object* Follow(const FieldValue& value, std::string_view path) {
    const FieldScope& scope = value.scope;
    // In a scene file the way begins above the roots, where there is no object.
    Object* at = path.starts_with('.') ? scope.self : scope.templateRoot;
    for (const std::string_view step : Split(path, '/')) {
        // Skipping empty steps lets "/" stand for the template's root itself.
        if (step.empty() || step == ".") continue;
        if (step == "..") {
            if (!at) return nullptr;
            // If this leads above a root in a scene, the next name is looked up among the scene's
            // roots. From "Canvas/Button", the path "../Icon" goes up to Canvas and then down to
            // its child Icon.
            at = at->Parent();
            continue;
        }
        if (!at && !scope.sceneRoots) return nullptr;
        at = Step(value, at ? at->Children() : *scope.sceneRoots, step);
        if (!at) return nullptr;
    }
    return at;
}

}  // namespace

Object& FieldValue::ToObject() const {
    Object* object = Follow(*this, node.Text());
    if (!object) node.Fail("there is no object '" + node.Text() + "'");
    return *object;
}

std::shared_ptr<Asset> FieldValue::ToAsset() const {
    // Without a store in the scope, each path fails just like one that is not found.
    std::shared_ptr<Asset> asset = scope.store ? scope.store->Resolve(node.Text()) : nullptr;
    if (!asset) node.Fail("there is no asset '" + node.Text() + "'");
    return asset;
}

void FieldValue::FailAsNo(std::string_view expected) const {
    node.Fail(fmt::format("{} is no {}", node.IsScalar() ? "'" + node.Text() + "'" : "this", expected));
}

void FieldValue::FailAsNo(const std::type_info& expected) const {
    FailAsNo(TypeName(expected));
}

void ReadField(const FieldValue& value, bool& flag) {
    flag = value.node.Text() == "true";
    if (!flag && value.node.Text() != "false") value.FailAsNo("flag (true or false)");
}

void ReadField(const FieldValue& value, std::string& text) {
    text = value.node.Text();
}

void ReadField(const FieldValue& value, char32_t& character) {
    const ByteView text = AsBytes(value.node.Text());
    std::size_t end = 0;
    // Stays negative for an empty text, and U8_NEXT makes it negative for malformed UTF-8. `end`
    // counts the bytes consumed: "ab" stops at 1 of 2 and is refused, while a two-byte letter
    // reaches 2 of 2.
    UChar32 first = -1;
    if (!text.empty()) U8_NEXT(text.data(), end, text.size(), first);
    if (first < 0 || end != text.size()) value.FailAsNo("single character");
    character = first;
}

void ReadField(const FieldValue& value, Vector2& vector) {
    const auto numbers =
        value.node.IsScalar() ? std::vector(2, value.As<float>()) : value.As<std::vector<float>>();
    if (numbers.size() != 2) value.FailAsNo("pair [x, y]");
    vector = {numbers[0], numbers[1]};
}

void ReadField(const FieldValue& value, Color& color) {
    // The colour in the pair is read by this same overload, so it may take either form.
    if (value.node.IsList() && value.node.Items().size() == 2) {
        const std::vector<Node>& pair = value.node.Items();
        color = value.Inner(pair[0]).As<Color>().WithAlpha(value.Inner(pair[1]).As<float>());
        return;
    }
    const std::optional<Color> parsed = ParseColor(value.node.Text());
    if (!parsed) value.FailAsNo("colour (\"#RRGGBB\" or \"#RRGGBBAA\")");
    color = *parsed;
}

void ReadField(const FieldValue& value, Node& node) {
    node = value.node;
}

}  // namespace Engine

/*
 * Reads three values from the key chain on each load, under key names that the asset's data may
 * replace.
 */
#include "scenes/entry/widgets/KeyChainProfile.h"

#include "core/device/KeyChain.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<KeyChainProfile> registration;
}

void KeyChainProfile::Describe(Fields& fields) {
    fields.Optional("applicationAccountKey", _applicationAccountKey);
    fields.Optional("editorAccountKey", _editorAccountKey);
    fields.Optional("editorPasswordKey", _editorPasswordKey);
}

void KeyChainProfile::Reset() {
    // A missing entry becomes an empty string. For the editor account this makes IsValidAccount
    // false.
    ApplicationAccount = KeyChain::Get(_applicationAccountKey).value_or("");
    EditorAccount = KeyChain::Get(_editorAccountKey).value_or("");
    EditorPassword = KeyChain::Get(_editorPasswordKey).value_or("");
}

}  // namespace Zentile

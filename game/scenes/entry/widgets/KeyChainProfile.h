#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace Zentile {

/// What the previous game left in the device's key chain, which a registration passes on: a data asset that
/// names the keys. The values are empty where the device has no key chain.
class KeyChainProfile final : public Engine::Asset {
public:
    std::string ApplicationAccount;
    std::string EditorAccount;
    std::string EditorPassword;

    bool IsValidAccount() const { return !EditorAccount.empty(); }
    /// Reads the three values again, as happens when the asset is loaded.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void Loaded() override { Reset(); }

    std::string _applicationAccountKey = "ApplicationUniqueID";
    std::string _editorAccountKey = "EditorUniqueID";
    std::string _editorPasswordKey = "EditorPassword";
};

}  // namespace Zentile

/*
 * Measures two costs of the bundle system as ratios to plain baselines, so that each figure
 * relates to what the same machine needs for the bare work. One compares the bundle cipher with
 * OpenSSL's counter mode, the other the validator with a sequential loop over the same files. Both
 * set up their data before the measured lambdas, which keeps packing and random bytes out of the
 * timings.
 */
#include <openssl/evp.h>

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "assets/download/AssetValidator.h"
#include "content/BundlePacker.h"
#include "engine/base/Files.h"
#include "engine/base/Owned.h"
#include "engine/testing/Measurement.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;
using namespace Engine::Testing;

/// 8 MB in place, the key's derivation included, over the crypto library's own counter mode.
double Decipher() {
    Bytes file = Crypto::RandomBytes(8 << 20);
    const Bytes key = Crypto::RandomBytes(16);
    const auto counterMode = [&] {
        const Owned<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free> context(EVP_CIPHER_CTX_new());
        int written = 0;
        EVP_EncryptInit_ex(context.get(), EVP_aes_128_ctr(), nullptr, key.data(), key.data());
        EVP_EncryptUpdate(context.get(), file.data(), &written, file.data(), static_cast<int>(file.size()));
    };
    return RatioOf([&] { AssetBundleCryptoStream("scene_game", "scene_game").Cipher(file); }, counterMode,
                   101);
}

/// 500 bundles of 20 to 520 kB that have no token, over reading and hashing them one after another.
double Validate() {
    TestApplication app;
    const TemporaryFolder folder;
    std::vector<ContentTool::BundleSource> sources;
    // The sizes run from 20,000 to 519,000 bytes of noise, about 135 MB together, so one round
    // covers small and large files alike.
    for (int index = 0; index < 500; ++index)
        sources.push_back({std::to_string(index), {{"noise", Crypto::RandomBytes(20'000 + 1000 * index)}}});
    ContentTool::WriteFolder(folder.Path(), ContentTool::PackBundles(std::move(sources)));
    AssetPathResolver resolver(folder.Path());
    resolver.Reload(folder / ContentTool::kCatalogFileName);

    AssetValidator validator(folder / "validation.json");
    const auto validate = [&] {
        // Tokens left from the round before would spare the validator the hashing that is to be
        // measured.
        validator.Clear();
        // A round that fails or leaves the last bundle unvalidated throws, since it would
        // otherwise pass for a quick one.
        if (!app.Await(validator.Reload(resolver, 64)) || validator.Check(*resolver.AssetBundles().back()))
            throw Error("the bundles were not validated");
    };
    const auto hash = [&] {
        for (const CatalogEntry& bundle : resolver.AssetBundles())
            Crypto::Sha1(*Files::Read(resolver.ResolveRuntimePath(*bundle)));
    };
    return RatioOf(validate, hash, 9);
}

const Measurement decipher{"bundle.decipher", "ratio", Decipher};
const Measurement validate{"bundle.validate", "ratio", Validate};

}  // namespace
}  // namespace Baskel

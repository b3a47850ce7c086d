/*
 * Shows the form on a plain request and, on a post, trades a name and passphrase for a short-lived
 * code in a link back to the game. Answer checks the form of both values before IssueCode touches
 * the store, and an empty code between the two means refusal. The store receives digests of
 * passphrase and code, while the plain code goes into the reply.
 */
#include "server/web/LinkPage.h"

#include <fmt/core.h>

#include "engine/base/Files.h"
#include "engine/base/Utf8.h"
#include "server/Search.h"
#include "server/Secrets.h"
#include "server/rules/Names.h"

using namespace Engine;

namespace Server {
namespace {

/// A code goes to the game and nowhere else, whatever address the query names.
constexpr const char* kRedirect = "com.varnex.android.zentile.varnexid://varnexid?code=";
constexpr Seconds kCodeLife = 10 * kMinute;
constexpr std::size_t kLongestName = 64;
constexpr std::size_t kShortestPassphrase = 8;

/// The name without the blanks at its ends. A keyboard leaves one behind a word that it has suggested.
std::string WithoutOuterBlanks(const std::string& name) {
    constexpr std::u32string_view kBlanks = U" \u3000";
    // Decoded, the wide blank is one letter instead of three bytes. In " Ann " first is 1 and the
    // last letter is at 3, so 3 + 1 - 1 = 3 letters stay.
    const std::u32string letters = Utf8::Decode(name);
    const std::size_t first = letters.find_first_not_of(kBlanks);
    return Utf8::Encode(letters.substr(first, letters.find_last_not_of(kBlanks) + 1 - first));
}

}  // namespace

LinkPage::LinkPage(const std::filesystem::path& contentFolder, Store& store, const Clock& clock)
    : _form(AsText(*Files::Read(contentFolder / "service/pages/link.html"))),
      _refusal(AsText(*Files::Read(contentFolder / "service/pages/link_refused.html"))),
      _return(AsText(*Files::Read(contentFolder / "service/pages/link_return.html"))),
      _store(store),
      _clock(clock) {}

WebReply LinkPage::Answer(const WebRequest& request) const {
    if (!request.isPost) return {.contentType = WebReply::kPage, .body = _form};
    const std::string name = ValueIn(request.fields, "name");
    const std::string passphrase = ValueIn(request.fields, "passphrase");
    const bool isWellFormed = IsName(name, kLongestName) && passphrase.size() >= kShortestPassphrase;
    const std::string code = isWellFormed ? IssueCode(name, passphrase) : "";
    if (code.empty()) return {.status = 403, .contentType = WebReply::kPage, .body = _refusal};
    // The pattern is read at run time, hence fmt::runtime; a literal brace in that page must be
    // doubled.
    return {.contentType = WebReply::kPage, .body = fmt::format(fmt::runtime(_return), kRedirect + code)};
}

std::string LinkPage::IssueCode(const std::string& name, const std::string& passphrase) const {
    std::string code;
    _store.Change([&](World& world) {
        const std::string trimmed = WithoutOuterBlanks(name);
        // The name as typed goes first, so an identity stored with outer blanks is still found.
        Identity* identity = FindById(world.identities, name);
        if (!identity) identity = FindById(world.identities, trimmed);
        const std::string salt = identity ? identity->salt : Secrets::NewToken();
        const std::string digest = Secrets::SlowDigest(passphrase, salt);
        if (!identity) identity = &world.identities.emplace_back(Identity{trimmed, salt, digest});
        // A new identity has just been given this digest and passes; a wrong passphrase for a
        // known one leaves the code empty.
        if (identity->passphraseDigest != digest) return;
        code = Secrets::NewToken();
        identity->codeDigest = Secrets::Digest(code);
        identity->codeExpiresAt = _clock.UtcNow().UnixSeconds() + kCodeLife;
    });
    return code;
}

}  // namespace Server

#pragma once

#include <filesystem>

#include "engine/time/Clock.h"
#include "server/state/Store.h"
#include "server/web/HttpsServer.h"

namespace Server {

/// The sign-in page of the ID service, through which an account is linked and taken over. It asks for a name
/// and a passphrase, makes an identity of a name that is new, and shows the address that leads back to the
/// game with a code for that identity. A desktop's browser cannot follow that address, so the player hands it
/// over.
class LinkPage {
public:
    LinkPage(const std::filesystem::path& contentFolder, Store& store, const Engine::Clock& clock);

    WebReply Answer(const WebRequest& request) const;

private:
    /// A new code for the identity of that name; empty when the passphrase is wrong.
    std::string IssueCode(const std::string& name, const std::string& passphrase) const;

    std::string _form;
    std::string _refusal;
    /// The pattern of the page that leads back to the game: {0} is the address.
    std::string _return;
    Store& _store;
    const Engine::Clock& _clock;
};

}  // namespace Server

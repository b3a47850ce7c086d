/*
 * Tells the game which addresses to use and which policies the player must agree to again. These
 * commands are open to anybody, so they must not touch `call.Me()`; they answer from the site, the
 * game data and the request alone.
 */
#include "server/commands/Commands.h"

namespace Server {
namespace {

Json GetServerURL(const Call& call) {
    const Site& site = call.site;
    return {{"server_url",
             {{"env", "local"},
              {"api", site.At(Site::kCommandPath)},
              {"asset", site.At(Site::kBundlesPath)},
              {"store", site.Page("about.html")},
              {"ad_mob_status", false},
              {"terms_content", site.Page("terms.html")},
              {"terms_personal", site.Page("privacy.html")},
              {"terms_stone", site.Page("currency.html")},
              {"terms_shikin", site.Page("currency.html")},
              {"terms_tokushoho", site.Page("currency.html")},
              {"terms_license", site.Page("license.html")},
              {"terms_ban", site.Page("ban.php")},
              {"terms_ad", site.Page("use_of_advertisement_service.html")},
              {"terms_lab", site.Page("lab.html")},
              {"support", site.Page("support.html")},
              {"varnex_info", site.Page("about.html")},
              {"plimvaro", site.Page("listen.html")}}}};
}

Json GetServerRevision(const Call&) {
    return {{"revision", "local"}};
}

/// Consent is the game's to keep: it tells the revisions agreed to, and learns which of them are out of date.
Json CheckUsePolicy(const Call& call) {
    const std::vector<int> kinds = call.params.Ints("check_kind"), agreed = call.params.Ints("check_rev");
    // The two lists are read in pairs by position, so a shorter second list would be read past its
    // end.
    Require(kinds.size() == agreed.size(), Refusals::kMalformed);
    std::vector<int> neededKinds, neededRevisions;
    // A policy's kind is its place in `policyRevisions`, counted from 1, so reordering that list
    // changes what a kind means.
    for (int kind = 1; const int revision : call.master.policyRevisions) {
        // The count goes up inside the search, so it also advances when the policy is skipped. For
        // revisions 3 and 5, a game that sends kinds 2, 1 with agreed 4, 3 needs only kind 2 at
        // revision 5.
        const auto asked = std::ranges::find(kinds, kind++);
        if (asked == kinds.end() || agreed[asked - kinds.begin()] >= revision) continue;
        neededKinds.push_back(*asked);
        neededRevisions.push_back(revision);
    }
    return {{"policy", {{"need_kind", neededKinds}, {"need_rev", neededRevisions}}}};
}

}  // namespace

Commands ServiceCommands() {
    return {
        {"data.GetServerURL", GetServerURL, Access::Anybody},
        {"debug.data.GetServerRevision", GetServerRevision, Access::Anybody},
        {"policy.CheckUsePolicy", CheckUsePolicy, Access::Anybody},
    };
}

}  // namespace Server

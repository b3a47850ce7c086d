/*
 * Turns the world into JSON text and back, with conversions that the macros generate for each
 * stored type. Writing and reading share one list of fields per type, so a field new to a struct
 * has to join its list here.
 */
#include "server/state/WorldText.h"

#include <nlohmann/json.hpp>

namespace Server {

#define STORED NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT
// Shared because the list of LabChart has to name the fields inherited from Chart too.
#define CHART_FIELDS                                                                                   \
    id, song, kind, level, stamina, hasHolds, pattern, title, comment, author, authorName, isQuotable, \
        uploadedAt

// A field left out of its list is back at its default after the next start. Maps with int keys
// become lists of pairs: 10 of item 3 are stored as [[3,10]].
STORED(ItemCount, item, count)
STORED(Chart, CHART_FIELDS)
STORED(LabChart, CHART_FIELDS, downloads, likes, plays, votes)
STORED(Stamina, points, updatedAt)
STORED(OpenPlay, id, chart, mode, room, price)
STORED(Play, id, chart, song, basicScore, bonusScore, rating, combo, isClear, isFullCombo, playedAt)
STORED(Present, id, title, description, content, expiresAt, receivedAt)
STORED(MissionProgress, count, day, isReceived)
STORED(TutorialStep, step, kind, value)
STORED(Acquaintance, id, since, isNew)
STORED(Seat, room, song, band, chart, isForFriends, roomOpenedAt)
STORED(Receipt, request, result)
STORED(AdvertBonuses, day, counts, rewardablePlay)
STORED(Player, id, name, registeredAt, signedInAt, tokenDigest, sessionDigest, deviceDigest, transfers,
       receipts, level, experience, stamina, items, exchangesMade, packs, packDates, wonCharts, myList,
       musicPlayerUntil, openPlay, seat, plays, wasAskedForReview, settings, matchingSettings, tutorial,
       readNews, readMessages, presents, missions, changedMissionTabs, festivals, loginDays, lastLoginDay,
       loginStamps, advertBonuses, friends, applicants)
STORED(Identity, id, salt, passphraseDigest, player, codeDigest, codeExpiresAt)
STORED(World, players, lab, identities)

std::string WorldText::Write(const World& world) {
    return nlohmann::json(world).dump(1);
}

// Text that is no JSON and a field of the wrong type both end as a Failure, never as half a world.
Engine::Result<World> WorldText::Read(std::string_view text) try {
    return nlohmann::json::parse(text).get<World>();
} catch (const nlohmann::json::exception& error) {
    return Engine::Failure{error.what()};
}

}  // namespace Server

#pragma once

#include "records/songs/EditDrafts.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The rig with what the Lab's tests do again and again.
class LabRig : public SceneRig {
public:
    /// The titles of charts by the service's resident authors, all among the newest.
    static constexpr const char* kQuotable = "朝露のワルツ";
    static constexpr const char* kUnquotable = "こもれび全力疾走";
    static constexpr const char* kOfLockedSong = "ほうき星を追って";

    void OpenLab() { Open(Request::LabCommand{}); }
    void OpenTab(std::string_view tab) { Tap("Canvas/Tabs/" + std::string(tab)); }

    /// Stores the song's advance chart as a draft.
    SerializableGuid SaveDraft(int music, std::optional<std::string> cited = {});
    /// Publishes the song's advance chart for whoever is signed in, and gives its id.
    std::string Publish(int music, std::string title, std::string comment = {});
    std::string IdOf(std::string_view title);

    /// Replaces the service's song table by one in which that song is hidden.
    void HideSong(int music);

    /// The titles of the chart rows that exist below the object, from the top down.
    static std::vector<std::string> ChartsIn(std::string_view path);

    /// Whether no lock is held and nothing has the focus.
    static bool IsAtRest();

private:
    std::shared_ptr<const FumenData> AdvanceChart(int music);
};

}  // namespace Zentile::Testing

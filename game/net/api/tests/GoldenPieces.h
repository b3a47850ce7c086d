#pragma once

#include "core/util/SerializableGuid.h"
#include "net/api/tests/GoldenCase.h"

/// JSON that the cases of several groups share. What a piece becomes when it is read has its name with
/// "Read".
namespace Zentile::GameRequest::Golden {

/// One GUID, as a careless server might send it and in its standard form.
inline const std::string kLooseGuid = R"("0F8FAD5BD9CB469FA16570867728950E")";
inline const std::string kGuid = R"("0f8fad5b-d9cb-469f-a165-70867728950e")";
/// The standard form of what is no GUID.
inline const std::string kZeroGuid = R"("00000000-0000-0000-0000-000000000000")";

inline SerializableGuid Session() {
    return SerializableGuid("0F8FAD5BD9CB469FA16570867728950E");
}

/// The keys by which the Lab and an unfinished play describe a chart.
inline const std::string kChart = R"("fumen_id": "AB-not-canonical", "music_id": 7, "player_id": "P2",
                                     "user_name": "Ren", "level": 105, "music_type": 102,
                                     "fumen_name": "T", "comment": "C", "upload_date": 1001,
                                     "copy_permit_flag": 1, "sort": 4, "long_notes_flg": 1,
                                     "use_stamina": 5, "seq_kind": 2)";
inline const std::string kChartRead = R"("Identifier": "AB-not-canonical", "Music": 7, "Author": "P2",
                                         "AuthorName": "Ren", "Level": "105/10", "Kind": 102, "Title": "T",
                                         "Comment": "C", "UploadDate": "@1001", "Quatable": true,
                                         "DisplayPriority": 4, "HasHoldNotes": true, "Stamina": 5,
                                         "Attribute": 2)";

/// Adds the rules of the keys in `kChart`.
inline Rules WithChartFlags(Rules rules) {
    rules.insert({{"copy_permit_flag", TrueUnlessZero}, {"long_notes_flg", TrueIfOne}});
    return rules;
}

/// The notes of a chart: a tap, a hold and a tempo, and a beat after the end.
inline const std::string kChartText =
    R"("0,MEASURE,0\n10,TEMPO,400000\n300,PLAY,5\n600,LONG,25712\n900,END,0\n1200,HAKU,0")";

}  // namespace Zentile::GameRequest::Golden

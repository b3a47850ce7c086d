#pragma once

#include <string>

#include "core/model/FumenKind.h"
#include "core/model/Record.h"
#include "core/model/player/UserIdentifier.h"
#include "core/util/Fraction.h"
#include "engine/base/EnumNames.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// The class of a player's chart by the patterns in it, shown as a mark on its card.
enum class FumenAttribute { None = 0, ThumbPattern = 1, TechnicalPattern = 2, InvalidPattern = 3 };

inline std::span<const Engine::EnumName<FumenAttribute>> NamesOf(FumenAttribute) {
    using enum FumenAttribute;
    static constexpr Engine::EnumName<FumenAttribute> kNames[] = {{None, "None"},
                                                                  {ThumbPattern, "ThumbPattern"},
                                                                  {TechnicalPattern, "TechnicalPattern"},
                                                                  {InvalidPattern, "InvalidPattern"}};
    return kNames;
}

/// What is known of a chart, official or made by a player, apart from its notes.
struct FumenSpecification {
    std::string Identifier;  ///< The chart's id, a GUID.
    int Music = 0;
    Fraction Level;  ///< The chart's level in tenths, unreduced: 9.5 is 95/10.
    UserIdentifier Author;
    std::string AuthorName;
    bool Quatable = false;  ///< Whether others may base their charts on this one.
    std::string Comment;
    bool HasHoldNotes = false;
    FumenKind Kind{};
    std::string Title;
    int Stamina = 0;  ///< The points of stamina that one play costs.
    int DisplayPriority = 0;
    FumenAttribute Attribute{};
    Engine::DateTime UploadDate;
    Engine::DateTime RegistDate;  ///< When the player added it to their list in the Lab.

    static Record<FumenSpecification> Default() { return DefaultRecord<FumenSpecification>(); }
};

/// The official base chart of a song, on which players build theirs.
struct EditSourceSpecification {
    std::string Identifier;
    int Music = 0;
    FumenKind Kind{};

    static Record<EditSourceSpecification> Default() { return DefaultRecord<EditSourceSpecification>(); }
};

namespace FumenSpecSupport {

/// Only its author may delete a chart from the Lab.
inline bool IsAllowedDeletingBy(const Record<FumenSpecification>& fumen, const UserIdentifier& player) {
    return IdentifiableExtend::IsValid(fumen) && fumen->Author == player;
}

}  // namespace FumenSpecSupport
}  // namespace Zentile

#pragma once

#include <array>

#include "net/Policy.h"
#include "net/account/SerializableFile.h"

namespace Net {

/// The revision of each policy that the player has agreed to. The file is read at the first use; one that is
/// missing or damaged is written anew with no agreement, so the server asks for all again.
class PolicyAgreeFile final : public SerializableFile {
public:
    static constexpr int kNeverAgreed = -1;
    /// One revision for each policy, in the order of `Policy`.
    using Revisions = std::array<int, 9>;

    static const PolicyAgreeFile& Instance();

    /// The revision that the player has agreed to; `kNeverAgreed` when there is none, and for a value that is
    /// no policy.
    static int Get(Policy policy);

    static int Contents() { return Get(Policy::Contents); }
    static int Stone() { return Get(Policy::Stone); }
    static int Privacy() { return Get(Policy::Privacy); }
    static int SpecifiedCommercialTransactionPolicy() { return Get(Policy::SpecifiedCommercialTransaction); }
    static int FundSettlement() { return Get(Policy::FundSettlement); }
    static int Advertise() { return Get(Policy::Advertise); }
    static int License() { return Get(Policy::License); }
    static int Forbidden() { return Get(Policy::Forbidden); }
    static int ShareService() { return Get(Policy::ShareService); }

    /// Replaces all revisions and saves them. They hold for this run even when the file cannot be written.
    static Engine::Result<> Reset(const Revisions& revisions);

    static std::filesystem::path Path();

private:
    struct Current;

    PolicyAgreeFile() { _revisions.fill(kNeverAgreed); }

    Engine::Json WriteFields() const override;
    void ReadFields(const Engine::Json& object) override;

    Revisions _revisions;
};

}  // namespace Net

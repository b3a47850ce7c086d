/*
 * Rewrites a text by filling in the variables of a table from the scene data. Wake installs the
 * rewriter, and Preprocess then receives the text and returns the filled one.
 */
#include "engine/content/Registration.h"
#include "ui/text/TextRewriter.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Fills each "[Variable]" of the text beside it with this platform's wording. No scene places it yet.
class PlatformLocalizeFormatter final : public TextRewriter {
public:
    void Describe(Fields& fields) override { fields.Optional("table", _table); }

    std::optional<std::string> Preprocess(std::string text) override {
        // The records work on the same string in table order, so each one sees what the earlier
        // ones have put in.
        for (const Record& record : _table) FillPlaceholder(text, record.Variable, record.Text());
        return text;
    }

private:
    struct Record {
        std::string Variable;
        std::string AndroidText;
        std::string iOSText;

        // The wording that replaces the variable is the record's AndroidText.
        const std::string& Text() const { return AndroidText; }

        void Describe(Fields& fields) {
            fields.Required("Variable", Variable);
            fields.Optional("AndroidText", AndroidText);
            fields.Optional("iOSText", iOSText);
        }
    };

    void Wake() override { Install(); }

    std::vector<Record> _table;
};

const Registration<PlatformLocalizeFormatter> registration;

}  // namespace
}  // namespace Zentile

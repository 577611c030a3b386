/*
 * Converts the save between its stored form and named texts, and compares two such documents.
 * Decoding goes from Base64 to BSON to texts, and encoding goes back the same way; the JSON inside
 * a text is parsed only when a part is read or a loss is looked for. An element that is no text is
 * kept as an empty optional, so that it can be told from a missing one.
 */
#include "mainbase/save/savedocument.h"

#include <openssl/evp.h>

#include <nlohmann/json.hpp>

#include "mainbase/save/bson.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

using runtime::Json;

namespace {

unsigned char* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string toBase64(std::string bytes) {
    // Every three bytes begun take four characters: 4 bytes give (4 + 2) / 3 * 4 = 8. The library
    // also writes a closing zero, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(bytesOf(text), bytesOf(bytes), int(bytes.size()));
    return text;
}

std::string fromBase64(std::string text) {
    std::erase_if(text, [](unsigned char c) { return std::isspace(c); });
    // The library takes a '=' for a zero wherever it stands, and counts those at the end as bytes.
    auto end = std::min(text.find('='), text.size());
    // Counts from the first '=' to the end. "QUI=" has a padding of 1, decodes to 3 bytes and is
    // cut to 2; "QU=I" has a padding of 2 but does not end in '=', so it is refused.
    auto padding = text.size() - end;
    bool isWellPadded = text.size() % 4 == 0 && padding <= 2 && (padding == 0 || text.back() == '=');
    std::string bytes(text.size() / 4 * 3, '\0');
    if (!isWellPadded ||
        EVP_DecodeBlock(bytesOf(bytes), bytesOf(text), int(text.size())) != std::ssize(bytes))
        throw SaveFormatException("The save is no Base64 text.");
    bytes.resize(bytes.size() - padding);
    return bytes;
}

Json parseOrDiscard(const std::string& text) {
    return Json::parse(text, nullptr, /*allow_exceptions=*/false);
}

// A null or an empty list holds nothing that could be lost.
bool isLost(const Json& stored, const Json& kept) {
    // Numbers are compared before the types, since JSON keeps 3 and 3.0 as different types. A
    // changed number is no loss.
    if (stored.empty() || (stored.is_number() && kept.is_number())) return false;
    // The size check also protects the comparison below, which reads as many rows from `kept` as
    // `stored` has. [1,2,3] against [1,2] is a loss, the reverse is not.
    if (stored.type() != kept.type() || (stored.is_array() && stored.size() > kept.size())) return true;
    if (stored.is_array())
        return !std::equal(stored.begin(), stored.end(), kept.begin(), std::not_fn(isLost));
    // A member that is gone is compared as null, so it counts as lost unless it was null or an
    // empty list or object itself.
    if (stored.is_object())
        for (auto& [key, member] : stored.items())
            if (isLost(member, kept.value(key, Json()))) return true;
    return false;
}

}

SaveDocument SaveDocument::decode(std::string_view stored) {
    SaveDocument document;
    Bson::forEachElement(fromBase64(std::string(stored)), [&](std::string_view name, auto& text) {
        document._texts.set(std::string(name), text ? std::optional<std::string>(*text) : std::nullopt);
    });
    return document;
}

std::string SaveDocument::encode() const {
    auto elements = Json::object();
    // An empty text and an element of another type are both written as a BSON null.
    for (auto [name, text] : _texts) elements[name] = text && !text->empty() ? Json(*text) : Json();
    std::string bytes;
    Json::to_bson(elements, bytes);
    return toBase64(std::move(bytes));
}

const std::string& SaveDocument::text(std::string_view name) const {
    auto* text = _texts.find(name);
    if (!text || !*text) throw SerializationException(formatText("The save has no text \"{0}\".", name));
    return **text;
}

void SaveDocument::readEntries(std::string_view name,
                               const std::function<void(const SerializationInfo&)>& read) const {
    // Without a call of `read` the caller's record stays null, which is how a missing element, an
    // empty text and a JSON "null" all come to mean "no record".
    if (!has(name) || text(name).empty()) return;
    auto json = parseOrDiscard(text(name));
    if (json.is_discarded())
        throw SerializationException(formatText("\"{0}\" of the save is no JSON.", name));
    if (!json.is_null()) read(SerializationInfo(json, std::string(name)));
}

bool SaveDocument::losesContentIn(const SaveDocument& rewritten) const {
    for (auto [name, kept] : rewritten._texts) {
        auto* stored = _texts.find(name);
        if (!stored || *stored == kept || *stored == "") continue;
        // An element of another type that is now a text counts as lost. So does a stored text that
        // is no JSON, because a discarded parse has a type of its own and differs from whatever
        // valid JSON replaced it.
        if (!*stored || isLost(parseOrDiscard(**stored), parseOrDiscard(*kept))) return true;
    }
    return false;
}

}

/*
 * Hashes a tutorial step's key and turns it into text and back.
 */
#include "data/older/tutorialinfo.h"

#include "core/pair.h"
#include "data/table/infoutil.h"

namespace ZephGameEngine {

std::size_t TutorialInfoKey::hash() const { return ZephEngine::Pair{type, id}.hash(); }
std::string TutorialInfoKey::toText() const { return InfoUtil::genKey(type, id); }

std::optional<TutorialInfoKey> TutorialInfoKey::fromText(std::string_view text) {
    auto parts = InfoUtil::splitKey(text);
    // Further parts are not refused but dropped: only the first two make the key.
    if (parts.size() < 2) return std::nullopt;
    return TutorialInfoKey{parts[0], parts[1]};
}

}

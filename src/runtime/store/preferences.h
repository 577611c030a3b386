#pragma once
// Texts by key that outlast the run: the player's progress and settings.
//
// They live in one file, which `save` replaces as a whole, so that a process killed at any moment leaves the
// old state or the new one. It ends with a checksum; a file that does not fit its own is set aside under
// another name, and the store starts empty.
#include <atomic>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "basics/orderedmap.h"

namespace runtime {

class Preferences {
public:
    // The game's own. Until the program that starts the game opens its file, it keeps texts in memory only.
    static Preferences& get();

    // Takes over what the file holds, and saves there from now on. Throws for a file that can neither be read
    // nor set aside, since a later save would replace it.
    void open(std::filesystem::path file);

    std::string text(std::string_view key) const;  // empty when there is none
    bool has(std::string_view key) const { return _texts.contains(key); }
    void setText(std::string_view key, std::string text);
    void deleteKey(std::string_view key);

    // False when the file could not be written, which is logged; the old one is still there then.
    bool save();

private:
    void syncSoon();
    std::filesystem::path _file;
    std::string _bytes;  // of the last save; its memory serves the next one
    OrderedMap<std::string, std::string> _texts;
    std::shared_ptr<std::atomic<bool>> _syncWaits = std::make_shared<std::atomic<bool>>();
};

}

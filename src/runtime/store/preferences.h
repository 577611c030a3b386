#pragma once
// Texts by key that outlast the run: the player's progress and settings.
//
// They live in one file, which `save` replaces as a whole, so that a process killed at any moment leaves the
// old state or the new one. Only a loss of power can damage it, which the checksum at its end shows. A
// second file, NAME.safe, follows a second or so behind and is always whole. It takes the place of a first
// one that is missing or cannot be used; what is there of that is set aside under another name.
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "basics/orderedmap.h"

namespace runtime {

class SafeCopy;

class Preferences {
public:
    // The game's own. Until the program that starts the game opens its file, it keeps texts in memory only.
    static Preferences& get();

    // Takes over what the file holds, and saves there from now on. Throws where there is something that
    // cannot be used and nothing to take its place; both files then stay as they are, and nothing is saved.
    void open(std::filesystem::path file);

    const std::filesystem::path& file() const { return _file; }

    std::string text(std::string_view key) const;  // empty when there is none
    bool has(std::string_view key) const { return _texts.contains(key); }
    void setText(std::string_view key, std::string text);
    void deleteKey(std::string_view key);

    // False when the file could not be written, which is logged; the old one is still there then. False, too,
    // while the disk refuses the safe copy, which each save tries again.
    bool save();
    // The file or its safe copy holds what could not be used, or has come since `open`; neither is replaced.
    bool isUnread() const { return _isUnread; }
    // For who wants to go on without them: keeps both under other names, and saves from now on. Throws where
    // one cannot be moved, and still saves nothing then.
    void setUnreadAside();
    // Tries once more what the last save could not write, and waits until the disk holds it. For the end of
    // the game.
    void flush();

private:
    std::filesystem::path _file;
    std::string _bytes;  // of the last save; its memory serves the next one
    OrderedMap<std::string, std::string> _texts;
    std::shared_ptr<SafeCopy> _safeCopy;  // made by the first save
    bool _isUnread = false, _isSaveDue = false;
    bool _isNew = false;  // there was no file, and none has been written yet
};

}

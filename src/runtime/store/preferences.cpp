#include "runtime/store/preferences.h"

#include <cstring>
#include <optional>

#include "basics/log.h"
#include "runtime/store/files.h"
#include "runtime/store/safecopy.h"

namespace runtime {

namespace {

// The file: "preferences 1\n", for each text "KEY-LENGTH TEXT-LENGTH\n" key text "\n", and at the end the
// checksum of all that, as a line of its own.
constexpr std::string_view TITLE = "preferences 1\n";

// Eight bytes at a time, since the player's progress is saved often.
std::uint64_t checksum(std::string_view bytes) {
    std::uint64_t sum = bytes.size();
    for (; !bytes.empty(); bytes.remove_prefix(std::min<std::size_t>(8, bytes.size()))) {
        std::uint64_t word = 0;
        std::memcpy(&word, bytes.data(), std::min<std::size_t>(8, bytes.size()));
        sum = (sum ^ word) * 0x9E3779B97F4A7C15ull;
        sum ^= sum >> 32;
    }
    return sum;
}

std::string_view takeUntil(std::string_view& text, char end) {
    auto part = text.substr(0, text.find(end));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}

using Texts = OrderedMap<std::string, std::string>;

void write(const Texts& texts, std::string& file) {
    file = TITLE;
    for (auto [key, text] : texts) {
        file += std::to_string(key.size()) + ' ' + std::to_string(text.size()) + '\n';
        file += key;
        file += text;
        file += '\n';
    }
    file += std::to_string(checksum(file)) + '\n';
}

// None when the file is not whole.
std::optional<Texts> read(std::string_view file) {
    if (!file.starts_with(TITLE) || !file.ends_with('\n')) return std::nullopt;
    file.remove_suffix(1);
    auto lastLine = file.rfind('\n') + 1;
    if (parseNumber<std::uint64_t>(file.substr(lastLine)) != checksum(file.substr(0, lastLine)))
        return std::nullopt;
    file = file.substr(TITLE.size(), lastLine - TITLE.size());

    Texts texts;
    while (!file.empty()) {
        auto keySize = parseNumber<std::size_t>(takeUntil(file, ' '));
        auto textSize = parseNumber<std::size_t>(takeUntil(file, '\n'));
        if (!keySize || !textSize || *keySize >= file.size() || *textSize >= file.size() - *keySize)
            return std::nullopt;
        texts.set(std::string(file.substr(0, *keySize)), std::string(file.substr(*keySize, *textSize)));
        file.remove_prefix(*keySize + *textSize + 1);
    }
    return texts;
}

std::filesystem::path safeCopyOf(std::filesystem::path file) { return file += ".safe"; }

// A link that leads nowhere is there too: the drive with the save may be away for the moment.
bool isThere(const std::filesystem::path& file) {
    return std::filesystem::exists(std::filesystem::symlink_status(file));
}

void setAside(const std::filesystem::path& file) {
    std::filesystem::path other;
    int number = 0;
    do {
        other = file;
        other += formatText(".damaged{0}", ++number);
    } while (std::filesystem::exists(other));
    std::filesystem::rename(file, other);
    Log::error(formatText("{0} was set aside as {1}.", file.string(), other.filename().string()));
}

// What a file holds: nothing where it is missing, and the reason where it cannot be used.
struct Stored {
    std::optional<Texts> texts;
    std::exception_ptr fault;
};

Stored load(const std::filesystem::path& file) {
    Stored stored;
    try {
        if (!isThere(file)) return stored;
        stored.texts = read(readFile(file));
        if (!stored.texts) throw Exception(formatText("{0} is damaged.", file.string()));
    } catch (const std::exception&) {
        stored.fault = std::current_exception();
    }
    return stored;
}

}

Preferences& Preferences::get() {
    static auto& preferences = *new Preferences;
    return preferences;
}

void Preferences::open(std::filesystem::path file) {
    flush();
    _texts.clear();
    _isSaveDue = _isUnread = _isNew = false;
    _file = std::move(file);
    auto stored = load(_file);
    if (stored.texts) {
        _texts = std::move(*stored.texts);
        return;
    }
    auto copy = load(safeCopyOf(_file));
    if (!copy.texts) {
        auto fault = stored.fault ? stored.fault : copy.fault;
        _isNew = !fault;
        if (_isNew) return;
        _isUnread = true;
        std::rethrow_exception(fault);
    }
    if (stored.fault) {
        Log::exception(stored.fault);
        try {
            setAside(_file);
        } catch (const std::exception&) {  // no save can replace it then, and the player is told
            Log::caught("preferences");
        }
    }
    Log::error(formatText("The safe copy of {0} takes its place.", _file.string()));
    _texts = std::move(*copy.texts);
    save();
}

void Preferences::setUnreadAside() {
    for (auto& file : {_file, safeCopyOf(_file)})
        if (isThere(file)) setAside(file);
    _isUnread = false;
}

std::string Preferences::text(std::string_view key) const {
    auto* found = _texts.find(key);
    return found ? *found : std::string();
}

void Preferences::setText(std::string_view key, std::string text) {
    _texts.set(std::string(key), std::move(text));
}

void Preferences::deleteKey(std::string_view key) { _texts.remove(key); }

void Preferences::flush() {
    if (_isSaveDue) save();
    _safeCopy.reset();
}

bool Preferences::save() {
    if (_file.empty()) return true;
    _isSaveDue = true;
    try {
        // The drive with the save may have come only after the start.
        if (_isNew && (isThere(_file) || isThere(safeCopyOf(_file)))) _isUnread = true;
        if (_isUnread) throw Exception(_file.string() + " was not read, and is not replaced.");
        write(_texts, _bytes);
        writeFile(_file, _bytes);
        _isNew = false;
        if (!_safeCopy) _safeCopy = std::make_shared<SafeCopy>(safeCopyOf(_file));
        _isSaveDue = !_safeCopy->write(_bytes);
        return !_isSaveDue;
    } catch (...) {
        Log::caught("preferences");
        return false;
    }
}

}

#pragma once
// Work for several games at once: one game a process, as what its start sets up stays.
#include <cstdio>
#include <cstring>
#include <functional>
#include <string>
#include <vector>

namespace Tavik {

// Calls `work` for each index from 0 on in a process of its own, so many at a time, and returns what each has
// written to its file. Throws when one fails; what it says comes on the terminal.
std::vector<std::string> inProcesses(int count, int atOnce,
                                     const std::function<void(int index, std::FILE* result)>& work);

// The lines that one such process writes: for who needs something of the game before he sends others to play.
std::vector<std::string> linesOfAProcess(const std::function<void(std::FILE* result)>& work);

// The same with a list of plain structs for each.
template <class Note>
std::vector<std::vector<Note>> notesOfProcesses(int count, int atOnce,
                                                const std::function<std::vector<Note>(int index)>& work) {
    auto texts = inProcesses(count, atOnce, [&](int index, std::FILE* result) {
        auto notes = work(index);
        std::fwrite(notes.data(), sizeof(Note), notes.size(), result);
    });
    std::vector<std::vector<Note>> all;
    for (auto& text : texts) {
        all.emplace_back(text.size() / sizeof(Note));
        if (!text.empty()) std::memcpy(all.back().data(), text.data(), text.size());
    }
    return all;
}

}

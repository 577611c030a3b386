/*
 * Forks a child for each index and gathers what each has written to a temporary file. The file is
 * opened before the fork, so parent and child share it. The parent starts children while there is
 * room, else waits for one to end, and reports a failure only after all have ended.
 */
#include "players/processes.h"

#include <sys/wait.h>
#include <unistd.h>

#include <map>
#include <memory>
#include <sstream>

#include "basics/error.h"

namespace Tavik {

namespace {

// The file must stand at its end, as its position is taken for the size.
std::string wholeText(std::FILE* file) {
    std::string text(std::size_t(std::ftell(file)), 0);
    std::rewind(file);
    text.resize(std::fread(text.data(), 1, text.size(), file));
    return text;
}

// Gives the exit code. The flush is needed because _exit leaves the buffers of stdio unwritten.
int inAChild(std::FILE* result, const std::function<void()>& work) {
    try {
        work();
        return std::fflush(result);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

}

std::vector<std::string> inProcesses(int count, int atOnce,
                                     const std::function<void(int index, std::FILE* result)>& work) {
    std::vector<std::unique_ptr<std::FILE, int (*)(std::FILE*)>> results;
    std::map<pid_t, int> running;
    std::vector<std::string> texts(static_cast<std::size_t>(count));
    bool hasFailed = false;
    for (int index = 0; index < count || !running.empty();) {
        // With 5 to do and 2 at once, 0 and 1 start, and 2 starts when either has ended. atOnce
        // must be at least 1.
        if (index < count && std::ssize(running) < atOnce) {
            std::FILE* result = results.emplace_back(std::tmpfile(), std::fclose).get();
            std::fflush(nullptr);  // or the child would print it again
            pid_t child = result ? fork() : -1;
            if (child < 0) throw runtime::Exception("There is no room for another process.");
            // The child must leave here, or it would go on with the parent's loop.
            if (child == 0) _exit(inAChild(result, [&] { work(index, result); }));
            running[child] = index++;
            continue;
        }
        int status = 0;
        pid_t child = wait(&status);
        auto ended = running.extract(child);
        if (!ended) continue;  // somebody else's
        hasFailed |= status != 0;
        std::FILE* result = results[std::size_t(ended.mapped())].get();
        std::fseek(result, 0, SEEK_END);
        // Stored by index, so the order in which the children end does not matter.
        texts[std::size_t(ended.mapped())] = wholeText(result);
    }
    if (hasFailed) throw runtime::Exception("One of the players has failed.");
    return texts;
}

std::vector<std::string> linesOfAProcess(const std::function<void(std::FILE* result)>& work) {
    std::istringstream text(inProcesses(1, 1, [&](int, std::FILE* result) { work(result); })[0]);
    std::vector<std::string> lines;
    for (std::string line; std::getline(text, line);) lines.push_back(line);
    return lines;
}

}

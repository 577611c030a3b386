/*
 * Makes a folder of its own for each object and deletes it, with all it holds, when the object
 * goes.
 */
#include "support/testfolder.h"

#include <gtest/gtest.h>

#include "runtime/assets/assets.h"
#include "runtime/store/files.h"

static std::string makeFolder() {
    std::string name = testing::TempDir() + "gloamrun-XXXXXX";
    // mkdtemp writes the real letters over the six X in place, so `name` must be a string of its
    // own.
    if (!mkdtemp(name.data())) throw runtime::Exception("Cannot make " + name);
    return name;
}

TestFolder::TestFolder() : path(makeFolder()) {}

TestFolder::~TestFolder() {
    // With an error code remove_all reports a failure instead of throwing, which a destructor must
    // not do.
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

void TestFolder::write(const std::filesystem::path& file, std::string_view text) const {
    runtime::writeFile(path / file, text);
}

// The base is built first, so the folder exists before it becomes the root.
TestAssets::TestAssets() { runtime::Assets::setRoot(path); }

#pragma once
// Files that a test writes itself, and that go with it.
#include <filesystem>
#include <string_view>

struct TestFolder {
    TestFolder();  // empty, and no other test has it
    ~TestFolder();
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    void write(const std::filesystem::path& file, std::string_view text) const;  // makes its folders too

    const std::filesystem::path path;
};

// Such a folder in the place of the game's assets.
struct TestAssets : TestFolder {
    TestAssets();
};

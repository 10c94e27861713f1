/*
 * Reads files back for tests and saves pictures of the screen on request.
 */
#include "tests/support/Files.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>

#include "engine/render/Display.h"

namespace Orvane {

std::string ContentOf(const std::string& path) {
    std::ifstream file(path);
    // A file that did not open is at its end at once, which gives the empty text.
    return {std::istreambuf_iterator(file), {}};
}

void LeavePicture(const std::string& name) {
    const char* folder = std::getenv("GALLERY");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    EXPECT_TRUE(Display::TakePicture().SavePng(std::string(folder) + "/" + name + ".png"));
}

}  // namespace Orvane

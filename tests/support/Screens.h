#pragma once

#include <string>

namespace Orvane {

class TestWorld;

/// Fails the test with each finding of the screen check, and leaves a picture of that name when GALLERY is set.
void ExpectTidyScreen(const std::string& name);
/// The same on a phone, a tall phone and a wide screen. The pictures' names end in the height.
void ExpectTidyAtEverySize(TestWorld& world, const std::string& name);

}  // namespace Orvane

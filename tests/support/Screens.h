#pragma once

#include <string>

namespace Orvane {

class TestWorld;

/// Testers bear with small controls that stand close together, and with a long name or path that breaks anywhere.
enum class Audience { Players, Testers };

/// Fails the test with each finding of the screen check, and leaves a picture of that name when GALLERY is set.
void ExpectTidyScreen(const std::string& name, Audience audience = Audience::Players);
/// The same on a phone, a tall phone and a wide screen. The pictures' names end in the height.
void ExpectTidyAtEverySize(TestWorld& world, const std::string& name, Audience audience = Audience::Players);

}  // namespace Orvane

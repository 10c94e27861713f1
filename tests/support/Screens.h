#pragma once

#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace Orvane {

class TestWorld;
struct Finding;

inline constexpr Vector2Int UsualScreenSizes[] = {{1280, 720}, {1080, 2340}, {720, 1280}};

/// Testers bear with small controls that stand close together, and with a long name or path that breaks anywhere.
enum class Audience { Players, Testers };

std::vector<Finding> FindingsFor(Audience audience);

/// Fails the test with each finding of the screen check, and leaves a picture of that name when GALLERY is set.
void ExpectTidyScreen(const std::string& name, Audience audience = Audience::Players);
/// The same on a phone, a tall phone and a wide screen. The pictures' names end in the height.
void ExpectTidyAtEverySize(TestWorld& world, const std::string& name, Audience audience = Audience::Players);

}  // namespace Orvane

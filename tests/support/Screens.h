#pragma once

#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace Orvane {

class TestWorld;
struct Finding;

/// Phones held either way, tablets and windows. Whoever goes through them drags a window from shape to shape.
inline constexpr Vector2Int UsualScreenSizes[] = {{1280, 720},  {1080, 2340}, {768, 1024},
                                                  {1080, 1080}, {1280, 800},  {720, 1280}};

/// Testers bear with small controls that stand close together, and with a long name or path that breaks anywhere.
enum class Audience { Players, Testers };

std::vector<Finding> FindingsFor(Audience audience);

/// Fails the test with each finding of the screen check, and leaves a picture of that name when GALLERY is set.
void ExpectTidyScreen(const std::string& name, Audience audience = Audience::Players);
/// The same at every usual size. The pictures' names end in the height.
void ExpectTidyAtEverySize(TestWorld& world, const std::string& name, Audience audience = Audience::Players);

}  // namespace Orvane

#pragma once

// What a script sees in one frame, and how it finds things there. A name is the `InputName` of an input, or the end of
// a path: "Resume", "Music/Toggle". Several shown things may answer to one name.

#include <string>
#include <vector>

#include "engine/inspection/ShownScreen.h"

namespace Veskar::Scripting {

/// The names of the flow states, bottom first: the scene's, then the application's.
std::vector<std::string> ScreenNames();
/// The last of them; empty when there is none.
std::string TopScreenName();
/// Whether a screen is coming or going.
bool IsFlowBusy();

class Sight {
public:
    const std::vector<ShownObject>& All() const { return _shown; }
    /// The topmost first.
    std::vector<const ShownObject*> Named(const std::string& name) const;
    /// With the object itself.
    std::vector<const ShownObject*> Within(const ShownObject& outer) const;
    /// What a name means to a finger: the object, unless it is no control and holds exactly one, as a toggle's row
    /// does.
    const ShownObject& ControlOf(const ShownObject& named) const;

    /// Scene, flow stack, and every label and control.
    std::string Dump() const;

private:
    std::vector<ShownObject> _shown = ShownObjects();
};

}  // namespace Veskar::Scripting
